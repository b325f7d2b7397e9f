import type { Clock } from '@core/time/clock';
import type { Day } from '@core/time/day.api';

export interface DayArchView {
  /** The shortest label that is unambiguous from today: the weekday, the month, or month and year. */
  readonly label: string;
  readonly dayOfMonth: number;
  readonly fullDate: string;
}

export function dayArch(day: Day, today: Day, clock: Clock): DayArchView {
  const isThisYear = day.year === today.year;
  const part = !isThisYear ? 'monthAndYear' : day.month === today.month ? 'weekday' : 'month';
  return { label: clock.part(part, day), dayOfMonth: day.day, fullDate: clock.day(day) };
}
