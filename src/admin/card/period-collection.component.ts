import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  forwardRef,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import {
  FormArray,
  FormControl,
  NG_VALIDATORS,
  NG_VALUE_ACCESSOR,
  ReactiveFormsModule,
  type ValidationErrors,
  type Validator,
} from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Period, PeriodCollection } from '@core/time/period.api';
import { eventDays, isAmong } from '@repositories/organization/event-days';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import { StaysInPlaceDirective } from '@ui-kit/layout/stays-in-place.directive';
import { PeriodSelectComponent } from '@ui-kit/period-select/period-select.component';
import { DeleteButtonComponent } from './delete-button.component';
import { type SuggestedTimeModel, suggestPeriod } from './suggest-period';

const silently = { emitEvent: false };

/** A form control for a list of periods, such as the days of an event. A new one follows the latest. Only those of formats may overlap. */
@Component({
  selector: 'form-widget-lib-date-time-range-collection', // eslint-disable-line @angular-eslint/component-selector
  imports: [DeleteButtonComponent, MatButton, MatIcon, PeriodSelectComponent, ReactiveFormsModule, StaysInPlaceDirective],
  templateUrl: './period-collection.component.html',
  styleUrl: './period-collection.component.scss',
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => PeriodCollectionComponent), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => PeriodCollectionComponent), multi: true },
  ],
  host: { '(focusout)': 'onTouched?.()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PeriodCollectionComponent extends ValueAccessor<readonly Period[]> implements Validator {
  /** Earlier days cannot be chosen. By default, today. */
  readonly minDate = input<Date>();
  /** Lifts the default: an event that was moved by mistake can also go back to days that are over. */
  readonly isPastAllowed = input(false, { transform: booleanAttribute });
  readonly suggestedTimeModel = input.required<SuggestedTimeModel>();
  /** Without it, all periods keep their length. */
  readonly isEditTimeEnabled = input(true, { transform: booleanAttribute });
  /** The event's time zone. */
  readonly timezone = input.required<string>();
  /** When the event takes place, for what belongs on its days. */
  readonly occurs = input<PeriodCollection>();

  /** What it means that there is none. */
  readonly emptyNote = input('');

  protected readonly firstDay = computed(() => this.minDate() ?? (this.isPastAllowed() ? new Date(0) : undefined));
  private readonly time = inject(CurrentTimeFacade);
  private readonly clocks = inject(ClockService);
  protected readonly rows = new FormArray<FormControl<Period | null>>([]);
  protected readonly periods = signal<readonly Period[]>([]);
  /** The first one that begins before another has ended. */
  protected readonly overlapping = computed(() =>
    this.suggestedTimeModel() === 'LECTURE_FORMAT'
      ? undefined
      : this.periods().find(({ start }, i, all) => i > 0 && start < all[i - 1]!.end),
  );
  protected readonly isElsewhere = computed(() => {
    const [occurs, timezone] = [this.occurs(), this.timezone()];
    if (!occurs || occurs.isEmpty()) return false;
    const days = this.periods().flatMap((it) => it.daysIn(timezone));
    return !days.every(isAmong(eventDays({ occurs, timezone })));
  });
  /** People book meetings during these periods, at any hour. */
  protected readonly hasNights = computed(() => {
    const clock = this.clocks.of({ timezone: this.timezone() });
    const isLong = (period: Period) => {
      const [first, last] = clock.daysOf(period);
      return !first.equals(last);
    };
    return this.suggestedTimeModel() === 'MEETING_SPOT' && this.periods().some(isLong);
  });
  private readonly addButton = viewChild.required('addButton', { read: ElementRef<HTMLElement> });

  constructor() {
    super();
    this.rows.valueChanges.subscribe(() => {
      this.periods.set(this.read());
      this.onChange?.(this.periods());
    });
  }

  writeValue(periods: readonly Period[] | null): void {
    this.rows.clear(silently);
    for (const period of periods ?? []) this.rows.push(new FormControl(period), silently);
    this.periods.set(this.read());
  }

  override setDisabledState(isDisabled: boolean): void {
    super.setDisabledState(isDisabled);
    this.rows[isDisabled ? 'disable' : 'enable'](silently);
  }

  validate(): ValidationErrors | null {
    return this.rows.invalid || untracked(this.overlapping) ? { invalid: true } : null;
  }

  protected add(): void {
    const [{ now }, occurs, clock] = [this.time, this.occurs(), this.clocks.of({ timezone: this.timezone() })];
    const firstDay = occurs && !occurs.isEmpty() && occurs.start > now ? occurs.start : now;
    this.rows.push(new FormControl(suggestPeriod(this.read(), this.minDate() ?? firstDay, this.suggestedTimeModel(), clock, now)));
  }

  protected remove(index: number): void {
    this.rows.removeAt(index);
    this.addButton().nativeElement.focus(); // the focused button is gone
  }

  private read(): readonly Period[] {
    const periods = this.rows.value.filter((it) => !!it);
    return periods.sort((a, b) => a.start.getTime() - b.start.getTime());
  }
}
