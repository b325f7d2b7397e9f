/*
 * Drives the real lecture service with stubbed lists, permissions and menu, so that the choice of
 * the next lecture is tested by itself. Each test builds its lectures relative to a frozen clock,
 * passes them to `setUp`, and reads the resulting stream through `follow`. Lectures must therefore
 * be made inside a test, after the clock is faked, and `setUp` must run before anything else is
 * injected.
 */
import { TestBed } from '@angular/core/testing';
import { OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import { type ListStatus, StatusArray } from '@core/store/status-array';
import { MINUTE } from '@core/time/time-units';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { EventState } from '@repositories/event/event-readers';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { VisibleLectureListService } from '@repositories/program/visible-lecture-list.service';
import { BehaviorSubject, map, type Observable, of } from 'rxjs';
import { MenuService } from '../menu/menu.service';
import { ProgramLibRouteService } from '../screens/program-lib-route.service';
import { NextLectureBarViewModel } from './next-lecture-bar.view-model';
import { NextLectureService } from './next-lecture.service';

/**
 * The service compares ids with `===` and in a Set, so two calls with the same name must give
 * equal values.
 */
const id = (eventId: string) => OrgEventId.make('expo', eventId);
const room = OrgRoomId.make('expo', 'stage');

/** A lecture of half an hour that starts the given number of minutes from now. */
const lecture = (eventId: string, minutes: number, state: EnrollmentState = EnrollmentState.ENROLLED) => {
  const start = new Date(Date.now() + minutes * MINUTE);
  const period = { start, end: new Date(start.getTime() + 30 * MINUTE) };
  return { lecture: { getId: () => id(eventId), name: eventId, period, hasRoomStream: true, orgRoomId: room }, enrollment: { state } };
};

/**
 * Other lectures here have no `eventState` at all, which passes the filter because it drops
 * nothing but `CANCELED`.
 */
const cancelled = (item: ReturnType<typeof lecture>) => ({ ...item, lecture: { ...item.lecture, eventState: EventState.CANCELED } });

function setUp(lectures: readonly ReturnType<typeof lecture>[], status: ListStatus = 'COMPLETE') {
  TestBed.configureTestingModule({
    providers: [
      NextLectureBarViewModel,
      { provide: MenuService, useValue: { orgId: of('expo') } },
      { provide: OrgAccessPermissionsService, useValue: { permissions: () => map((orgId) => ({ orgId, isVisible: true })) } },
      { provide: VisibleLectureListService, useValue: { userList: () => of(new StatusArray(lectures, status)) } },
      { provide: ProgramLibRouteService, useValue: {} },
    ],
  });
  return TestBed.inject(NextLectureService);
}

/** Subscribes, and returns a function that gives the stream's latest value. */
function follow<T>(stream: Observable<T>): () => T {
  // Serves as the observer itself, so `value` is undefined until the stream first emits.
  const latest = new BehaviorSubject<T | undefined>(undefined);
  stream.subscribe(latest);
  return () => latest.value as T;
}

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 2, 11, 10) }));
afterEach(() => void vi.useRealTimers());

// The lectures are wrapped in functions because the table is built before `beforeEach` fakes the
// clock. Starts at -5 and 5 minutes both lie within the grace of ten, and the later start wins;
// -11 and 11 each miss it by one minute.
it.each([
  ['the one that starts later', () => [lecture('running', -5), lecture('soon', 5)], 'soon'],
  ['none that is too far', () => [lecture('over', -11), lecture('later', 11)], undefined],
  ['none without a seat', () => [lecture('waiting', 1, EnrollmentState.WAITLIST)], undefined],
  ['none that is cancelled', () => [cancelled(lecture('cancelled', 1))], undefined],
])('takes of the lectures %s', (_, lectures, expected) => {
  expect(follow(setUp(lectures()).next)()?.name).toBe(expected);
});

it('knows nothing before all lectures are there', () => {
  expect(follow(setUp([lecture('soon', 5)], 'PARTIAL').next)()).toBeUndefined();
});

it('counts the minutes down, and stops ten minutes after the start', async () => {
  setUp([lecture('soon', 2.5)]);
  const view = follow(TestBed.inject(NextLectureBarViewModel).view);
  const minutes = [view()?.minutes];
  for (const pause of [2, 0.5, 10, 1]) {
    await vi.advanceTimersByTimeAsync(pause * MINUTE);
    minutes.push(view()?.minutes);
  }
  expect(minutes).toEqual([3, 1, 0, 0, undefined]);
});

it('goes on to the next when one is hidden, or seen', () => {
  const service = setUp([lecture('first', 5), lecture('second', 4), lecture('third', 3)]);
  const next = follow(service.next);
  const seen = new BehaviorSubject(id('second'));
  // Does nothing yet, since the next lecture is the first and not the second. Once the first is
  // ignored, the second becomes next and is ignored in the same synchronous run, which leaves the
  // third.
  service.ignoreIfNextObs(seen).subscribe();
  expect(next()?.name).toBe('first');
  service.ignore(id('first'));
  expect(next()?.name).toBe('third');
});

// Each lecture lasts 30 minutes, so these ended 9 and 11 minutes ago, on either side of the ten
// minutes of grace.
it('finds what is streamed from a room until after its end, also without a seat', () => {
  const running = lecture('running', -39, EnrollmentState.NONE);
  const service = setUp([running, lecture('over', -41)]);
  expect(follow(service.nextInRoom(room))()?.name).toBe('running');
  expect(follow(service.nextInRoom(OrgRoomId.make('expo', 'other')))()).toBeUndefined();
  // By this rule both lectures match, and the one that started at -39 wins over the one at -41.
  expect(follow(service.nextInRoom(room, ({ end }, now) => now.isPast(end)))()?.name).toBe('running');
});
