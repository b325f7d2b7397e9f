import type { Day } from '@core/time/day.api';
import { calendarDaysView, type CalendarDaysView } from './calendar-days-view';

/** The choice of days above a table. Unlike the list, it does not offer all sessions or the upcoming ones. */
export function tableDaysView(days: readonly Day[], selected?: Day): CalendarDaysView | undefined {
  const view = calendarDaysView({ days, hasSomeFuture: false }, selected);
  return view && { ...view, ranges: [] };
}
