/*
 * Works out for which day the check-in list is shown, whether that day is today, and which buttons
 * lead to other days. The event, the reference date and the choice of the user flow together into
 * `view`. choose() only writes to the state, so its effect comes back through `view`, to whoever
 * shares this instance.
 */
import { inject, Injectable } from '@angular/core';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Day } from '@core/time/day.api';
import { ViewState } from '@core/view-model/view-state';
import { distinctDays, eventDays, eventToday } from '@repositories/organization/event-days';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, filter, map, type Observable, shareReplay } from 'rxjs';
import { adminOrgId } from '../../frame/admin-org-id';

export interface DayButton {
  readonly day: Day;
  readonly label: string;
  readonly isSelected: boolean;
}

export interface EventDayView {
  readonly event: OrganizationModel;
  readonly day: Day;
  readonly isToday: boolean;
  /** Empty for an event of one day. */
  readonly buttons: readonly DayButton[];
}

/** The day for which organisers see who is there: today, until they choose another. */
@Injectable()
export class EventDayViewModel {
  private readonly clock = inject(ClockService).here;
  private readonly state = new ViewState<{ readonly chosen?: Day }>({});

  readonly view: Observable<EventDayView> = combineLatest([
    inject(OrganizationService).organizationModel(adminOrgId(), true),
    inject(CurrentTimeFacade).referenceDate,
    this.state.select('chosen'),
  ]).pipe(
    filter(([event]) => !!event?.isNormal()),
    map(([event, { now }, chosen]) => {
      const today = eventToday(event!, now);
      // Today is never stored as a choice. Without one the day moves on with the reference date,
      // while a chosen day stays.
      const day = chosen ?? today;
      // Today is put in even when the event is not on, so that there is a way back to it. Seen on
      // Monday, an event on Wednesday and Thursday gives three days and three buttons.
      const all = distinctDays([today, ...eventDays(event!)]);
      const isToday = day.equals(today);
      return { event: event!, day, isToday, buttons: all.length > 1 ? all.map((it) => this.button(it, it.equals(day))) : [] };
    }),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  /** Without a day: today. */
  choose(chosen?: Day): void {
    this.state.update({ chosen });
  }

  private button(day: Day, isSelected: boolean): DayButton {
    return { day, label: this.clock.part('weekdayAndNumber', day), isSelected };
  }
}
