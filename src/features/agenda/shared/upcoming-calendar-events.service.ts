import { inject, Injectable } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { combinedStatus, StatusArray } from '@core/store/status-array';
import { MenuService } from '@navigation/menu/menu.service';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { type EnrollmentModel, EnrollmentService } from '@repositories/enrollment/enrollment.service';
import { EventState } from '@repositories/event/event-fields';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { Reply } from '@repositories/event/meeting-fields';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { ownModels } from '@repositories/filofax/own-models';
import { EventType } from '@repositories/organization/event-type';
import { VisibleLectureListService } from '@repositories/program/visible-lecture-list.service';
import { combineLatest, distinctUntilChanged, map, type Observable, of, shareReplay, switchMap } from 'rxjs';
import type { BusyTime, BusyTimes } from './reply-status';

export interface UpcomingEvents extends BusyTimes {
  /** What is on the user's agenda. */
  readonly events: StatusArray<EventModel>;
  /** The user's seats in the sessions of the current event. */
  readonly enrollmentMap: ReadonlyMap<OrgEventId, EnrollmentModel>;
  /** More events are to come. */
  readonly isLoading: boolean;
}

/** What the user has planned: meetings that were not declined, and the own sessions of the current event. */
@Injectable({ providedIn: 'root' })
export class UpcomingCalendarEventsService {
  readonly eventsAndEnrollments: Observable<UpcomingEvents> = of();
}
