/*
 * Prepares what a strip of day buttons shows, from a view that the parent has worked out. The
 * component does not store the choice: `dayChange` hands it out, and the selected button follows
 * from the next `view`. Whenever the selection changes, the strip is told to reveal the selected
 * button after rendering.
 */
import { afterRenderEffect, ChangeDetectionStrategy, Component, computed, inject, input, output, viewChild } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import type { Clock } from '@core/time/clock';
import { ClockService } from '@core/time/clock.service';
import { Day } from '@core/time/day.api';
import { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { ScrollContainerComponent } from '@ui-kit/layout/scroll-container.component';
import type { FilterDay, MultiDaySelection } from '../data/program-filter.facade';
import { CalendarDaysPopupComponent } from './calendar-days-popup.component';
import type { CalendarDaysView, ProgramCalendarDayFormat } from './calendar-days-view';

const rangeLabels: Readonly<Record<MultiDaySelection, string>> = {
  ALL: $localize`:@@lecture_list_lib.calendar_days.all:All`,
  UPCOMING: $localize`:@@lecture_list_lib.calendar_days.upcoming:Upcoming`,
};

/** What a button shows beside the day of the month. */
const captions: Readonly<Record<ProgramCalendarDayFormat, (clock: Clock, day: Day) => string>> = {
  // The caption is the part that the format does not declare common to all days: within one month
  // the weekday is enough, and across months the month is needed.
  SAME_MONTH: (clock, day) => clock.part('weekday', day),
  SAME_YEAR: (clock, day) => clock.part('month', day),
  // Browsers would write "12/26" in Portuguese, which looks like a day.
  NOT_SAME_YEAR: (clock, day) => `${clock.part('month', day)} ${String(day.year).slice(-2)}`,
};

/** A strip with a button for each day, and a calendar to reach any day. */
@Component({
  selector: 'kiv-lecture-list-lib-program-calendar-days',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CalendarDaysPopupComponent, ConnectOverlayDirective, MatIcon, ScrollContainerComponent],
  templateUrl: './calendar-days.component.html',
  styleUrl: './calendar-days.component.scss',
})
export class CalendarDaysComponent {
  readonly view = input.required<CalendarDaysView>();
  readonly dayChange = output<FilterDay>();

  private readonly strip = viewChild.required(ScrollContainerComponent);
  /**
   * A string, because computed values are compared by identity. A new view with an equal day gives
   * the same text, and the effect below does not run again.
   */
  private readonly selectedKey = computed(() => String(this.view().selected));

  protected readonly clock = inject(ClockService).here;
  protected readonly rangeLabels = rangeLabels;
  /**
   * Undefined while a range such as `UPCOMING` is selected, so that no button of a day matches.
   */
  protected readonly selectedDay = computed(() => {
    const { selected } = this.view();
    return selected instanceof Day ? selected : undefined;
  });
  /**
   * The number has two digits, so the 3rd is shown as 03. Days are compared by key, since equal
   * days can be different objects.
   */
  protected readonly buttons = computed(() =>
    this.view().buttons.map((day) => ({
      day,
      number: String(day.day).padStart(2, '0'),
      caption: captions[this.view().format](this.clock, day),
      title: this.clock.day(day),
      isSelected: day.key === this.selectedDay()?.key,
    })),
  );

  constructor() {
    afterRenderEffect(() => {
      // Read only to make the effect depend on the selection; without this line a new choice would
      // not by itself trigger the reveal. It runs after rendering, when the new button can already
      // be found by its class.
      this.selectedKey();
      this.strip().reveal('.selected');
    });
  }
}
