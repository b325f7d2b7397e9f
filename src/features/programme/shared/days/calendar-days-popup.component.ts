/*
 * Shows a calendar that marks the days of the event and reports the day that the user picks. Days
 * are converted to the calendar's own date type on the way in, and back on the way out. The choice
 * is not kept here: it is marked only once the parent passes it in as `selectedDay`.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, computed, input, output, viewChild } from '@angular/core';
import { MatCalendar } from '@angular/material/datepicker';
import type { Day } from '@core/time/day.api';
import { provideDatepicker } from '@ui-kit/material/datepicker';
import { dayIn, type FieldDate, fieldOf } from '@ui-kit/period-select/field-date';

/** A month in which the days of the event are marked. */
@Component({
  selector: 'kiv-program-filter-lib-program-calendar-days-popup',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatCalendar],
  providers: [provideDatepicker()],
  template: `
    <mat-calendar [startAt]="selected()" [selected]="selected()" [dateClass]="dateClass" (_userSelection)="choose($event.value)" />
  `,
  styles: `
    :host ::ng-deep .event-day .mat-calendar-body-cell-content:not(.mat-calendar-body-selected) {
      background: var(--mv-tint);
      color: var(--mv-on-tint);
      font-weight: 650;
    }
  `,
})
export class CalendarDaysPopupComponent {
  readonly eventDays = input.required<readonly Day[]>();
  readonly selectedDay = input<Day>();
  readonly dayChange = output<Day>();

  private readonly calendar = viewChild.required(MatCalendar);

  protected readonly selected = computed(() => {
    const day = this.selectedDay();
    return day ? fieldOf(day) : null;
  });
  /**
   * An arrow function, because the calendar calls it without this component as `this`. In the
   * views of years a cell stands for a month or a year, so only the month view is marked.
   */
  protected readonly dateClass = (date: FieldDate, view: string) =>
    view === 'month' && this.eventDays().some((day) => day.equals(dayIn(date))) ? 'event-day' : '';

  constructor() {
    // The calendar can be focused only when it has been rendered. This happens once, so later
    // changes do not take the focus.
    afterNextRender(() => this.calendar().focusActiveCell());
  }

  protected choose(date: FieldDate | null): void {
    if (date) this.dayChange.emit(dayIn(date));
  }
}
