import { Day } from '@core/time/day.api';
import type { ProgramDays } from '../shared/data/filtered-lecture-program-data.service';
import type { FilterDay, MultiDaySelection } from '../shared/data/program-filter.facade';

/** What the days have in common, and their buttons need not say. */
export type ProgramCalendarDayFormat = 'SAME_MONTH' | 'SAME_YEAR' | 'NOT_SAME_YEAR';

export interface CalendarDaysView {
  /** The choices of more than one day. */
  readonly ranges: readonly MultiDaySelection[];
  readonly days: readonly Day[];
  readonly format: ProgramCalendarDayFormat;
  readonly selected: FilterDay;
  /** The chosen day is none of `days`: the calendar button stands for it. */
  readonly isDateSelected: boolean;
}

/** Without a choice the programme shows what is to come; once nothing is, it shows everything. */
export function shownDay(choice: FilterDay | undefined, { hasSomeFuture }: ProgramDays): FilterDay {
  if (choice instanceof Day) return choice;
  return hasSomeFuture ? (choice ?? 'UPCOMING') : 'ALL';
}

/** Nothing for a programme without days. */
export function calendarDaysView(programDays: ProgramDays, choice: FilterDay | undefined): CalendarDaysView | undefined {
  const { days, hasSomeFuture } = programDays;
  const [first, last] = [days[0], days.at(-1)];
  if (!first || !last) return undefined;
  const selected = shownDay(choice, programDays);
  return {
    ranges: hasSomeFuture ? ['ALL', 'UPCOMING'] : ['ALL'],
    days,
    format: first.year !== last.year ? 'NOT_SAME_YEAR' : first.month !== last.month ? 'SAME_YEAR' : 'SAME_MONTH',
    selected,
    isDateSelected: selected instanceof Day && !days.some((day) => day.equals(selected)),
  };
}
