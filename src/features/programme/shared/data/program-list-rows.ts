import type { Clock } from '@core/time/clock';
import { Day } from '@core/time/day.api';
import { byTimeOfDay, type DayPart, partsAhead } from '@core/time/day-parts';
import { type ProgramData, type ProgramItem, sessionParts, sessionPartsOn } from '@repositories/program/lecture-program-data.service';
import { ProgramCard } from '../card/lecture-card-view';
import type { FilterDay } from './program-filter.facade';

export type ProgramListRow = DayRow | CardRow;

export interface DayRow {
  readonly itemType: 'DATE_HEADER';
  readonly id: string;
  readonly day: Day;
  /** That of the programme. */
  readonly clock: Clock;
  /** The first heading has the time zone beside it. */
  readonly isFirst: boolean;
}

/** A session on one of its days. */
export class CardRow extends ProgramCard {
  readonly itemType = 'CARD';
  readonly sessionId = this.item.lecture.orgEventId.toString();
  /** That of the session, where it comes first. */
  readonly id: string;
  readonly day: Day;
  readonly clock = this.item.clock;
  /** Absent if it has begun on another day. */
  readonly start?: Date;

  constructor(
    item: ProgramItem,
    data: ProgramData,
    part: DayPart,
    isRepeated: boolean,
    /** Whether it is the first, or the last, session of its day. */
    readonly isFirst: boolean,
    readonly isLast: boolean,
  ) {
    super(item, data, part);
    this.id = isRepeated ? `${this.sessionId} ${part.day}` : this.sessionId;
    this.day = part.day;
    this.start = part.start;
  }
}

/** The sessions, grouped under headings for the days on which they take place. */
export function programListRows(items: readonly ProgramItem[], data: ProgramData, scope: FilterDay = 'ALL'): readonly ProgramListRow[] {
  const partsOf = partsIn(scope, data);
  const parts = items.flatMap((item) => partsOf(item).map((part, i) => ({ item, part, isRepeated: i > 0 })));
  parts.sort((a, b) => a.part.day.key - b.part.day.key || byTimeOfDay(a.part, b.part));
  return parts.flatMap(({ item, part, isRepeated }, i): ProgramListRow | ProgramListRow[] => {
    const { day } = part;
    const card = new CardRow(item, data, part, isRepeated, !parts[i - 1]?.part.day.equals(day), !parts[i + 1]?.part.day.equals(day));
    // The first heading keeps its id when a change of time zone changes its day, so that it keeps the focus.
    return card.isFirst
      ? [{ itemType: 'DATE_HEADER', id: i ? day.toString() : 'first-day', day, clock: item.clock, isFirst: !i }, card]
      : card;
  });
}

function partsIn(scope: FilterDay, data: ProgramData): (item: ProgramItem) => readonly DayPart[] {
  const { today, referenceDate } = data;
  if (scope instanceof Day) return (item) => sessionPartsOn(scope, item, data);
  if (scope === 'ALL') return (item) => sessionParts(item, today);
  return (item) => partsAhead(sessionParts(item, today), referenceDate);
}

/**
 * Sessions that begin at the same moment, side by side. If there are many, they are several rows, because a row is rendered as a whole. Two or
 * three fit into the width of the page, so that six fill their lines.
 */
export interface LineUpRow {
  readonly itemType: 'LINE_UP';
  /** That of its first session. */
  readonly id: string;
  readonly day: Day;
  readonly clock: Clock;
  readonly cards: readonly CardRow[];
  /** Whether it is the first, or the last, row of its time. */
  readonly isFirst: boolean;
  readonly isLast: boolean;
}
const ROW_LENGTH = 6;

export function lineUpRows(items: readonly ProgramItem[], data: ProgramData, scope?: FilterDay): readonly (DayRow | LineUpRow)[] {
  const groups: (DayRow | CardRow[])[] = [];
  for (const row of programListRows(items, data, scope)) {
    const last = groups.at(-1);
    if (row.itemType === 'DATE_HEADER') groups.push(row);
    else if (Array.isArray(last) && last[0]!.start?.getTime() === row.start?.getTime()) last.push(row);
    else groups.push([row]);
  }
  return groups.flatMap((group): readonly (DayRow | LineUpRow)[] => (Array.isArray(group) ? rowsOfTime(group) : [group]));
}

function rowsOfTime(sessions: readonly CardRow[]): readonly LineUpRow[] {
  return sessions.flatMap(({ id, day, clock }, i) => {
    if (i % ROW_LENGTH) return [];
    const end = i + ROW_LENGTH;
    return { itemType: 'LINE_UP', id, day, clock, cards: sessions.slice(i, end), isFirst: !i, isLast: end >= sessions.length };
  });
}
