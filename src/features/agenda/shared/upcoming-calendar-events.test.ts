import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { fakePhoneShell } from '@core/phone-shell/phone-shell.testing';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { PeriodCollection, TimedPeriod } from '@core/time/period.api';
import { MenuService } from '@navigation/menu/menu.service';
import { ChatService } from '@repositories/chat/chat.service';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { EnrollmentService } from '@repositories/enrollment/enrollment.service';
import { EventState } from '@repositories/event/event-readers';
import { EventService } from '@repositories/event/event.service';
import { MeetingReply } from '@repositories/event/read-meeting';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { EventType } from '@repositories/organization/event-type';
import { OrganizationService } from '@repositories/organization/organization.service';
import { filter, firstValueFrom, map, of } from 'rxjs';
import { ownCalendar } from './calendars/agenda-entry';
import { CalendarChoiceService } from './calendars/calendar-choice.service';
import { timeStatusOf } from './busy-times';
import { UpcomingCalendarEventsService } from './upcoming-calendar-events.service';

const at = (hour: number) => TimedPeriod.fromStartDate(new Date(2026, 5, 18, hour), 30);
const known = {
  placeAndAddress: 'Hall 3',
  isNormal: () => true,
  isSpecialNetwork: () => false,
  rsvp: new Map<string, MeetingReply>(),
  eventState: EventState.SCHEDULED,
};
const meeting = (eventId: string, reply: MeetingReply = MeetingReply.NONE, eventState: EventState = EventState.SCHEDULED) => {
  const rsvp = new Map([['anna', reply]]);
  return { ...known, eventId, name: eventId, eventType: EventType.GENERIC, eventState, creator: 'ben', rsvp, period: at(9) };
};
const session = (eventId: string, iAmSpeaker = false) => {
  return {
    ...known,
    eventId,
    name: eventId,
    eventType: EventType.LECTURE,
    iAmSpeaker,
    orgEventId: OrgEventId.make('expo', eventId),
    period: at(11),
  };
};
const models = [
  meeting('coffee'),
  meeting('declined', MeetingReply.NO),
  meeting('over', MeetingReply.YES, EventState.PAST),
  meeting('declined and over', MeetingReply.NO, EventState.PAST),
  meeting('cancelled', MeetingReply.YES, EventState.CANCELED),
  {
    ...meeting('refused', MeetingReply.YES),
    rsvp: new Map([
      ['anna', MeetingReply.YES],
      ['ben', MeetingReply.NO],
    ]),
    period: at(16),
  },
  { ...meeting('own'), creator: 'anna' },
  { ...meeting('own without anna', MeetingReply.NO), creator: 'anna' },
  meeting('chat'),
  meeting('pushed'),
  { ...session('seat'), eventState: EventState.JOINABLE },
  session('talk', true),
];

/** `own` are the events in the user's address book. */
function setUp(own: readonly string[] = [], providers: readonly Provider[] = []) {
  const seat = OrgEventId.make('expo', 'seat');
  const full = OrgEventId.make('expo', 'full');
  const lectures = [{ orgEventId: seat }, { orgEventId: OrgEventId.make('expo', 'talk'), iAmSpeaker: true }, { orgEventId: full }];
  const ahead = new PeriodCollection([at(12)]);
  const orgs = [
    { orgId: 'expo', occurs: ahead },
    { orgId: 'community', occurs: new PeriodCollection([]) },
    { orgId: 'closed', occurs: ahead },
    { orgId: 'over', occurs: new PeriodCollection([TimedPeriod.fromStartDate(new Date(2026, 3, 1), 30)]) },
  ];
  const none = of(new StatusArray([], 'COMPLETE'));
  // Nobody may read the lists of the others.
  const lists: Readonly<Record<string, unknown>> = { expo: of(new StatusArray(lectures, 'COMPLETE')), forum: none, community: none };
  const enrollments = new Map([
    [seat, { state: EnrollmentState.ENROLLED }],
    [full, { state: EnrollmentState.WAITLIST }],
  ]);
  const chats = [ChatId.fromPairId('anna', 'ben'), ChatId.fromEventId('chat')].map((chatId) => ({ chatId }));
  const fakes = [
    [LoginService, { accountId: () => 'anna' }],
    [FilofaxService, { events: of(new StatusArray(own, 'COMPLETE')) }],
    [
      EventService,
      {
        eventModelArray: (ids: readonly string[]) => of(ids.map((id) => models.find(({ eventId }) => eventId === id))),
        nonRejectedMeetings: of([meeting('pushed'), meeting('coffee')]),
      },
    ],
    [MenuService, { orgId: of('forum') }],
    [OrganizationService, { allNormal: () => of(new StatusArray(orgs, 'COMPLETE')) }],
    [OrgAccessPermissionsService, { permissions: () => map((orgId) => ({ isVisible: orgId !== 'closed' })) }],
    [EnrollmentService, { lectureEnrollmentMap: () => of(enrollments) }],
    [EventLectureService, { list: (orgId: string) => lists[orgId] }],
    [ChatService, { chats: () => of(new StatusArray(chats, 'PARTIAL')) }],
  ] as const;
  TestBed.configureTestingModule({ providers: [...providers, ...fakes.map(([provide, useValue]) => ({ provide, useValue }))] });
  return TestBed.inject(UpcomingCalendarEventsService).eventsAndEnrollments;
}

beforeEach(() => localStorage.clear());

it('has each meeting that the user has not declined once, and the sessions of all own events in which the user has a seat or speaks', async () => {
  const ids = ['coffee', 'declined', 'over', 'declined and over', 'cancelled', 'own', 'own without anna'];
  const { events, past, cancelled, arranged, isLoading } = await firstValueFrom(setUp(ids));
  const names = (list: readonly { readonly eventId: string }[]) => list.map(({ eventId }) => eventId);
  expect(names(events.array)).toEqual(['coffee', 'own', 'seat', 'talk', 'pushed', 'chat']);
  expect(names(past)).toEqual(['over']);
  expect(names(cancelled)).toEqual(['cancelled']);
  expect(names(arranged)).toEqual(['own', 'own without anna']);
  expect(isLoading).toBe(false);
});

it('is incomplete until all of them are known', async () => {
  expect((await firstValueFrom(setUp(['coffee', 'still loading']))).isLoading).toBe(true);
});

it('leaves the user free for others where nobody else comes, though that stands in the calendar', async () => {
  const upcoming = await firstValueFrom(setUp(['coffee', 'refused']));
  expect(upcoming.events.array.map(({ eventId }) => eventId)).toContain('refused');
  const isBusy = (hour: number) => upcoming.busy.array.some(({ period }) => period.equals(at(hour)));
  expect([isBusy(16), isBusy(9)]).toEqual([false, true]);
});

it("counts the phone's appointments, but no calendar that the user has hidden", async () => {
  const shell = fakePhoneShell();
  shell.calendar.listCalendars.mockResolvedValue([{ id: '7', name: 'Private' }]);
  const dentist = {
    id: '1',
    calendar_id: '7',
    title: 'Dentist',
    eventLocation: 'Second floor',
    dtstart: +at(14).start,
    dtend: +at(14).end,
  };
  const copy = { id: '2', calendar_id: '7', title: 'coffee', dtstart: +at(9).start, dtend: +at(9).end };
  shell.calendar.listEventsInRange.mockResolvedValue([dentist, copy]);
  const upcoming = setUp(['coffee'], shell.providers);
  const choice = TestBed.inject(CalendarChoiceService);
  const status = async (hour: number, exceptEventId?: string) => {
    const known = await firstValueFrom(upcoming.pipe(filter(({ busy }) => !busy.isLoading)));
    return timeStatusOf(at(hour), known, exceptEventId);
  };
  upcoming.subscribe();
  shell.ready();

  const { busy } = await firstValueFrom(upcoming.pipe(filter((it) => !it.busy.isLoading)));
  expect(busy.array.map(({ eventId, title, location }) => [eventId, title, location])).toEqual([
    ['coffee', 'coffee', 'Hall 3'],
    ...['seat', 'talk', 'pushed', 'chat'].map((id) => [id, id, 'Hall 3']),
    [undefined, 'Dentist', 'Second floor'],
  ]);
  expect(await status(14)).toBe('NO_TIME');
  expect(await status(11)).toBe('NO_TIME');
  choice.setHidden('device:7', true);
  expect(await status(14)).toBe('HAVE_TIME');
  choice.setHidden(ownCalendar.calendarId, true);
  expect(await status(11)).toBe('HAVE_TIME');
});
