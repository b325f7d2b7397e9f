/*
 * Checks the sentences that organisers read before they change a session, change its room or
 * delete that room. The services for seats, rooms and lectures are replaced by small stubs, while
 * the clock is real, so all periods are set relative to now. Most cases look for fragments of
 * sentences; the others compare the full text.
 */
import { TestBed } from '@angular/core/testing';
import { OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import { StatusArray } from '@core/store/status-array';
import { TimedPeriod } from '@core/time/period.api';
import { HOUR } from '@core/time/time-units';
import { LectureAttendeeListService } from '@repositories/enrollment/lecture-attendee-list.service';
import { EventState } from '@repositories/event/event-readers';
import type { LectureFields } from '@repositories/lecture/lecture.api';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { LectureEnrollmentMode, LecturePhone, LectureVideo } from '@repositories/lecture/read-lecture';
import { Course } from '@repositories/organization/course';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type RoomModel, RoomService } from '@repositories/room/room.service';
import { of } from 'rxjs';
import { SessionLossesService } from './session-losses.service';

/**
 * The stubs and the service compare ids with `===` and use them as map keys, so `make` has to give
 * the identical value for the same parts.
 */
const [hall, yard, studio] = ['hall', 'yard', 'studio'].map((id) => OrgRoomId.make('expo', id)) as [OrgRoomId, OrgRoomId, OrgRoomId];
/**
 * Against 6 people on site and 3 online, the hall with 8 seats is enough for a hybrid session but
 * not when all 9 come. The studio has a stream and no limit.
 */
const rooms = new Map([
  [hall, { capacity: 8 }],
  [yard, { capacity: 40 }],
  [studio, { video: {} }],
]);

/** From so many hours on, for an hour. */
const hours = (start: number) => TimedPeriod.fromStartDate(new Date(Date.now() + start * HOUR), 60);
/**
 * By default a hybrid session that starts in two hours, has no room and brings a video of its own.
 * Each case overrides just what it is about.
 */
const session = (eventId: string, fields: object = {}) => ({
  orgEventId: OrgEventId.make('expo', eventId),
  eventState: EventState.SCHEDULED,
  period: hours(2),
  course: Course.HYBRID,
  enrollment: LectureEnrollmentMode.FREE,
  excludeTicketsSet: new Set<string>(),
  lectureVideo: LectureVideo.LECTURE_VOD,
  phone: LecturePhone.NONE,
  speedDate: { isEnabled: false },
  orgIsPublished: true,
  ...fields,
});
/**
 * Here the video hangs on the room, so leaving the studio means losing it.
 */
const streamed = { lectureVideo: LectureVideo.ROOM_STREAM, orgRoomId: studio };

/** In each session, 6 people have a seat on site, 3 take part online, and 2 wait. */
function losses(sessions: readonly ReturnType<typeof session>[], seats = { local: 6, remote: 3, waiting: 2 }): SessionLossesService {
  // The organisation is undefined, and the service then takes videos and calls as enabled.
  TestBed.configureTestingModule({
    providers: [
      { provide: LectureAttendeeListService, useValue: { count: () => Promise.resolve(seats) } },
      { provide: OrganizationService, useValue: { now: () => undefined } },
      { provide: RoomService, useValue: { now: (id: OrgRoomId) => rooms.get(id) } },
      {
        provide: EventLectureService,
        useValue: {
          // A copy of the list, so `now` and `list` speak of the same sessions.
          now: (id: OrgEventId) => sessions.find(({ orgEventId }) => orgEventId === id),
          list: () => of(new StatusArray(sessions, 'COMPLETE')),
        },
      },
    ],
  });
  return TestBed.inject(SessionLossesService);
}

/**
 * Each fragment stands for one sentence. The numbers follow from the default seats.
 */
const [online, onSite, room, seats, full] = ['online: 3', 'on site: 6', 'the old room', 'fewer seats', 'stays full'];
const [closed, noVideo, cutOff, mail] = ['only organisers', 'no video and no call', 'is cut off', 'The people concerned get an email'];
/**
 * The order matters: the fragments found are listed in this order, and the expected ones must
 * follow it.
 */
const said = [online, onSite, room, seats, full, closed, noVideo, cutOff, mail];

// Each row has the fields before, the change and the expected fragments. With a capacity of 5, 6
// people on site lack one seat, which is a loss after no limit but not after a capacity of 4, when
// they lacked two. A session with a capacity of 6 stays full in the yard, since 6 of its 6 seats
// are taken there too.
it.each<readonly [string, object, LectureFields, readonly string[]]>([
  ['on site instead of hybrid', {}, { course: 'ON_PREMISE' }, [online, mail]],
  ['on site in a room that is too small for all', { orgRoomId: hall }, { course: 'ON_PREMISE' }, [online, seats, mail]],
  ['online instead of hybrid', { orgRoomId: hall }, { course: 'ONLINE' }, [onSite, mail]],
  ['online without a video', { lectureVideo: LectureVideo.NONE }, { course: 'ONLINE' }, [onSite, noVideo, mail]],
  ['online with a call', { lectureVideo: LectureVideo.NONE }, { course: 'ONLINE', phone: 'ENROLLED' }, [onSite, mail]],
  ['hybrid instead of on site', { course: Course.ON_PREMISE }, { course: 'HYBRID' }, []],
  ['its first room', {}, { roomId: 'hall' }, []],
  ['another room', { orgRoomId: yard }, { roomId: 'hall' }, [room, mail]],
  ['a larger room, and keeps its own capacity', { orgRoomId: hall, capacity: 6 }, { roomId: 'yard' }, [room, full, mail]],
  ['a room without a stream', streamed, { roomId: 'yard' }, [room, noVideo, mail]],
  ['a room without a stream while it runs', { ...streamed, period: hours(-0.5) }, { roomId: 'yard' }, [room, noVideo, cutOff, mail]],
  ['another time while it runs', { ...streamed, period: hours(-0.5) }, { period: hours(4).toJson() }, [cutOff, mail]],
  ['a later end while it runs', { ...streamed, period: hours(-0.5) }, { period: hours(-0.2).toJson() }, [mail]],
  ['a video of its own while it is streamed', { ...streamed, period: hours(-0.5) }, { lectureVideo: LectureVideo.LECTURE_VOD }, []],
  ['no video any more', {}, { lectureVideo: LectureVideo.NONE }, [noVideo]],
  ['fewer seats than are taken', {}, { capacity: 5 }, [seats]],
  ['more seats than before, if too few', { capacity: 4 }, { capacity: 5 }, []],
  ['seats from organisers only', {}, { enrollment: 'ASSIGNED' }, [closed]],
  ['the same, as before', { enrollment: LectureEnrollmentMode.ASSIGNED }, { enrollment: 'VISIBLE_IF_ASSIGNED' }, []],
  ['another room when it is over', { ...streamed, period: hours(-2) }, { roomId: 'yard' }, []],
])('a session gets %s', async (_, before, changes, expected) => {
  // A period of `hours(-0.5)` began 30 minutes ago and ends in 30, so that session is running.
  const text = await losses([session('talk', before)]).ofChange(OrgEventId.make('expo', 'talk'), changes);
  expect(said.filter((it) => text.includes(it!))).toEqual(expected);
  // A change without a loss must give no text at all, so the checks below expect the opening and
  // the remark on emails to be absent as well.
  const isAsked = !!expected.length;
  // 6 on site and 3 online make 9.
  expect(text.startsWith('People with a seat: 9. They keep it. On the waitlist: 2.')).toBe(isAsked);
  expect(text.includes('Nobody gets an email about it.')).toBe(isAsked && !expected.includes(mail!));
  expect(text.endsWith('Whoever is watching right now is cut off.')).toBe(expected.includes(cutOff!)); // the email is not for them
});

// With no seats taken, the lost video is the only reason left for a text, and it counts for
// published sessions alone.
it('people watch a stream also without a seat, unless the session is a draft', async () => {
  const nobody = { local: 0, remote: 0, waiting: 0 };
  const service = losses([session('open', streamed), session('draft', { ...streamed, orgIsPublished: false })], nobody);
  const textOf = (id: string) => service.ofChange(OrgEventId.make('expo', id), { roomId: 'yard' });
  expect(await textOf('open')).toBe('The session will have no video and no call.');
  expect(await textOf('draft')).toBe('');
});

// An unknown count must not turn into a claim about missing seats or people online; what remains
// is the new time, which is certain.
it('names no loss that a change does not bring while the seats cannot be read', async () => {
  const service = losses([session('talk', { course: Course.ON_PREMISE })]);
  // Works after the service was created, because the service holds the same stub object.
  vi.spyOn(TestBed.inject(LectureAttendeeListService), 'count').mockResolvedValue(undefined);
  expect(await service.ofChange(OrgEventId.make('expo', 'talk'), { period: hours(4).toJson() })).toBe(
    'Some people may have a seat. They keep it. Some may have other plans at the new time. The people concerned get an email, unless they have turned that off.',
  );
});

// The hybrid session needs 6 seats and the one on site 9. So 5 is too few for both, 6 for the one
// on site, and 9 for neither.
it.each([
  { capacity: 5, count: 2 },
  { capacity: 6, count: 1 },
  { capacity: 9, count: 0 },
])('in a room for $capacity, $count sessions have too few seats', async ({ capacity, count }) => {
  const inHall = { orgRoomId: hall };
  // The last three do not count: one has its own capacity, one has ended and one is not in the
  // hall.
  const service = losses([
    session('hybrid', inHall),
    session('on site', { ...inHall, course: Course.ON_PREMISE }),
    session('own capacity', { ...inHall, capacity: 20 }),
    session('over', { ...inHall, period: hours(-2) }),
    session('elsewhere'),
  ]);
  // The room held 20 before, so each tested capacity makes it smaller.
  const text = await service.ofRoom({ getId: () => hall, capacity: 20 } as RoomModel, { capacity });
  const sentence = `Sessions in which more people have a seat than the room will hold: ${count}. They keep their seats.`;
  expect(text).toBe(count ? `${sentence} Nobody gets an email about it.` : '');
});

// Deleting the room concerns four sessions, as past and cancelled ones lose it too. Two of them
// are still to come, which gives 2 × 9 = 18 seats and 2 × 2 = 4 people waiting.
it('without a room or its stream, sessions lose their video, and those that are to come also people', async () => {
  const service = losses([
    session('live', { ...streamed, period: hours(-0.5) }),
    session('filmed', { orgRoomId: studio }),
    session('over', { ...streamed, period: hours(-2) }),
    session('cancelled', { ...streamed, eventState: EventState.CANCELED }),
    session('elsewhere'),
  ]);
  // Just the live session loses its video: the filmed one has its own, and the other two are over
  // or cancelled.
  const videos = 'Sessions that will have no video and no call: 1. Whoever is watching right now is cut off.';
  expect(await service.ofRoom({ getId: () => studio, video: {} } as RoomModel, { video: null })).toBe(
    `${videos} Nobody gets an email about it.`,
  );
  expect(await service.ofRoomDeletion(studio)).toBe(
    `Sessions in this room: 4. They will have no room. ${videos} Seats that people have there: 18. On the waitlist: 4. The people concerned get an email, unless they have turned that off. This cannot be undone.`,
  );
});
