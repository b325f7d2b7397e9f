import { Day } from '@core/time/day.api';
import { distinctDays, eventDays } from '@repositories/organization/event-days';
import type { ProgramData } from '@repositories/program/lecture-program-data.service';
import { programDays } from '../data/filtered-lecture-program-data.service';
import type { FilterDay } from '../data/program-filter.facade';
import { calendarDaysView, type CalendarDaysView } from './calendar-days-view';

/** The choice of days above a table. Unlike the list, it does not offer all sessions or the upcoming ones. */
export function tableDaysView(days: readonly Day[], selected?: Day): CalendarDaysView | undefined {
  const view = calendarDaysView({ days, daysAhead: [] }, selected);
  return view && { ...view, ranges: [] };
}

/** Organisers can add sessions on all days of the event, and on those that have some. */
export function daysToPlan(data: ProgramData): readonly Day[] {
  return distinctDays([...eventDays(data.org), ...programDays(data).days]);
}

/** The day that the user has chosen, or else today, the next day of the programme, or its first. */
export function dayToShow(choice: FilterDay | undefined, days: readonly Day[], today: Day): Day {
  if (choice instanceof Day) return choice;
  return days.find((day) => !day.isEarlierThan(today)) ?? days[0] ?? today;
}
