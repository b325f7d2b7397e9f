import { afterNextRender, ChangeDetectionStrategy, Component, input, output, viewChild } from '@angular/core';
import { MatCalendar } from '@angular/material/datepicker';
import { Day } from '@core/time/day.api';
import { provideDatepicker } from '@ui-kit/material/datepicker';

/** A month in which the days of the event are marked. */
@Component({
  selector: 'kiv-program-filter-lib-program-calendar-days-popup',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatCalendar],
  providers: [provideDatepicker()],
  template: `
    @let selected = selectedDay()?.startDate() ?? null;
    <mat-calendar [startAt]="selected" [selected]="selected" [dateClass]="dateClass" (_userSelection)="choose($event.value)" />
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

  protected readonly dateClass = (date: Date, view: string) =>
    view === 'month' && this.eventDays().some((day) => day.contains(date)) ? 'event-day' : '';

  constructor() {
    afterNextRender(() => this.calendar().focusActiveCell());
  }

  protected choose(date: Date | null): void {
    if (date) this.dayChange.emit(Day.fromLocalDate(date));
  }
}
