import { inject, Injectable, Injector } from '@angular/core';
import { ChatType } from '@core/ids/chat-id';
import type { OrgEventId } from '@core/ids/org-ids';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import { LoginService } from '@core/session/login.service';
import { combinedStatus, StatusArray } from '@core/store/status-array';
import type { Period } from '@core/time/period.api';
import { MenuService } from '@navigation/menu/menu.service';
import { ChatService } from '@repositories/chat/chat.service';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { type EnrollmentModel, EnrollmentService } from '@repositories/enrollment/enrollment.service';
import { EventState } from '@repositories/event/event-fields';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { Reply } from '@repositories/event/meeting-fields';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { ownModels } from '@repositories/filofax/own-models';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { EventType } from '@repositories/organization/event-type';
import { VisibleLectureListService } from '@repositories/program/visible-lecture-list.service';
import { addYears, startOfToday } from 'date-fns';
import { combineLatest, defer, distinctUntilChanged, from, map, type Observable, of, shareReplay, startWith, switchMap, take } from 'rxjs';
import { type AgendaEntry, mergeEntries, ownCalendar } from './calendars/agenda-entry';
import { CalendarChoiceService } from './calendars/calendar-choice.service';
import type { BusyTimes } from './reply-status';

/** `busy` also has the entries of other calendars, and lacks those of calendars that the user does not want to count. */
export interface UpcomingEvents extends BusyTimes<AgendaEntry> {
  /** What is on the user's agenda. */
  readonly events: StatusArray<EventModel>;
  /** The user's seats in the sessions of the current event. */
  readonly enrollmentMap: ReadonlyMap<OrgEventId, EnrollmentModel>;
  /** More events are to come. */
  readonly isLoading: boolean;
}

type Enrollments = UpcomingEvents['enrollmentMap'];

const offTheAgenda: readonly EventState[] = [EventState.CANCELED, EventState.JOINABLE, EventState.PAST];

/** What the user has planned: meetings that were not declined, and the own sessions of the current event. */
@Injectable({ providedIn: 'root' })
export class UpcomingCalendarEventsService {
  private readonly injector = inject(Injector);
  private readonly login = inject(LoginService);
  private readonly native = inject(NativeReadyService);
  private readonly events = inject(EventService);
  private readonly sessions = inject(EventLectureService);
  private readonly visibleSessions = inject(VisibleLectureListService);
  private readonly filofax = inject(FilofaxService);
  private readonly chats = inject(ChatService);

  private readonly orgId = inject(MenuService).orgId.pipe(distinctUntilChanged());
  private readonly enrollments = inject(EnrollmentService);
  private readonly hidden = inject(CalendarChoiceService).hidden;

  private readonly enrollmentMap: Observable<Enrollments> = this.orgId.pipe(
    switchMap((orgId) => (orgId ? this.enrollments.lectureEnrollmentMap(orgId) : of(new Map<OrgEventId, EnrollmentModel>()))),
  );
  private readonly sessionIds = this.orgId.pipe(
    switchMap((orgId) => (orgId ? this.ownSessions(orgId) : of(new StatusArray<string>([], 'COMPLETE')))),
  );
  private readonly chatEventIds = this.chats
    .chats(true)
    .pipe(map(({ array }) => array.flatMap(({ chatId }) => (chatId.chatType === ChatType.EVENT ? [chatId.eventId()] : []))));

  private readonly eventIds = combineLatest([
    this.filofax.events,
    this.sessionIds,
    this.events.nonRejectedMeetings.pipe(map((meetings) => meetings.map(({ eventId }) => eventId))),
    this.chatEventIds,
  ]).pipe(
    map(([own, sessions, meetings, chats]) => {
      const ids = new Set([...own.array, ...sessions.array, ...meetings, ...chats]);
      return new StatusArray([...ids], combinedStatus(own.status, sessions.status));
    }),
    distinctUntilChanged((a, b) => a.status === b.status && a.array.join() === b.array.join()),
  );

  readonly eventsAndEnrollments: Observable<UpcomingEvents> = combineLatest([
    ownModels(this.eventIds, (ids) => this.events.eventModelArray(ids, true)),
    this.enrollmentMap,
    defer(() => this.deviceEntries()),
    this.hidden,
  ]).pipe(
    map(([models, enrollmentMap, device, hidden]) => {
      const events = models.filter((event) => this.isOnAgenda(event, enrollmentMap));
      return { events, enrollmentMap, isLoading: events.isLoading, busy: entriesThatCount(events, device, hidden) };
    }),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  /** Reads everything again, when something is missing. */
  retry(): void {
    this.filofax.reload();
    this.events.reloadWhere(() => true);
    this.orgId.pipe(take(1)).subscribe((orgId) => orgId && this.sessions.retryList(orgId));
  }

  private ownSessions(orgId: string): Observable<StatusArray<string>> {
    return this.visibleSessions.userList(orgId).pipe(
      map(({ array, status }) => {
        const own = array.filter(({ lecture, enrollment }) => lecture.iAmSpeaker || enrollment?.state === EnrollmentState.ENROLLED);
        return new StatusArray(
          own.map(({ lecture }) => lecture.getId().eventId),
          status,
        );
      }),
    );
  }

  private isOnAgenda({ eventType, eventState, orgEventId, iAmSpeaker, rsvp }: EventModel, enrollments: Enrollments): boolean {
    if (offTheAgenda.includes(eventState)) return false;
    if (eventType === EventType.LECTURE) {
      return iAmSpeaker || (!!orgEventId && enrollments.get(orgEventId)?.state === EnrollmentState.ENROLLED);
    }
    const accountId = this.login.accountId();
    return !!accountId && rsvp.get(accountId) !== Reply.NO;
  }

  /** What the phone's calendars hold for the next year. */
  private deviceEntries(): Observable<StatusArray<AgendaEntry>> {
    if (!this.native.isAvailable) return of(new StatusArray<AgendaEntry>([], 'COMPLETE'));
    const read = async () => {
      const { DeviceAgendaService } = await importWhenConnected(() => import('./calendars/device-agenda.service'));
      const today = startOfToday();
      return this.injector.get(DeviceAgendaService).entries(today, addYears(today, 1));
    };
    return from(read()).pipe(
      map((entries) => new StatusArray(entries, 'COMPLETE')),
      startWith(StatusArray.makeInitial<AgendaEntry>()),
    );
  }
}

function entriesThatCount(
  events: StatusArray<EventModel>,
  device: StatusArray<AgendaEntry>,
  hidden: ReadonlySet<string>,
): StatusArray<AgendaEntry> {
  const own = events.array.flatMap((event) => (event.period ? ownEntry(event, event.period) : []));
  return new StatusArray(mergeEntries(own, device.array), combinedStatus(events.status, device.status)).filter(
    ({ calendar }) => !hidden.has(calendar.calendarId),
  );
}

function ownEntry(event: EventModel, period: Period): AgendaEntry {
  const { eventId, name, placeAndAddress } = event;
  return {
    ...{ id: eventId, eventId, calendar: ownCalendar, title: name, location: placeAndAddress, period },
    // Only a few are ever read, and each costs a parse.
    get description() {
      return event.description.plain;
    },
  };
}
