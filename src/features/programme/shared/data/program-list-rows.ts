import type { Day } from '@core/time/day.api';
import type { ProgramData, ProgramItem } from '@repositories/program/lecture-program-data.service';
import { makeUpcomingProgramItemViewModel, type UpcomingProgramItemViewModel } from '../card/lecture-card-view';

export type ProgramListRow = DayRow | CardRow;

export interface DayRow {
  readonly itemType: 'DATE_HEADER';
  readonly id: string;
  readonly day: Day;
  /** The first heading has the time zone beside it. */
  readonly isFirst: boolean;
}

export class CardRow {
  readonly itemType = 'CARD';
  readonly id: string;
  private view?: UpcomingProgramItemViewModel;

  constructor(
    private readonly item: ProgramItem,
    private readonly data: ProgramData,
    /** Whether it is the first, or the last, session of its day. */
    readonly isFirst: boolean,
    readonly isLast: boolean,
  ) {
    this.id = item.lecture.orgEventId.toString();
  }

  get start(): Date {
    return this.item.localized.start;
  }

  /** Created when the row is first rendered: only about a dozen of thousands of rows are. */
  get card(): UpcomingProgramItemViewModel {
    return (this.view ??= makeUpcomingProgramItemViewModel(this.item, this.data));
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

/** The sessions that begin at the same moment, side by side. */
export interface LineUpRow {
  readonly itemType: 'LINE_UP';
  /** That of its first session. */
  readonly id: string;
  readonly start: Date;
  readonly cards: readonly CardRow[];
}

export function lineUpRows(items: readonly ProgramItem[], data: ProgramData): readonly (DayRow | LineUpRow)[] {
  const rows: (DayRow | (LineUpRow & { readonly cards: CardRow[] }))[] = [];
  for (const row of programListRows(items, data)) {
    const last = rows.at(-1);
    if (row.itemType === 'DATE_HEADER') rows.push(row);
    else if (last?.itemType === 'LINE_UP' && last.start.getTime() === row.start.getTime()) last.cards.push(row);
    else rows.push({ itemType: 'LINE_UP', id: row.id, start: row.start, cards: [row] });
  }
  return rows;
}
