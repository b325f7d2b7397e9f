import { Day } from '@core/time/day.api';
import type { FilterDay } from '../data/program-filter.facade';
import { calendarDaysView, type CalendarDaysView } from './calendar-days-view';

/** The choice of days above a table. Unlike the list, it does not offer all sessions or the upcoming ones. */
export function tableDaysView(days: readonly Day[], selected?: Day): CalendarDaysView | undefined {
  const view = calendarDaysView({ days, hasSomeFuture: false }, selected);
  return view && { ...view, ranges: [] };
}

/** The day that the user has chosen, or else today, the next day of the programme, or its first. */
export function dayToShow(choice: FilterDay | undefined, days: readonly Day[], today: Day): Day {
  if (choice instanceof Day) return choice;
  return days.find((day) => !day.isEarlierThan(today)) ?? days[0] ?? today;
}
