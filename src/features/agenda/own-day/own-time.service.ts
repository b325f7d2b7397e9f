import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Day } from '@core/time/day.api';
import { AllDayPeriod } from '@core/time/period.api';
import { plannedOnDaysOf } from '../shared/reply-status';
import { UpcomingCalendarEventsService } from '../shared/upcoming-calendar-events.service';

/** On which days the user has something planned. Provided by the component that asks, as it reads the calendars. */
@Injectable()
export class OwnTimeService {
  private readonly upcoming = toSignal(inject(UpcomingCalendarEventsService).eventsAndEnrollments);

  isPlanned(day: Day, exceptEventId?: string): boolean {
    const upcoming = this.upcoming();
    return !!upcoming && plannedOnDaysOf(AllDayPeriod.fromDays(day), upcoming, exceptEventId).length > 0;
  }
}
