import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Day } from '@core/time/day.api';
import { AllDayPeriod, type Period } from '@core/time/period.api';
import { plannedOnDaysOf, type TimeStatus, timeStatusOf } from '../shared/reply-status';
import { UpcomingCalendarEventsService } from '../shared/upcoming-calendar-events.service';

/** Whether the user has time, for templates and `computed`. Provided by the component that asks, as it reads the calendars. */
@Injectable()
export class OwnTimeService {
  private readonly upcoming = toSignal(inject(UpcomingCalendarEventsService).eventsAndEnrollments);

  /** Undefined while it is not known. */
  statusOf(period: Period, exceptEventId?: string): TimeStatus | undefined {
    const upcoming = this.upcoming();
    return upcoming && timeStatusOf(period, upcoming, exceptEventId);
  }

  isPlanned(day: Day): boolean {
    const upcoming = this.upcoming();
    return !!upcoming && plannedOnDaysOf(AllDayPeriod.fromDays(day), upcoming).length > 0;
  }
}
