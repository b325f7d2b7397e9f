import { Day } from '@core/time/day.api';
import type { ProgramDays } from '../data/filtered-lecture-program-data.service';
import type { FilterDay, MultiDaySelection } from '../data/program-filter.facade';

/** What all days have in common, and their buttons can therefore omit. */
export type ProgramCalendarDayFormat = 'SAME_MONTH' | 'SAME_YEAR' | 'NOT_SAME_YEAR';

/** So many days can be seen at a glance. */
const FEW = 7;

export interface CalendarDaysView {
  /** The options that cover more than one day. */
  readonly ranges: readonly MultiDaySelection[];
  readonly days: readonly Day[];
  /** Those with a button. The past days of a long programme have none beside the upcoming sessions, or the next ones would be far away. */
  readonly buttons: readonly Day[];
  readonly format: ProgramCalendarDayFormat;
  readonly selected: FilterDay;
  /** The chosen day is not in `days`, so the calendar button is shown as selected. */
  readonly isDateSelected: boolean;
}

/** Defaults to the upcoming sessions, or to all sessions if none is upcoming. */
export function shownDay(choice: FilterDay | undefined, { daysAhead }: ProgramDays): FilterDay {
  if (choice instanceof Day) return choice;
  return daysAhead.length ? (choice ?? 'UPCOMING') : 'ALL';
}

/** Undefined for a programme without days. */
export function calendarDaysView(programDays: ProgramDays, choice: FilterDay | undefined): CalendarDaysView | undefined {
  const { days, daysAhead } = programDays;
  const [first, last] = [days[0], days.at(-1)];
  if (!first || !last) return undefined;
  const selected = shownDay(choice, programDays);
  return {
    ranges: daysAhead.length ? ['ALL', 'UPCOMING'] : ['ALL'],
    days,
    buttons: selected === 'UPCOMING' && days.length > FEW ? daysAhead : days,
    format: first.year !== last.year ? 'NOT_SAME_YEAR' : first.month !== last.month ? 'SAME_YEAR' : 'SAME_MONTH',
    selected,
    isDateSelected: selected instanceof Day && !days.some((day) => day.equals(selected)),
  };
}
