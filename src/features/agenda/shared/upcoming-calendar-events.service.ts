/*
 * Gathers the ids of everything the user may have planned, loads the events behind them and sorts
 * these into coming, past, cancelled and arranged ones. Ids come from the user's own list, talks,
 * seats, meetings and event chats, so the same event may arrive by several ways and is counted
 * once. The loaded events are then checked again, because an id alone does not show that the user
 * takes part. Entries from the phone's calendars join only in the busy times. Loading states
 * travel along with the lists, so that an empty list can be told from one that is not there yet.
 */
import { inject, Injectable, Injector } from '@angular/core';
import { ChatType } from '@core/ids/chat-id';
import type { OrgEventId } from '@core/ids/org-ids';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import { LoginService } from '@core/session/login.service';
import { combinedStatus, StatusArray } from '@core/store/status-array';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { Day } from '@core/time/day.api';
import type { Period } from '@core/time/period.api';
import { isSameArray } from '@core/values/same-array';
import { MenuService } from '@navigation/menu/menu.service';
import { ChatService } from '@repositories/chat/chat.service';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { type EnrollmentModel, EnrollmentService } from '@repositories/enrollment/enrollment.service';
import { EventState } from '@repositories/event/event-readers';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { isCancelledFor } from '@repositories/event/meeting-status';
import { MeetingReply } from '@repositories/event/read-meeting';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { ownModels } from '@repositories/filofax/own-models';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { EventType } from '@repositories/organization/event-type';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, defer, distinctUntilChanged, from, map, type Observable, of, shareReplay, startWith, switchMap, take } from 'rxjs';
import { type AgendaEntry, mergeEntries, ownCalendar } from './calendars/agenda-entry';
import { CalendarChoiceService } from './calendars/calendar-choice.service';
import type { BusyTimes } from './busy-times';

/**
 * `busy` also has the entries of other calendars. It lacks those of calendars that the user does not want to count, and meetings that nobody
 * else comes to.
 */
export interface UpcomingEvents extends BusyTimes<AgendaEntry> {
  /** What is on the user's agenda. */
  readonly events: StatusArray<EventModel>;
  /** What was on it, and is over. */
  readonly past: readonly EventModel[];
  /** What was on it, and does not take place. */
  readonly cancelled: readonly EventModel[];
  /** The coming meetings that the user has arranged, also those that take place without the user. */
  readonly arranged: readonly EventModel[];
  /** The user's seats in sessions. */
  readonly enrollmentMap: ReadonlyMap<OrgEventId, EnrollmentModel>;
  /** More events are to come. */
  readonly isLoading: boolean;
}

type Enrollments = UpcomingEvents['enrollmentMap'];

/**
 * What the user has planned: meetings that were not declined, and the sessions of all own events in which the user has a seat or speaks,
 * whether the programme lists them or not.
 */
@Injectable({ providedIn: 'root' })
export class UpcomingCalendarEventsService {
  /**
   * Kept for deviceEntries, which looks up a service after an await, where inject() can no longer
   * be called.
   */
  private readonly injector = inject(Injector);
  private readonly login = inject(LoginService);
  private readonly native = inject(NativeReadyService);
  private readonly events = inject(EventService);
  private readonly sessions = inject(EventLectureService);
  private readonly filofax = inject(FilofaxService);
  private readonly chats = inject(ChatService);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly hidden = inject(CalendarChoiceService).hidden;
  private readonly enrollmentMap = inject(EnrollmentService).lectureEnrollmentMap();

  /** The user's events that are not over, and the one that the user is in. */
  private readonly orgIds = combineLatest([
    inject(MenuService).orgId,
    inject(OrganizationService).allNormal(true),
    inject(CurrentTimeFacade).referenceDate,
  ]).pipe(
    map(([current, { array, status }, now]) => {
      // An event without dates has no end that could have passed, so it is kept.
      const ahead = array.flatMap(({ orgId, occurs }) => (occurs.isEmpty() || !now.isPast(occurs.end) ? orgId : []));
      // The current event is added even if it is over, and the set drops it where it is already
      // among the others. Sorting gives the same ids the same order, so that a mere tick of the
      // clock or a reordering does not start the lists below anew.
      return new StatusArray([...new Set([...ahead, ...(current ? [current] : [])])].sort(), status);
    }),
    distinctUntilChanged(isSameList),
  );
  /**
   * One list of talks per event, all replaced when the ids change. The empty list in front carries
   * the status of the ids themselves, and it makes combineLatest emit even when there are no
   * events at all.
   */
  private readonly talkIds = this.orgIds.pipe(
    switchMap(({ array, status }) =>
      combineLatest([of(new StatusArray<string>([], status)), ...array.map((orgId) => this.talks(orgId))]).pipe(
        map((lists) => {
          const ids = lists.flatMap((it) => it.array);
          // Needs no initial value, as the list in front is there in any case.
          return new StatusArray(ids, lists.map((it) => it.status).reduce(combinedStatus));
        }),
      ),
    ),
  );
  private readonly chatEventIds = this.chats
    .chats(true)
    .pipe(map(({ array }) => array.flatMap(({ chatId }) => (chatId.chatType === ChatType.EVENT ? [chatId.eventId()] : []))));

  /**
   * Emits once all five sources have done so, and after that only when the ids or the status
   * change.
   */
  private readonly eventIds = combineLatest([
    this.filofax.events,
    this.talkIds,
    this.enrollmentMap,
    this.events.nonRejectedMeetings.pipe(map((meetings) => meetings.map(({ eventId }) => eventId))),
    this.chatEventIds,
  ]).pipe(
    map(([own, talks, enrollments, meetings, chats]) => {
      // An enrollment in another state than ENROLLED gives no seat and adds no id.
      const seats = [...enrollments].flatMap(([{ eventId }, { state }]) => (state === EnrollmentState.ENROLLED ? eventId : []));
      const ids = new Set([...own.array, ...seats, ...talks.array, ...meetings, ...chats]);
      // Only the own list and the talks bring a status; the other three sources contribute bare
      // ids and cannot mark the result as loading.
      return new StatusArray([...ids], combinedStatus(own.status, talks.status));
    }),
    distinctUntilChanged(isSameList),
  );

  /**
   * Subscribers share one run and late ones get the last value at once. When the last one leaves,
   * the run ends, and the next subscriber starts it again; through defer this also reads the
   * phone's calendars anew, from the day it then is.
   */
  readonly eventsAndEnrollments: Observable<UpcomingEvents> = combineLatest([
    ownModels(this.eventIds, (ids) => this.events.eventModelArray(ids, true)),
    this.enrollmentMap,
    defer(() => this.deviceEntries()),
    this.hidden,
  ]).pipe(
    map(([models, enrollmentMap, device, hidden]) => {
      const accountId = this.login.accountId();
      // Drops, for example, a declined meeting whose id came in through its chat.
      const own = models.filter((event) => takesPart(event, enrollmentMap, accountId));
      const events = own.filter(isAhead);
      // Past and cancelled events are taken from those the user takes part in, whereas the
      // arranged ones come from all models, so a meeting the user created and then declined still
      // counts there. Busy times are stricter than the events: a meeting that all others have
      // declined stays listed but blocks no time.
      return {
        events,
        past: own.array.filter(({ eventState }) => eventState === EventState.PAST),
        cancelled: own.array.filter(({ eventState }) => eventState === EventState.CANCELED),
        arranged: models.array.filter((event) => isAhead(event) && event.eventType !== EventType.LECTURE && event.creator === accountId),
        enrollmentMap,
        isLoading: events.isLoading,
        busy: entriesThatCount(
          events.filter((event) => !isCancelledFor(event, accountId)),
          device,
          hidden,
        ),
      };
    }),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  /** Reads everything again, when something is missing. */
  retry(): void {
    this.filofax.reload();
    this.events.reload(() => true);
    // Takes the ids once and ends, so later changes to them do not trigger another retry.
    this.orgIds.pipe(take(1)).subscribe(({ array }) => array.forEach((orgId) => this.sessions.retryList(orgId)));
  }

  /** The sessions in which the user speaks. The user's seats come with the same list. There are none in an event that has not opened yet. */
  private talks(orgId: string): Observable<StatusArray<string>> {
    return of(orgId).pipe(
      this.access.permissions(true),
      switchMap((access) => {
        // Unknown permissions count as still loading. Known ones that hide the event give a
        // finished empty list, so that a closed event does not keep the whole agenda loading.
        if (!access?.isVisible) return of(new StatusArray<string>([], access ? 'COMPLETE' : 'INITIAL'));
        return this.sessions.list(orgId, true).pipe(
          map(({ array, status }) => {
            // Filters the full session list, whose status is passed on unchanged. The initial
            // value set below lets the talks of other events through while this list is still on
            // its way.
            const talks = array.filter(({ iAmSpeaker }) => iAmSpeaker);
            return new StatusArray(
              talks.map(({ orgEventId }) => orgEventId.eventId),
              status,
            );
          }),
        );
      }),
      startWith(StatusArray.makeInitial<string>()),
    );
  }

  /** What the phone's calendars hold for the next year. */
  private deviceEntries(): Observable<StatusArray<AgendaEntry>> {
    // Complete rather than initial, or the busy times would wait for calendars that do not exist
    // outside the phone app.
    if (!this.native.isAvailable) return of(new StatusArray<AgendaEntry>([], 'COMPLETE'));
    const read = async () => {
      // Loaded on demand, so the code for the phone's calendars is fetched only where they are
      // available.
      const { DeviceAgendaService } = await importWhenConnected(() => import('./calendars/device-agenda.service'));
      const today = Day.today();
      // From the start of today to the start of the same day twelve months on, so entries from
      // earlier today are included.
      return this.injector.get(DeviceAgendaService).entries(today.startDate(), today.monthsLater(12).startDate());
    };
    // The initial value lets the user's own events appear before the phone has answered; until
    // then the busy times are not complete.
    return from(read()).pipe(
      map((entries) => new StatusArray(entries, 'COMPLETE')),
      startWith(StatusArray.makeInitial<AgendaEntry>()),
    );
  }
}

function isSameList(a: StatusArray<string>, b: StatusArray<string>): boolean {
  // The status is compared too: when loading ends without a new id, that change still has to get
  // through.
  return a.status === b.status && isSameArray(a.array, b.array);
}

function isAhead({ eventState }: EventModel): boolean {
  // Whatever is neither over nor cancelled, which includes running meetings and votes without a
  // time.
  return eventState !== EventState.PAST && eventState !== EventState.CANCELED;
}

function takesPart({ eventType, orgEventId, iAmSpeaker, rsvp }: EventModel, enrollments: Enrollments, accountId?: string): boolean {
  // For sessions the replies play no part: the user speaks or holds a seat. Being on a waiting
  // list or having given up the seat is not enough, as the state has to be ENROLLED.
  if (eventType === EventType.LECTURE) {
    return iAmSpeaker || (!!orgEventId && enrollments.get(orgEventId)?.state === EnrollmentState.ENROLLED);
  }
  // Only an explicit NO excludes the user. Someone who has not answered, or is missing from the
  // replies as in a chat's event, still takes part; without an account nobody does.
  return !!accountId && rsvp.get(accountId) !== MeetingReply.NO;
}

function entriesThatCount(
  events: StatusArray<EventModel>,
  device: StatusArray<AgendaEntry>,
  hidden: ReadonlySet<string>,
): StatusArray<AgendaEntry> {
  // A meeting whose time is still being voted on has no period and so fills none.
  const own = events.array.flatMap((event) => (event.period ? ownEntry(event, event.period) : []));
  // Hidden calendars are removed after merging, and the user's own calendar passes through the
  // same filter.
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
      // Copying an entry with a spread would run this getter and parse the text after all.
      return event.description.plain;
    },
  };
}
