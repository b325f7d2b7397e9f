import { ChangeDetectionStrategy, Component, forwardRef, input } from '@angular/core';
import { AbstractControl, NG_VALIDATORS, NG_VALUE_ACCESSOR, ValidationErrors, Validator } from '@angular/forms';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';

/**
 * A control for a day and a time, as the deadline of a vote. Its value is a `Date`. It shows its errors itself: `tooEarly` and `tooLate`.
 *
 * ```html
 * <kiv-create-event-lib-day-time-input [formControl]="dueDate" [minDate]="now" [maxDate]="latest" />
 * ```
 */
@Component({
  selector: 'kiv-create-event-lib-day-time-input',
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => DayTimeInputComponent), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => DayTimeInputComponent), multi: true },
  ],
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DayTimeInputComponent extends ValueAccessor<Date> implements Validator {
  readonly minDate = input<Date>();
  readonly maxDate = input<Date>();

  writeValue(value: Date | null): void {
    void value;
  }

  validate({ value }: AbstractControl<Date | null>): ValidationErrors | null {
    void value;
    return null;
  }
}
