import type { OrgRoomId } from '@core/ids/org-ids';
import type { StatusArray } from '@core/store/status-array';
import type { Clock } from '@core/time/clock';
import type { Day, TimeOfDay } from '@core/time/day.api';
import { fillsDay } from '@core/time/day-parts';
import { TimedPeriod } from '@core/time/period.api';
import { MINUTE } from '@core/time/time-units';
import { type ProgramData, type ProgramItem, sessionParts } from '@repositories/program/lecture-program-data.service';
import type { RoomModel } from '@repositories/room/room.service';
import type {
  VirtualTableLine,
  VirtualTableOverlay,
  VirtualTableScrollPosition,
  VirtualTableView,
} from '@ui-kit/virtual-table/virtual-table';
import { textScale } from '@ui-kit/layout/text-scale';
import { addHours } from 'date-fns';
import { isRunning } from '../card/lecture-card-view';
import { noRoom, type Slot, TableSession, type TimeLine, withoutNights, withTimeLine } from './table-items';
import { TimeAxis } from './time-axis';

const geometry = { cellWidth: 200, cellHeight: 128, headerWidth: 84, headerHeight: 48 };

/** There is a row for each hour. */
const STEP_MINUTES = 60;
/** Shorter sessions are drawn as if they lasted so long. */
const SHORTEST = 15 * MINUTE;
/** So many sessions are side by side in one column. A room that needs more gets further columns. */
const LANES_PER_COLUMN = 2;

/** A part of a day, by the clocks of the programme's time zone. */
export interface DayHours {
  readonly start: TimeOfDay;
  readonly end: TimeOfDay;
}

/** Organisers see at least these hours, so that they can add sessions before and after the others, and a column for those without a room. */
export const organiserHours: DayHours = { start: { hour: 8, minute: 0 }, end: { hour: 20, minute: 0 } };

export interface HourRow extends VirtualTableLine {
  readonly start: Date;
}

export interface RoomColumn extends VirtualTableLine {
  /** Undefined while the room is not known. */
  readonly name?: string;
  /** Absent for the sessions without a room. */
  readonly orgRoomId?: OrgRoomId;
}

/** The place of a session that an organiser is adding. */
export interface Placeholder extends VirtualTableOverlay {
  readonly itemType: 'PLACEHOLDER';
  readonly period: TimedPeriod;
}

export interface GridView extends VirtualTableView<HourRow, RoomColumn, SessionBox | TimeLine | Placeholder> {
  readonly timeAxis: TimeAxis;
  readonly sessionCount: number;
}

interface PlacedSlot extends Slot {
  readonly column: number;
  readonly width: number;
}

export class SessionBox extends TableSession implements VirtualTableOverlay {
  readonly isBlocker = this.item.lecture.orgIsBlocker;
  readonly column: number;
  readonly width: number;

  constructor(
    private readonly slot: PlacedSlot,
    data: ProgramData,
    readonly row: number,
    readonly height: number,
    /** How much of the width, from 0 to 1, is below other sessions at the left. */
    readonly covered: number,
  ) {
    super(slot.item, data, slot.part);
    this.column = slot.column;
    this.width = slot.width;
  }

  /** It has begun on the day before. */
  get isContinued(): boolean {
    return this.item.lecture.period.start < this.slot.period.start;
  }

  /** It shares its column with others. */
  get isNarrow(): boolean {
    return this.width < 0.75;
  }
}

/** One day of the programme, with a row for each hour and a column for each room. For organisers, it shows at least the given hours. */
export function makeGrid(data: ProgramData, day: Day, rooms: StatusArray<RoomModel>, hours?: DayHours): GridView {
  const { clock } = data;
  const bounds = hours && periodOf(day, hours, clock);
  const wholeDay = TimedPeriod.fromDates(day.startDate(clock.timezone), day.endDate(clock.timezone));
  const onDay = data.program.array.flatMap((item) => slotOn(day, wholeDay, item) ?? []);
  const slots = [...withoutNights(onDay, STEP_MINUTES, clock, bounds)].sort((a, b) => a.period.start.getTime() - b.period.start.getTime());
  const timeAxis = TimeAxis.over([...(bounds ? [bounds] : []), ...slots.map(({ period }) => period)], STEP_MINUTES, clock);

  const { columns, sessions } = inRooms(
    slots.filter(({ item }) => !item.lecture.orgIsBlocker),
    rooms,
    !!hours,
  );
  const blockers = sideBySide(
    slots.filter(({ item }) => item.lecture.orgIsBlocker),
    () => columns.length,
  );
  const overlays = inOrder(sessions, blockers).map((slot) => {
    const { position, length } = timeAxis.placeOf(slot.period);
    return new SessionBox(slot, data, position, length, coveredPart(slot, sessions));
  });
  return {
    geometry: { ...geometry, headerWidth: geometry.headerWidth * textScale() },
    timeAxis,
    rows: Array.from({ length: timeAxis.positionOf(timeAxis.roundedLast) }, (_, index) => ({
      index,
      start: addHours(timeAxis.roundedFirst, index),
    })),
    columns,
    overlays: withTimeLine(overlays, timeLine(data, timeAxis, slots, columns.length)),
    sessionCount: overlays.length,
  };
}

function periodOf(day: Day, { start, end }: DayHours, clock: Clock): TimedPeriod {
  const at = ({ hour, minute }: TimeOfDay) => clock.instantAt(day, hour * 60 + minute);
  return TimedPeriod.fromDates(at(start), at(end));
}

/**
 * What to scroll to at first: now, and the leftmost room in which something takes place, or else the first session that begins on the day.
 * What fills the day counts only if there is nothing else. Some of what is around it stays in view.
 */
export function initialPosition({ overlays, columns }: GridView): VirtualTableScrollPosition | undefined {
  const now = overlays.find(({ itemType }) => itemType === 'TIME_LINE')?.row;
  const all = overlays.flatMap((it) => (it.itemType === 'LECTURE' && !it.isBlocker ? it : []));
  const sessions = all.filter(({ part }) => !part || !fillsDay(part));
  const live = sessions.filter(({ row, height }) => now !== undefined && row <= now && row + height > now);
  const ahead = sessions.find(({ row, isContinued }) => (now === undefined ? !isContinued : row > now));
  const next = live.sort((a, b) => a.column - b.column)[0] ?? ahead ?? sessions[0] ?? all[0];
  const row = now ?? next?.row;
  if (row === undefined) return undefined;
  const column = columns[Math.floor(next?.column ?? 0)];
  return {
    rowOffset: ({ index }) => (index === Math.floor(row) ? geometry.cellHeight / 4 : undefined),
    columnOffset: ({ index }) => (index === column?.index ? 2 * geometry.cellWidth : undefined),
  };
}

/** Cuts what runs past midnight, and makes room for the name of a short session. */
function slotOn(day: Day, wholeDay: TimedPeriod, item: ProgramItem): Slot | undefined {
  const { period } = item.lecture;
  const [first, last] = [wholeDay.start.getTime(), wholeDay.end.getTime()];
  const start = period.start.getTime();
  const end = Math.max(start, period.end.getTime());
  if (start >= last || (start < first && end <= first)) return undefined;
  const from = Math.min(Math.max(start, first), last - SHORTEST);
  const to = Math.min(Math.max(end, from + SHORTEST), last);
  const part = sessionParts(item, day).find((it) => it.day.equals(day));
  return { item, part, period: TimedPeriod.fromDates(new Date(from), new Date(to)) };
}

/** Sessions without a room, or in one that does not exist, come last. */
function inRooms(slots: readonly Slot[], { array: rooms, status }: StatusArray<RoomModel>, isPlanned: boolean) {
  const byRoom = new Map<OrgRoomId | undefined, Slot[]>(rooms.map((room) => [room.getId(), []]));
  if (status !== 'COMPLETE') {
    const others = new Set(slots.flatMap(({ item }) => item.lecture.orgRoomId ?? []));
    for (const room of [...others].sort((a, b) => a.roomId.localeCompare(b.roomId))) if (!byRoom.has(room)) byRoom.set(room, []);
  }
  const elsewhere: Slot[] = [];
  for (const slot of slots) (byRoom.get(slot.item.lecture.orgRoomId) ?? elsewhere).push(slot);
  if (elsewhere.length || !byRoom.size || isPlanned) byRoom.set(undefined, elsewhere);

  const names = new Map(rooms.map((room) => [room.getId(), room.name]));
  const columns: RoomColumn[] = [];
  const sessions = [...byRoom].flatMap(([orgRoomId, slots]) => {
    const first = columns.length;
    const placed = sideBySide(slots, (lanes) => Math.ceil(lanes / LANES_PER_COLUMN));
    const name = orgRoomId ? names.get(orgRoomId) : noRoom;
    // The last session ends at a whole column.
    const span = Math.max(1, ...placed.map(({ column, width }) => Math.round(column + width)));
    for (let i = 0; i < span; i++) columns.push({ index: first + i, name, orgRoomId });
    return placed.map((slot) => ({ ...slot, column: first + slot.column }));
  });
  return { columns, sessions };
}

/** Gives sessions that overlap in time, and come in order of their start, a place beside each other. */
function sideBySide(slots: readonly Slot[], widthOf: (lanes: number) => number): readonly PlacedSlot[] {
  /** When each lane is free again. Sessions that are connected by overlaps share one list. */
  let ends: Date[] = [];
  const lanes = slots.map((slot) => {
    const { start, end } = slot.period;
    if (ends.every((it) => it <= start)) ends = [];
    const free = ends.findIndex((it) => it <= start);
    const lane = free < 0 ? ends.length : free;
    ends[lane] = end;
    return { slot, lane, ends };
  });
  return lanes.map(({ slot, lane, ends: { length } }) => {
    const width = widthOf(length) / length;
    return { ...slot, column: lane * width, width };
  });
}

/** By time, for the keyboard. A break lies below the sessions that take place during it, and so comes before them. */
function inOrder(sessions: readonly PlacedSlot[], blockers: readonly PlacedSlot[]): readonly PlacedSlot[] {
  const startOf = ({ period }: Slot) => period.start.getTime();
  const order = [
    ...blockers.map((slot) => ({ slot, time: Math.min(startOf(slot), ...sessions.filter((it) => overlap(it, slot)).map(startOf)) })),
    ...sessions.map((slot) => ({ slot, time: startOf(slot) })),
  ];
  return order.sort((a, b) => a.time - b.time).map(({ slot }) => slot);
}

function overlap({ period: a }: Slot, { period: b }: Slot): boolean {
  return a.overlaps(b);
}

/** The name of a break stands in the first column that no session takes. */
function coveredPart(slot: PlacedSlot, sessions: readonly PlacedSlot[]): number {
  if (!slot.item.lecture.orgIsBlocker) return 0;
  const above = sessions.filter((it) => overlap(it, slot));
  const { column: first, width } = slot;
  for (let column = Math.ceil(first); column < first + width; column++)
    if (!above.some((it) => it.column < column + 1 && column < it.column + it.width)) return (column - first) / width;
  return 0;
}

function timeLine(data: ProgramData, axis: TimeAxis, slots: readonly Slot[], width: number) {
  const { now } = data.referenceDate;
  if (now <= axis.minDate || now >= axis.maxDate) return undefined;
  const isLectureLiveNow = slots.some(({ item }) => isRunning(item.lecture, data.referenceDate));
  return { row: axis.positionOf(now), column: 0, width, height: 0, isLectureLiveNow };
}
