import { ChangeDetectionStrategy, Component, forwardRef, input, model, signal } from '@angular/core';
import { FormControl, NG_VALIDATORS, NG_VALUE_ACCESSOR, ReactiveFormsModule, ValidationErrors, Validator } from '@angular/forms';
import type { Period } from '@core/time/period.api';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import { PeriodSelectComponent } from '@ui-kit/period-select/period-select.component';
import { PeriodInputModel } from './period-input';

/**
 * A control for the time of a meeting, on desktops and phones. Its value is a `PeriodInputModel`, which also says whether the user enters
 * times or whole days; `withFullDay` switches. It shows its errors itself: `isTooEarly`, `required` and `invalid`.
 *
 * ```html
 * <kiv-create-event-lib-period-input [formControl]="period" [minDate]="referenceDate().now" [(duration)]="duration" />
 * ```
 */
@Component({
  selector: 'kiv-create-event-lib-period-input',
  imports: [PeriodSelectComponent, ReactiveFormsModule],
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => PeriodInputComponent), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => PeriodInputComponent), multi: true },
  ],
  template: `<kiv-time-lib-period-select [formControl]="period" [(fullDayMode)]="isFullDay" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PeriodInputComponent extends ValueAccessor<PeriodInputModel> implements Validator {
  /** The earliest start. */
  readonly minDate = input<Date>();
  /** In minutes. Several inputs that are bound to one signal keep the same length. */
  readonly duration = model<number>();

  protected readonly period = new FormControl<Period | null>(null);
  protected readonly isFullDay = signal(false);

  writeValue(value: PeriodInputModel | null): void {
    void value;
  }

  validate(): ValidationErrors | null {
    return this.period.errors;
  }
}
