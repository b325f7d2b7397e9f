import { TestBed } from '@angular/core/testing';
import { OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import { StatusArray } from '@core/store/status-array';
import { LectureAttendeeListService } from '@repositories/enrollment/lecture-attendee-list.service';
import { EventState } from '@repositories/event/event-readers';
import type { LectureFields } from '@repositories/lecture/lecture.api';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { LectureEnrollmentMode } from '@repositories/lecture/read-lecture';
import { Course } from '@repositories/organization/course';
import { type RoomModel, RoomService } from '@repositories/room/room.service';
import { of } from 'rxjs';
import { SessionLossesService } from './session-losses.service';

const hall = OrgRoomId.make('expo', 'hall');
const session = (eventId: string, fields: object = {}) => ({
  orgEventId: OrgEventId.make('expo', eventId),
  eventState: EventState.SCHEDULED,
  course: Course.HYBRID,
  enrollment: LectureEnrollmentMode.FREE,
  excludeTicketsSet: new Set<string>(),
  ...fields,
});

/** In each session, 6 people have a seat on site, and 3 take part online. The hall has 8 seats. */
function losses(...sessions: readonly ReturnType<typeof session>[]): SessionLossesService {
  TestBed.configureTestingModule({
    providers: [
      { provide: LectureAttendeeListService, useValue: { count: () => Promise.resolve({ local: 6, remote: 3 }) } },
      { provide: RoomService, useValue: { now: () => ({ capacity: 8 }) } },
      {
        provide: EventLectureService,
        useValue: {
          now: (id: OrgEventId) => sessions.find(({ orgEventId }) => orgEventId === id),
          list: () => of(new StatusArray(sessions, 'COMPLETE')),
        },
      },
    ],
  });
  return TestBed.inject(SessionLossesService);
}

const [online, onSite, room, seats, closed] = ['online: 3', 'on site: 6', 'the old room', 'fewer seats', 'only organisers'];

it.each<readonly [string, object, LectureFields, readonly string[]]>([
  ['on site instead of hybrid', {}, { course: 'ON_PREMISE' }, [online]],
  ['on site in a room that is too small for all', { orgRoomId: hall }, { course: 'ON_PREMISE' }, [online, seats]],
  ['online instead of hybrid', { orgRoomId: hall }, { course: 'ONLINE' }, [onSite, seats]],
  ['hybrid instead of on site', { course: Course.ON_PREMISE }, { course: 'HYBRID' }, []],
  ['its first room', {}, { roomId: 'hall' }, []],
  ['another room', { orgRoomId: OrgRoomId.make('expo', 'yard') }, { roomId: 'hall' }, [room]],
  ['fewer seats than are taken', {}, { capacity: 5 }, [seats]],
  ['more seats than before, if too few', { capacity: 4 }, { capacity: 5 }, []],
  ['seats from organisers only', {}, { enrollment: 'ASSIGNED' }, [closed]],
  ['the same, as before', { enrollment: LectureEnrollmentMode.ASSIGNED }, { enrollment: 'VISIBLE_IF_ASSIGNED' }, []],
])('a session gets %s', async (_, before, changes, expected) => {
  const text = await losses(session('talk', before)).ofChange(OrgEventId.make('expo', 'talk'), changes);
  expect([online, onSite, room, seats, closed].filter((it) => text?.includes(it!))).toEqual(expected);
  expect(text.startsWith('People with a seat: 9. They keep it.')).toBe(!!expected.length);
});

it.each([
  { capacity: 5, count: 2 },
  { capacity: 6, count: 1 },
  { capacity: 9, count: 0 },
])('in a room for $capacity, $count sessions have too few seats', async ({ capacity, count }) => {
  const inHall = { orgRoomId: hall };
  const service = losses(
    session('hybrid', inHall),
    session('on site', { ...inHall, course: Course.ON_PREMISE }),
    session('own capacity', { ...inHall, capacity: 20 }),
    session('over', { ...inHall, eventState: EventState.PAST }),
    session('elsewhere'),
  );
  const text = await service.ofRoom({ getId: () => hall, capacity: 20 } as RoomModel, { capacity });
  expect(text).toBe(count ? `Sessions in which more people have a seat than the room will hold: ${count}. They keep their seats.` : '');
});
