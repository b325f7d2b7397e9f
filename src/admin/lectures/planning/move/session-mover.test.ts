/*
 * Exercises SessionMover against a real grid and entity store, while saving, questions, toasts and
 * spoken messages are replaced by spies. Each test takes session boxes from setUp, moves them with
 * drag, step or toDay, and then checks what reached update and what the organiser was told.
 * Because update is a spy, a drop leaves the store as it was; a test that needs a stored change
 * makes it with put. The boxes keep the period they had when the grid was made.
 */
import { LiveAnnouncer } from '@angular/cdk/a11y';
import { TestBed } from '@angular/core/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { StatusArray } from '@core/store/status-array';
import { Clock } from '@core/time/clock';
import { Day } from '@core/time/day.api';
import { TimedPeriod } from '@core/time/period.api';
import { ReferenceDate } from '@core/time/reference-date';
import { makeGrid, organiserHours, type SessionBox } from '@features/programme/shared/grid/grid-layout';
import { LectureAttendeeListService } from '@repositories/enrollment/lecture-attendee-list.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import type { ProgramData } from '@repositories/program/lecture-program-data.service';
import { RoomService } from '@repositories/room/room.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { SessionMover } from './session-mover';

/**
 * Fixed to one zone, so the expected instants do not depend on the zone of the machine that runs
 * the tests.
 */
const clock = new Clock('Asia/Kolkata', 'en-GB');
/**
 * Months count from zero, so 6 is July: at(3, 10, 15) is 10:15 on 3 July 2026 in Kolkata, in
 * milliseconds, which is the form in which a period is saved.
 */
const at = (day: number, hour: number, minute = 0) => clock.instantAt(new Day(2026, 6, day), hour * 60 + minute).getTime();

/** A tour and a talk on the same day, in an event with one room. */
function setUp(talkFields = {}) {
  // The four spies agree to whatever they are asked, so a move goes through unless a test
  // overrides one of them.
  const announce = vi.fn(async () => undefined);
  const simple = vi.fn();
  const follow = vi.fn(async () => true);
  const maySave = vi.fn(async () => true);
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(),
      SessionMover,
      { provide: LiveAnnouncer, useValue: { announce } },
      { provide: DeletionService, useValue: { maySave } },
      { provide: LectureAttendeeListService, useValue: { count: async () => ({ local: 2, remote: 0 }) } },
      { provide: ErrorNotificationService, useValue: { follow } },
      { provide: ToastService, useValue: { simple } },
    ],
  });
  const lectures = TestBed.inject(EventLectureService);
  // Stops the change before it reaches the store or a server. What it returns is just handed to
  // follow, which is a spy as well, so an empty object will do.
  const update = vi.spyOn(lectures, 'update').mockReturnValue({} as never);
  // Both sessions have the speaker ada and, unless talkFields says otherwise, no room. That is
  // what lets them clash over people without blocking each other's place.
  const json = (eventId: string, hour: number) => ({
    eventId,
    orgId: 'expo',
    mtime: 1,
    name: eventId,
    speakers: ['ada'],
    period: { start: at(3, hour), end: at(3, hour + 1) },
  });
  // Can be called again to play a change by somebody else. The tour then gets another hour and a
  // higher mtime, while the talk is put with the same mtime as before.
  const put = (hour: number, mtime = 1) =>
    lectures.put(
      'expo',
      [
        { ...json('tour', hour), mtime },
        { ...json('talk', 14), ...talkFields },
      ],
      {},
    );
  const program = put(10).map((lecture) => ({ lecture, clock, isInFuture: true }));
  const rooms = TestBed.inject(RoomService).put('expo', [{ roomId: 'loft', mtime: 1, order: 0, name: 'Loft' }], {});
  const now = new Date(at(1, 0));
  const data = { program: new StatusArray(program, 'COMPLETE'), clock, referenceDate: new ReferenceDate(now) } as unknown as ProgramData;
  // The grid shows 3 July with one row per hour from 8:00, so row 0 is 8:00, row 4 is 12:00 and
  // row 6 is 14:00. Column 0 is the room Loft; sessions without a room stand to its right.
  const grid = makeGrid(data, new Day(2026, 6, 3), new StatusArray(rooms, 'COMPLETE') as never, organiserHours);
  // The overlays come in the order of the program, which the destructuring relies on.
  const [tour, talk] = grid.overlays as SessionBox[];
  return {
    mover: TestBed.inject(SessionMover),
    table: { data, grid },
    tour: tour!,
    talk: talk!,
    update,
    simple,
    follow,
    announce,
    maySave,
    put,
  };
}

it('moves a session by the clock of the event, wherever the organiser is', async () => {
  const { mover, table, tour, update, simple } = setUp();
  // One step later takes the tour from 10:00 to 10:15, and the hour it lasts is kept.
  mover.step(table, tour, 0, 1);
  await mover.drop();
  expect(update).toHaveBeenLastCalledWith(tour.item.lecture.orgEventId, { period: { start: at(3, 10, 15), end: at(3, 11, 15) } });

  // The box still says 10:00, as the first move was not stored, so the other day gets 10:00 and
  // not 10:15.
  await mover.toDay(table, tour, new Day(2026, 6, 4));
  expect(update).toHaveBeenLastCalledWith(tour.item.lecture.orgEventId, { period: { start: at(4, 10), end: at(4, 11) } });
  expect(simple).toHaveBeenCalledWith(expect.stringMatching(/to Saturday, 4 Jul.* 2026, 10:00.*11:00$/));
});

it('keeps the time of day at which several days end, if the clocks change in between', async () => {
  // Berlin goes over to summer time on 28 March 2027. From 27 March 10:00 to 10 April 18:00 are
  // therefore 343 hours; begun a day later, the same times of day are 344 hours apart. Moving the
  // end by the elapsed time would make it 17:00.
  const { mover, table, tour, update } = setUp();
  const berlin = new Clock('Europe/Berlin', 'en-GB');
  const period = TimedPeriod.fromDates(new Date('2027-03-27T10:00+01:00'), new Date('2027-04-10T18:00+02:00'));
  const item = { ...tour.item, clock: berlin, lecture: { ...tour.item.lecture, period } };
  // Inherits the rest of the box, such as its column, and replaces the item alone.
  const fair = Object.create(tour, { item: { value: item } }) as SessionBox;
  await mover.toDay(table, fair, new Day(2027, 2, 28));
  const [start, end] = ['2027-03-28T10:00+02:00', '2027-04-11T18:00+02:00'].map((it) => Date.parse(it));
  expect(update).toHaveBeenLastCalledWith(fair.item.lecture.orgEventId, { period: { start, end } });

  const twelve = 4;
  mover.drag(table, fair, fair.column, twelve);
  const { slot } = mover.state.value.move!;
  // The start is now another time of day in Berlin, yet the end must still be 8 hours further on
  // the clock, 14 days later.
  expect([berlin.minute(slot!.end) - berlin.minute(slot!.start), slot!.duration]).toEqual([8 * 60, (14 * 24 + 8) * 60]);
});

it('says when and where a session takes place now', async () => {
  const { mover, table, tour, update, announce } = setUp();
  // One column to the left is the Loft. The start does not change, so the update must hold the
  // room and no period.
  mover.step(table, tour, -1, 0);
  await mover.drop();
  expect(update).toHaveBeenLastCalledWith(tour.item.lecture.orgEventId, { roomId: 'loft' });
  // The step has already announced a place, but without the day; matching “to Friday” makes sure
  // that this is the message of the drop.
  expect(announce).toHaveBeenLastCalledWith(expect.stringMatching(/to Friday.*10:00.*11:00, Loft$/));
});

it('keeps the time of a session that is dragged to another room', async () => {
  const { mover, table, talk, update } = setUp({ period: { start: at(3, 14, 5), end: at(3, 15, 5) } });
  // Row 6 is 14:00, so this is 14:10, five minutes from the start at 14:05. That is near enough to
  // count as unmoved, whereas rounding to a quarter would give 14:15.
  const tenPastTwo = 6 + 10 / 60;
  mover.drag(table, talk, 0, tenPastTwo);
  await mover.drop();
  expect(update).toHaveBeenLastCalledWith(talk.item.lecture.orgEventId, { roomId: 'loft' });
});

it.each([
  ['where something else takes place', {}, 15, / to Friday, 3 Jul.* 2026, 15:00.*16:00, Loft, because 14:00 is not free there$/],
  ['onto a session that is cancelled', { eventState: 'CANCELED' }, 14, undefined],
])('drops a session %s, and says if it is elsewhere then', async (_, fields, hour, says) => {
  // The talk is in the Loft at 14:00 in both cases. In the first it blocks that hour; 13:00 and
  // 15:00 are equally near, and the later one is taken. In the second it is cancelled and so
  // blocks nothing.
  const { mover, table, tour, update, simple } = setUp({ orgRoomId: 'loft', ...fields });
  const two = 6;
  mover.drag(table, tour, 0, two);
  await mover.drop();
  expect(update).toHaveBeenLastCalledWith(tour.item.lecture.orgEventId, {
    roomId: 'loft',
    period: { start: at(3, hour), end: at(3, hour + 1) },
  });
  // Comparing all calls also proves that a drop at the wanted time shows no toast at all.
  expect(simple.mock.calls).toEqual(says ? [[expect.stringMatching(says)]] : []);
});

it('says when somebody would have to be in two places at once', async () => {
  const { mover, table, tour, simple } = setUp();
  const [eight, two] = [0, 6]; // rows of the table
  mover.drag(table, tour, 0, eight);
  await mover.drop();
  expect(simple).not.toHaveBeenCalled();
  mover.drag(table, tour, 0, two);
  await mover.drop();
  // The talk has no room, so it does not keep the tour out of the Loft at 14:00; the shared
  // speaker leads to a warning after the move, not to another slot.
  const text = /^Moved “tour” to .*Loft\. At the same time with the same people: talk$/;
  expect(simple).toHaveBeenLastCalledWith(expect.stringMatching(text), expect.any(Number));
});

it('moves another session from its own place while the first one is being saved', () => {
  const { mover, table, tour, talk, follow } = setUp();
  // A promise that never settles keeps the first drop waiting, so the state still holds the move
  // of the tour when the talk is stepped. The talk must start from its own 14:00 and not from the
  // 10:15 of the tour.
  follow.mockReturnValue(new Promise(() => {}));
  mover.step(table, tour, 0, 1);
  void mover.drop();
  mover.step(table, talk, 0, 1);
  expect(mover.state.value.move?.slot?.toJson()).toEqual({ start: at(3, 14, 15), end: at(3, 15, 15) });
});

it('says that somebody else has moved the session since it was taken, but not what the organiser has done', async () => {
  const { mover, table, tour, maySave, put } = setUp();
  const twelve = 4;
  mover.drag(table, tour, tour.column, twelve);
  // Stored between the drag and the drop, so the box says 10:00 while the store says 16:00.
  put(16, 2);
  await mover.drop();
  expect(maySave).toHaveBeenLastCalledWith(
    expect.stringMatching(/^Meanwhile, it was moved to Friday, 3 Jul.* 2026, 16:00/),
    expect.anything(),
  );
  // This is where the first drop meant to take it. The box still says 10:00, but the mover
  // remembers its own last change and must not report it as somebody else's.
  put(12, 3);
  mover.drag(table, tour, tour.column, twelve + 1);
  await mover.drop();
  expect(maySave).toHaveBeenLastCalledWith(expect.not.stringMatching('Meanwhile'), expect.anything());
});

it('asks once, and says what about, if somebody presses twice', async () => {
  const { mover, table, tour, update, maySave } = setUp();
  const day = new Day(2026, 6, 4);
  // Both calls run up to their first wait before either goes on. The second has then replaced the
  // change of the first, which gives up without a question.
  await Promise.all([mover.toDay(table, tour, day), mover.toDay(table, tour, day)]);
  const question = /^Move “tour” to Saturday, 4 Jul.* 2026, 10:00.*11:00\?$/;
  expect(maySave).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('People with a seat: 2.'), expect.stringMatching(question));
  expect(update).toHaveBeenCalledTimes(1);
});
