/*
 * Merges the user's meetings and the sessions of the current event into one list with a common
 * loading status. The meetings come from the ids in the filofax, the sessions from the lecture
 * list of the event that the menu reports. combineLatest waits for both sides, which is why having
 * no current event yields an empty, complete list instead of silence.
 */
import { inject, Injectable } from '@angular/core';
import { combinedStatus, StatusArray } from '@core/store/status-array';
import { MenuService } from '@navigation/menu/menu.service';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { EventState } from '@repositories/event/event-fields';
import { EventService } from '@repositories/event/event.service';
import { Reply } from '@repositories/event/meeting-fields';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { ownModels } from '@repositories/filofax/own-models';
import { VisibleLectureListService } from '@repositories/program/visible-lecture-list.service';
import { LoginService } from '@core/session/login.service';
import { combineLatest, distinctUntilChanged, map, Observable, of, shareReplay, switchMap } from 'rxjs';
import type { AgendaEntry } from './invitation-badge';

/**
 * Applied to meetings and sessions alike; a JOINABLE one is left out just like a past one.
 */
const over: readonly EventState[] = [EventState.CANCELED, EventState.JOINABLE, EventState.PAST];

/** What the user has planned: meetings that were not declined, and the own sessions of the current event. */
@Injectable({ providedIn: 'root' })
export class UserAgendaService {
  /**
   * Read once, when the service is created.
   */
  private readonly accountId = inject(LoginService).accountId() ?? '';
  private readonly events = inject(EventService);
  private readonly lectures = inject(VisibleLectureListService);

  /**
   * Someone without an entry in rsvp has not declined, so the meeting stays.
   */
  private readonly meetings = ownModels(inject(FilofaxService).events, (ids) => this.events.eventModelArray(ids, true)).pipe(
    map((meetings) => meetings.filter(({ eventState, rsvp }) => !over.includes(eventState) && rsvp.get(this.accountId) !== Reply.NO)),
  );
  /**
   * A repeated id does not load the list again, and switchMap drops the sessions of the previous
   * event.
   */
  private readonly sessions = inject(MenuService).orgId.pipe(
    distinctUntilChanged(),
    switchMap((orgId) => (orgId ? this.sessionsOf(orgId) : of(new StatusArray<AgendaEntry>([], 'COMPLETE')))),
  );

  /**
   * Later subscribers get the last list at once; when the last one leaves, the sources are
   * released.
   */
  readonly entries: Observable<StatusArray<AgendaEntry>> = combineLatest([this.meetings, this.sessions]).pipe(
    map(
      ([meetings, sessions]) => new StatusArray([...meetings.array, ...sessions.array], combinedStatus(meetings.status, sessions.status)),
    ),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  private sessionsOf(orgId: string): Observable<StatusArray<AgendaEntry>> {
    return this.lectures.userList(orgId).pipe(
      map(({ array, status }) => {
        // Speakers count even without an enrollment.
        const own = array.filter(({ lecture, enrollment }) => lecture.iAmSpeaker || enrollment?.state === EnrollmentState.ENROLLED);
        const open = own.filter(({ lecture }) => !over.includes(lecture.eventState));
        return new StatusArray(
          open.map(({ lecture }) => ({ eventId: lecture.getId().eventId, period: lecture.period })),
          status,
        );
      }),
    );
  }
}
