import { booleanAttribute, ChangeDetectionStrategy, Component, forwardRef, input, signal } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import type { Period } from '@core/time/period.api';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';

/** How the next period of a list is suggested. */
export type SuggestedTimeModel = 'MEETING_SPOT' | 'EVENT' | 'LECTURE_FORMAT';

/** A list of periods that the user can change. */
@Component({
  selector: 'form-widget-lib-date-time-range-collection', // eslint-disable-line @angular-eslint/component-selector
  template: ``,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => PeriodCollectionComponent), multi: true }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PeriodCollectionComponent extends ValueAccessor<readonly Period[]> {
  readonly minDate = input<Date>();
  readonly suggestedTimeModel = input.required<SuggestedTimeModel>();
  readonly isEditTimeEnabled = input(true, { transform: booleanAttribute });
  /** The event's time zone. */
  readonly timezone = input.required<string>();

  protected readonly periods = signal<readonly Period[]>([]);

  writeValue(periods: readonly Period[] | null): void {
    this.periods.set(periods ?? []);
  }
}
