import type { Day } from '@core/time/day.api';
import type { ProgramData, ProgramItem } from '@repositories/program/lecture-program-data.service';
import { ProgramCard } from '../card/lecture-card-view';

export type ProgramListRow = DayRow | CardRow;

export interface DayRow {
  readonly itemType: 'DATE_HEADER';
  readonly id: string;
  readonly day: Day;
  /** The first heading has the time zone beside it. */
  readonly isFirst: boolean;
}

export class CardRow extends ProgramCard {
  readonly itemType = 'CARD';
  readonly id = this.item.lecture.orgEventId.toString();

  constructor(
    item: ProgramItem,
    data: ProgramData,
    /** Whether it is the first, or the last, session of its day. */
    readonly isFirst: boolean,
    readonly isLast: boolean,
  ) {
    super(item, data);
  }

  get start(): Date {
    return this.item.localized.start;
  }
}

/** The sessions, grouped under headings for the days on which they begin. */
export function programListRows(items: readonly ProgramItem[], data: ProgramData): readonly ProgramListRow[] {
  const days = items.map(({ localized }) => localized.startDay);
  return items.flatMap((item, i): ProgramListRow | ProgramListRow[] => {
    const day = days[i]!;
    const card = new CardRow(item, data, !days[i - 1]?.equals(day), !days[i + 1]?.equals(day));
    // The first heading keeps its id when a change of time zone changes its day, so that it keeps the focus.
    return card.isFirst ? [{ itemType: 'DATE_HEADER', id: i ? day.toString() : 'first-day', day, isFirst: !i }, card] : card;
  });
}

/**
 * Sessions that begin at the same moment, side by side. If there are many, they are several rows, because a row is rendered as a whole. Two or
 * three fit into the width of the page, so that six fill their lines.
 */
export interface LineUpRow {
  readonly itemType: 'LINE_UP';
  /** That of its first session. */
  readonly id: string;
  readonly start: Date;
  readonly cards: readonly CardRow[];
  /** Whether it is the first, or the last, row of its time. */
  readonly isFirst: boolean;
  readonly isLast: boolean;
}
const ROW_LENGTH = 6;

export function lineUpRows(items: readonly ProgramItem[], data: ProgramData): readonly (DayRow | LineUpRow)[] {
  const groups: (DayRow | CardRow[])[] = [];
  for (const row of programListRows(items, data)) {
    const last = groups.at(-1);
    if (row.itemType === 'DATE_HEADER') groups.push(row);
    else if (Array.isArray(last) && last[0]!.start.getTime() === row.start.getTime()) last.push(row);
    else groups.push([row]);
  }
  return groups.flatMap((group): readonly (DayRow | LineUpRow)[] => (Array.isArray(group) ? rowsOfTime(group) : [group]));
}

function rowsOfTime(sessions: readonly CardRow[]): readonly LineUpRow[] {
  return sessions.flatMap(({ id, start }, i) => {
    if (i % ROW_LENGTH) return [];
    const end = i + ROW_LENGTH;
    return { itemType: 'LINE_UP', id, start, cards: sessions.slice(i, end), isFirst: !i, isLast: end >= sessions.length };
  });
}
