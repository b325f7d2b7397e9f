import type { Clock } from '@core/time/clock';
import { Day } from '@core/time/day.api';
import { TimedPeriod } from '@core/time/period.api';
import { type ProgramData, sessionParts } from '@repositories/program/lecture-program-data.service';
import type {
  VirtualTableLine,
  VirtualTableOverlay,
  VirtualTableScrollPosition,
  VirtualTableView,
} from '@ui-kit/virtual-table/virtual-table';
import { textScale } from '@ui-kit/layout/text-scale';
import { addMinutes, max, min } from 'date-fns';
import { isRunning } from '../shared/card/lecture-card-view';
import { noRoom, type Slot, TableSession, type TimeLine, withoutNights, withTimeLine } from '../shared/grid/table-items';
import { TimeAxis } from '../shared/grid/time-axis';

/** The time of a column, and the shortest time that a session is drawn for, so that its name can be read. */
const STEP_MINUTES = 30;

/** So long has nothing to run between a night and its next day's own sessions for both to stand apart. */
const GAP_MINUTES = 120;

/** The name of a room is one row high, a session three. */
const geometry = { cellWidth: 76, cellHeight: 26, headerWidth: 0, headerHeight: 44 };
/** For a day over a time that names its zone below itself. */
const HIGH_HEADER = 60;
const SESSION_ROWS = 3;

export interface TimeColumn extends VirtualTableLine {
  readonly day: Day;
  /** Absent for the gap after a day. */
  readonly start?: Date;
  /** Of a day with a gap after its night, this is also the first one after that. */
  readonly isFirstOfDay: boolean;
  /** The day opens after it: only what has run on since the evening before is there, and not now. */
  readonly isPassed: boolean;
}

interface RoomLabel extends VirtualTableOverlay {
  readonly itemType: 'ROOM_LABEL';
  readonly roomName: string;
}

export interface DayTable extends VirtualTableView<VirtualTableLine, TimeColumn, RoomLabel | SessionBar | TimeLine> {
  /** That of the programme. */
  readonly clock: Clock;
}

export class SessionBar extends TableSession implements VirtualTableOverlay {
  readonly height = SESSION_ROWS;

  constructor(
    { item, part }: Slot,
    data: ProgramData,
    readonly row: number,
    readonly column: number,
    readonly width: number,
  ) {
    super(item, data, part);
  }
}

/** The whole programme from left to right, one day after the other. Days without sessions take no columns. */
export function makeDayTable(data: ProgramData): DayTable {
  const { clock, referenceDate } = data;
  const blocks = blocksOf(data);
  const columns: TimeColumn[] = [];
  const labels: RoomLabel[] = [];
  const sessions: SessionBar[] = [];
  let rowCount = 0;
  let now: number | undefined;

  for (const [i, { day, slots, isNight }] of blocks.entries()) {
    const axis = TimeAxis.over(
      slots.map(({ period }) => period),
      STEP_MINUTES,
      clock,
    );
    const first = columns.length;
    const width = Math.round(axis.positionOf(axis.roundedLast));
    const isNow = referenceDate.now >= axis.roundedFirst && referenceDate.now < axis.roundedLast;
    const isPassed = isNight && !isNow;
    for (let k = 0; k < width; k++)
      columns.push({ index: first + k, day, start: addMinutes(axis.roundedFirst, k * STEP_MINUTES), isFirstOfDay: !k, isPassed });
    if (i < blocks.length - 1) columns.push({ index: columns.length, day, isFirstOfDay: false, isPassed });
    if (isNow) now = first + axis.positionOf(referenceDate.now);

    let row = 0;
    for (const { roomName, lanes } of inRooms(slots)) {
      if (roomName)
        labels.push({
          itemType: 'ROOM_LABEL',
          trackBy: `${day} ${isNight} ${row} ${roomName}`,
          row,
          column: first,
          width,
          height: 1,
          roomName,
        });
      row += roomName ? 1 : 0;
      for (const lane of lanes) {
        for (const slot of lane) {
          const { position, length } = axis.placeOf(slot.period);
          sessions.push(new SessionBar(slot, data, row, first + position, length));
        }
        row += SESSION_ROWS;
      }
    }
    rowCount = Math.max(rowCount, row);
  }

  const isLectureLiveNow = data.program.array.some(({ lecture }) => isRunning(lecture, referenceDate));
  const line = now === undefined ? undefined : { row: 0, column: now, width: 0, height: rowCount, isLectureLiveNow };
  const scale = textScale();
  const isHigh = columns.some(({ start, isFirstOfDay }) => isFirstOfDay && start && clock.time(start).includes(clock.zone(start)));
  return {
    clock,
    geometry: {
      ...geometry,
      cellWidth: geometry.cellWidth * scale,
      cellHeight: geometry.cellHeight * scale,
      headerHeight: isHigh ? HIGH_HEADER : geometry.headerHeight,
    },
    extraColumns: 2,
    rows: Array.from({ length: rowCount }, (_, index) => ({ index })),
    columns,
    overlays: withTimeLine([...labels, ...sessions.sort((a, b) => a.column - b.column)], line),
  };
}

/** A place on the table that stays the same when sessions are added or filtered away. */
export interface TimePlace {
  readonly time: Date;
  /** How far the column of that time is from the left edge, in pixels. */
  readonly offset: number;
  readonly top: number;
}

/** Where to begin: shortly before now, or else with today, with the next day of the programme, or with its first. */
export function firstTime({ columns, clock }: DayTable, now: Date): Date | undefined {
  const today = clock.dayOf(now);
  const ahead = columns.filter(({ day, start }) => start && !day.isEarlierThan(today));
  const current = ahead.find(({ day, start }) => day.equals(today) && start! >= addMinutes(now, -2 * STEP_MINUTES));
  return (current ?? ahead.find(({ isPassed }) => !isPassed) ?? columns[0])?.start;
}

/** Where a day opens that the user has picked. */
export function firstTimeOn(day: Day, { columns, clock }: DayTable): Date {
  const first = columns.find((column) => column.start && !column.isPassed && !column.day.isEarlierThan(day));
  return first?.start ?? day.startDate(clock.timezone);
}

/** The column of a time, or else the next one with a session, or the last day's first. */
export function columnAt(columns: readonly TimeColumn[], time: Date): TimeColumn | undefined {
  return columns.find(({ start }) => start && start >= time) ?? columns.filter(({ isFirstOfDay }) => isFirstOfDay).at(-1);
}

export function scrollPositionOf({ columns }: DayTable, { time, offset, top }: TimePlace): VirtualTableScrollPosition {
  const column = columnAt(columns, time);
  return {
    rowOffset: ({ index }) => (index ? undefined : -top),
    columnOffset: ({ index }) => (index === column?.index ? offset : undefined),
  };
}

/** Sessions whose columns follow each other without a gap. */
interface Block {
  readonly day: Day;
  readonly slots: readonly Slot[];
  /** Only what goes on from the evening before, hours before the others of its day. */
  readonly isNight: boolean;
}

/** A session stands on the same days as in the list. What ends in the night is cut at midnight, and goes on on the next day. */
function blocksOf({ program, today, clock }: ProgramData): readonly Block[] {
  const days = new Map<number, { readonly day: Day; readonly midnight: Date; readonly slots: Slot[]; readonly rests: Slot[] }>();
  const heldOf = (day: Day) => {
    const held = days.get(day.key) ?? { day, midnight: day.endDate(clock.timezone), slots: [], rests: [] };
    days.set(day.key, held);
    return held;
  };
  for (const item of program.array)
    for (const part of sessionParts(item, today)) {
      const { day, from, until } = part;
      const { midnight, slots } = heldOf(day);
      const start = min([from, addMinutes(midnight, -STEP_MINUTES)]);
      slots.push({ item, part, period: drawnPeriod(start, min([until, midnight])) });
      if (until <= midnight) continue;
      const rest = { day: day.nextDay(), from: midnight, until, end: until };
      heldOf(rest.day).rests.push({ item, part: rest, period: drawnPeriod(midnight, until) });
    }
  return [...days.values()]
    .sort((a, b) => Day.chronologicalCmp(a.day, b.day))
    .flatMap(({ day, slots, rests }): Block[] => {
      const others = withoutNights(slots, STEP_MINUTES, clock);
      const isApart =
        rests.length &&
        others.length &&
        addMinutes(max(rests.map(({ period }) => period.end)), GAP_MINUTES) <= min(others.map(({ period }) => period.start));
      if (!isApart) return [{ day, slots: [...rests, ...others], isNight: !others.length }];
      return [
        { day, slots: rests, isNight: true },
        { day, slots: others, isNight: false },
      ];
    });
}

function drawnPeriod(start: Date, end: Date): TimedPeriod {
  return TimedPeriod.fromDates(start, max([end, addMinutes(start, STEP_MINUTES)]));
}

interface RoomLanes {
  readonly roomName?: string;
  /** Sessions that overlap are in different lanes. */
  readonly lanes: Slot[][];
}

/** Breaks come first and without a name, as they concern all rooms. Sessions without a room come last. */
function inRooms(slots: readonly Slot[]): readonly RoomLanes[] {
  const rooms = new Map<unknown, RoomLanes & { readonly order: number }>();
  const hasRooms = slots.some(({ item }) => item.room);
  for (const slot of slots) {
    const { room, lecture } = slot.item;
    const key = lecture.orgIsBlocker ? 'BREAK' : room?.getId();
    const group = rooms.get(key) ?? {
      order: lecture.orgIsBlocker ? -Infinity : (room?.order ?? Infinity),
      roomName: lecture.orgIsBlocker || !hasRooms ? undefined : (room?.name ?? noRoom),
      lanes: [],
    };
    rooms.set(key, group);
    const free = group.lanes.find((lane) => lane.at(-1)!.period.end <= slot.period.start);
    if (free) free.push(slot);
    else group.lanes.push([slot]);
  }
  return [...rooms.values()].sort((a, b) => (a.order === b.order ? 0 : a.order - b.order));
}
