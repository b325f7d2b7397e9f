/*
 * Lets the organiser choose from when to when a table shows its hours. The view fills two time
 * fields, and what is entered there goes out as `action` once it forms a valid range; otherwise a
 * message appears. Values flow in silently and out only by the user's input, so that the two
 * directions do not set each other off.
 */
import { ChangeDetectionStrategy, Component, computed, effect, input, output, signal, untracked } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { Day, type TimeOfDay } from '@core/time/day.api';
import type { DayHours } from '@features/programme/shared/grid/grid-layout';
import { provideDatepicker } from '@ui-kit/material/datepicker';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { TimepickerModule } from '@ui-kit/material/timepicker';
import { type FieldDate, fieldOf, minuteIn } from '@ui-kit/period-select/field-date';

export interface HoursView {
  /** The first and the last time on the table, in minutes since midnight. */
  readonly first: number;
  /**
   * Midnight at the end of the day is 1440.
   */
  readonly last: number;
  /** What the organiser has chosen. The table shows more hours if there are sessions. */
  readonly chosen?: DayHours;
}

/** Chooses the hours that a table shows. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-lecture-table-time-range-picker',
  imports: [FormFieldModule, TimepickerModule, ReactiveFormsModule],
  providers: provideDatepicker(),
  template: `
    <div [formGroup]="form">
      <mat-form-field>
        <mat-label i18n="@@org_admin.planning.start">Start</mat-label>
        <input matInput [matTimepicker]="starts" formControlName="start" />
      </mat-form-field>
      <mat-form-field>
        <mat-label i18n="@@org_admin.planning.end">End</mat-label>
        <input matInput [matTimepicker]="ends" formControlName="end" />
      </mat-form-field>
    </div>
    <mat-timepicker #starts interval="30m" />
    <mat-timepicker #ends interval="30m" />
    @if (isInvalid()) {
      <p role="alert" i18n="@@org_admin.planning.inconsistent">Invalid time inputs: start date falls beyond end date</p>
    }
  `,
  styles: `
    :host {
      width: 300px;
    }

    div {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--mv-3);
    }

    p {
      margin-top: var(--mv-1);
      color: var(--mv-error);
      font: var(--mv-caption);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HoursPickerComponent {
  readonly view = input.required<HoursView>();
  readonly action = output<DayHours>();

  /**
   * The values change when a field loses focus, not with each key. A field that is still empty is
   * no error; only two times in the wrong order are.
   */
  protected readonly form = new FormGroup(
    { start: new FormControl<FieldDate | null>(null), end: new FormControl<FieldDate | null>(null) },
    { updateOn: 'blur', validators: ({ value }) => (value.start && value.end && !hoursOf(value) ? { inconsistentDates: true } : null) },
  );
  protected readonly isInvalid = signal(false);

  /**
   * Computed numbers pass on a change only if they differ. A new view with the same hours
   * therefore does not run the effect below.
   */
  private readonly first = computed(() => this.view().first);
  private readonly last = computed(() => this.view().last);
  private readonly chosen = computed(() => this.view().chosen);

  constructor() {
    // The table is made anew every minute. That alone must not touch what is being typed.
    effect(() => {
      // Read only so that a new choice runs the effect, even if the first and last times stay the
      // same.
      this.chosen();
      const value = { start: fieldOf(Day.today(), this.first()), end: fieldOf(Day.today(), this.last()) };
      // Without an event the subscription below stays quiet, so filling the fields is not reported
      // as a choice.
      untracked(() => this.form.reset(value, { emitEvent: false }));
      // The silent reset skips the subscription that would clear the message, so it is done here.
      this.isInvalid.set(false);
    });
    this.form.valueChanges.subscribe((value) => {
      this.isInvalid.set(this.form.hasError('inconsistentDates'));
      const hours = hoursOf(value);
      // With a missing time or a wrong order the table keeps its hours.
      if (hours) this.action.emit(hours);
    });
  }
}

/** Undefined if the start is not before the end. Midnight is an end as well. */
export function hoursOf({ start, end }: { readonly start?: FieldDate | null; readonly end?: FieldDate | null }): DayHours | undefined {
  if (!start || !end) return undefined;
  // An end at 0 becomes 1440, while a start at 0 stays. From 9:00 to 0:00 is thus 540 to 1440, and
  // the end comes out as hour 24.
  const [from, to] = [minuteIn(start), minuteIn(end) || 24 * 60];
  return from < to ? { start: timeOf(from), end: timeOf(to) } : undefined;
}

function timeOf(minute: number): TimeOfDay {
  // 570 gives 9:30, and 1440 gives 24:00 rather than 0:00.
  return { hour: Math.floor(minute / 60), minute: minute % 60 };
}
