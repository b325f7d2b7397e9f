/*
 * Checks the grid of a day: where sessions are placed, where it opens, and which time a drawn
 * placeholder gets. `gridOf` puts lectures and rooms into real services on a test store and passes
 * the result to `makeGrid`. `places` then reduces the overlays to numbers, with rooms as columns
 * and hours as rows. The drawing cases use an empty organiser's grid, whose first row is 08:00.
 */
import { TestBed } from '@angular/core/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { StatusArray } from '@core/store/status-array';
import { Clock } from '@core/time/clock';
import { Day } from '@core/time/day.api';
import { TimedPeriod } from '@core/time/period.api';
import { ReferenceDate } from '@core/time/reference-date';
import type { LectureJson } from '@repositories/lecture/lecture.api';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import type { ProgramData } from '@repositories/program/lecture-program-data.service';
import { RoomService } from '@repositories/room/room.service';
import { placeholderOf } from './draw-session.directive';
import { type GridView, initialPosition, makeGrid, organiserHours } from './grid-layout';

type Row = readonly [name: string, start: Date, end: Date, fields?: Partial<LectureJson>];

describe('The grid of a day', () => {
  const day = new Day(2026, 6, 3);
  /** The device is elsewhere, and its hours begin at other times. */
  const clock = new Clock('Asia/Kolkata', 'en-GB');
  // Counts from midnight of the day, so negative hours lie on the day before and those from 24 on
  // the day after: `at(-3)` is 21:00 on 2 July.
  const at = (hour: number, minute = 0) => clock.instantAt(day, hour * 60 + minute);
  const hall = { orgRoomId: 'hall' };
  const loft = { orgRoomId: 'loft' };

  // By default, now is 23:00 on the day before, so there is no line for now among the expected
  // places.
  function gridOf(rows: readonly Row[], { now = at(-1), isOrganiser = false, hasRooms = true } = {}): GridView {
    TestBed.configureTestingModule({ providers: provideStoreWith() });
    const lectures = TestBed.inject(EventLectureService).put(
      'expo',
      rows.map(([eventId, start, end, fields]) => {
        const period = { start: start.getTime(), end: end.getTime() };
        return { eventId, orgId: 'expo', mtime: 1, orgIsPublished: true, period, ...fields };
      }),
      {},
    );
    // The order puts the hall into column 0 and the loft into column 1.
    const rooms = TestBed.inject(RoomService).put(
      'expo',
      ['hall', 'loft'].map((roomId, order) => ({ roomId, mtime: 1, order, name: roomId })),
      {},
    );
    const program = lectures.map((lecture) => ({ lecture, clock, isInFuture: true }));
    const data = { program: new StatusArray(program, 'COMPLETE'), clock, today: clock.dayOf(now), referenceDate: new ReferenceDate(now) };
    return makeGrid(
      data as unknown as ProgramData,
      day,
      (hasRooms ? new StatusArray(rooms, 'COMPLETE') : new StatusArray([], 'ERROR')) as never,
      isOrganiser ? organiserHours : undefined,
    );
  }

  /** The place of each session: column, row, width and height. */
  const places = ({ overlays }: GridView) =>
    Object.fromEntries(
      overlays.map((it) => [it.trackBy.replace(/^.*expo-/, ''), [it.column, it.row, it.width, it.height].map((n) => +n.toFixed(2))]),
    );

  // Rows count from the full hour of the first session: 09:15 to 10:45 is row 0.25 with height
  // 1.5. Three that overlap in the hall get two columns for it, each session 2/3 wide, which moves
  // the loft to column 2. Sessions that cover the whole day do not extend the hours, so `tour` and
  // `desk` are 9 high, from 09:00 to 18:00. One without length gets a quarter of an hour, and one
  // at 24:00 belongs to the next day.
  it.each<[string, readonly Row[], Record<string, readonly number[]>]>([
    [
      'by room and time',
      [
        ['a', at(9, 15), at(10, 45), hall],
        ['b', at(10), at(11), loft],
      ],
      { a: [0, 0.25, 1, 1.5], b: [1, 1, 1, 1] },
    ],
    [
      'side by side when they overlap in one room, and not when they only touch',
      [
        ['a', at(9), at(11), hall],
        ['b', at(10), at(12), hall],
        ['c', at(12), at(13), hall],
      ],
      { a: [0, 0, 0.5, 2], b: [0.5, 1, 0.5, 2], c: [0, 3, 1, 1] },
    ],
    [
      'in further columns of the same room when many overlap',
      [
        ['a', at(9), at(10), hall],
        ['b', at(9), at(10), hall],
        ['c', at(9), at(10), hall],
        ['d', at(9), at(10), loft],
      ],
      { a: [0, 0, 0.67, 1], b: [0.67, 0, 0.67, 1], c: [1.33, 0, 0.67, 1], d: [2, 0, 1, 1] },
    ],
    [
      'in a column of their own without a room that exists',
      [
        ['a', at(9), at(10)],
        ['b', at(10), at(11), { orgRoomId: 'gone' }],
      ],
      { a: [2, 0, 1, 1], b: [2, 1, 1, 1] },
    ],
    [
      'cut at midnight',
      [
        ['night', at(22), at(26), hall],
        ['before', at(-3), at(2), hall],
      ],
      { before: [0, 0, 1, 2], night: [0, 22, 1, 2] },
    ],
    [
      'of several days in the hours of the others',
      [
        ['tour', at(-20), at(40), loft],
        ['a', at(9), at(10), hall],
        ['b', at(16), at(18), hall],
      ],
      { a: [0, 0, 1, 1], 'tour-2026-07-03': [1, 0, 1, 9], b: [0, 7, 1, 2] },
    ],
    [
      'that fill the day in the hours of the others',
      [
        ['desk', at(0), at(24), loft],
        ['a', at(9), at(10), hall],
        ['b', at(16), at(18), hall],
      ],
      { a: [0, 0, 1, 1], 'desk-2026-07-03': [1, 0, 1, 9], b: [0, 7, 1, 2] },
    ],
    [
      'with a height when they have no length, within the day',
      [
        ['a', at(23), at(23), hall],
        ['b', at(24), at(24), hall],
      ],
      { a: [0, 0, 1, 0.25] },
    ],
    [
      'across all rooms when they are breaks, below the others',
      [
        ['early', at(11), at(12, 30), hall],
        ['lunch', at(12), at(13), { orgIsBlocker: true }],
      ],
      { lunch: [0, 1, 2, 1], early: [0, 0, 1, 1.5] },
    ],
  ])('places sessions %s', (_, rows, expected) => {
    const grid = gridOf(rows);
    expect(places(grid)).toEqual(expected);
    // `toEqual` ignores the order of keys, but the order of the overlays matters: a break has to
    // come before the sessions that lie over it.
    expect(Object.keys(places(grid))).toEqual(Object.keys(expected));
  });

  // `night` reaches into the day, so the rows begin at midnight and row 10 is 10:00. At 16:00 two
  // sessions run, and the hall is further left than the loft. At 12:30 the row is that of now,
  // while the column is that of the next session at 13:00. `desk` fills the day and never decides
  // the place.
  it.each<[string, Date, readonly (string | number)[]]>([
    ['the session that runs', at(10, 30), ['now', 10, 'loft']],
    ['the leftmost room with one that runs', at(16), ['now', 16, 'hall']],
    ['the next one', at(12, 30), ['now', 12, 'hall']],
    ['the first one of another day', at(-10), ['day', 9, 'hall']],
  ])('opens on %s', (_, now, expected) => {
    const rows: readonly Row[] = [
      ['night', at(-2), at(1), loft],
      ['desk', at(0), at(24), loft],
      ['first', at(9), at(10), hall],
      ['second', at(10), at(11), loft],
      ['third', at(13), at(14), hall],
      ['fourth', at(15), at(17), loft],
      ['fifth', at(15, 30), at(17), hall],
    ];
    const grid = gridOf(rows, { now });
    const position = initialPosition(grid)!;
    // The position gives an offset just for the row and column to open on, and undefined for those
    // before them.
    const row = grid.rows.find((it) => position.rowOffset(it) !== undefined);
    const column = grid.columns.find((it) => position.columnOffset(it) !== undefined);
    const isNow = grid.overlays.some(({ itemType }) => itemType === 'TIME_LINE');
    expect([isNow ? 'now' : 'day', row?.index, column?.name]).toEqual(expected);
  });

  it('draws a session that runs since the day before from the first row on, with a line for now', () => {
    const rows: readonly Row[] = [
      ['tour', at(-5), at(21), loft],
      ['a', at(1, 30), at(3, 30), hall],
    ];
    const grid = gridOf(rows, { now: at(1, 12) });
    expect(grid.timeAxis.clock.time(grid.rows[0]!.start)).toBe('01:00');
    // The tour is cut to 01:00 until 21:00, which makes 20 rows. Twelve minutes past the first row
    // are 0.2, and the line for now spans both columns.
    expect(places(grid)).toMatchObject({ 'tour-2026-07-03': [1, 0, 1, 20], TIME_LINE: [0, 0.2, 2, 0] });
  });

  it('keeps sessions apart by rooms that could not be read, and has no name for these', () => {
    const rows: readonly Row[] = [
      ['a', at(9), at(10), loft],
      ['b', at(9), at(10), hall],
      ['c', at(9), at(10)],
    ];
    const grid = gridOf(rows, { hasRooms: false });
    // The rooms are known only from the sessions here. The hall comes first although the session
    // in the loft is listed before it.
    expect(grid.columns.map(({ name, orgRoomId }) => [name, orgRoomId?.roomId])).toEqual([
      [undefined, 'hall'],
      [undefined, 'loft'],
      ['No room', undefined],
    ]);
    expect(places(grid)).toEqual({ a: [1, 0, 1, 1], b: [0, 0, 1, 1], c: [2, 0, 1, 1] });
  });

  it('has room for new sessions of organisers only', () => {
    expect(gridOf([]).rows).toEqual([]);
    // `gridOf` configures the test module, which is not possible again once services have been
    // injected, so the second call needs a reset.
    TestBed.resetTestingModule();
    const { rows } = gridOf([], { isOrganiser: true });
    expect([rows.length, clock.time(rows[0]!.start)]).toEqual([12, '08:00']);
  });

  // Rows are rounded down to the step: 1.12 rows are 67.2 minutes, which gives 65 and thus 09:05.
  // A press lasts an hour from there. With 1.62 and 1.61 both ends fall on 09:35, so one step is
  // added. Row 14 is limited to the 12 rows of the grid, which end at 20:00.
  it.each<[string, number, number, number | undefined, Date, Date]>([
    ['downwards', 5, 1.12, 2.7, at(9, 5), at(10, 40)],
    ['upwards', 5, 2.7, 1.12, at(9, 5), at(10, 40)],
    ['by a press', 5, 1.62, undefined, at(9, 35), at(10, 35)],
    ['by a press, in quarters', 15, 1.62, undefined, at(9, 30), at(10, 30)],
    ['hardly at all', 5, 1.62, 1.61, at(9, 35), at(9, 40)],
    ['beyond the end', 5, 11.5, 14, at(19, 30), at(20)],
  ])('turns what was drawn %s into a time', (_, step, from, to, start, end) => {
    expect(placeholderOf(gridOf([], { isOrganiser: true }), 0, step, from, to).period).toEqual(TimedPeriod.fromDates(start, end));
  });
});
