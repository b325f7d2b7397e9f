import { isSameMonth, isSameYear } from 'date-fns';

export interface DayArchView {
  /** The shortest label that is unambiguous from today: the weekday, the month, or month and year. */
  readonly label: string;
  readonly dayOfMonth: number;
  readonly fullDate: string;
}

/** Both dates must be in the time zone that is shown. */
export function dayArch(start: Date, today: Date, language: string): DayArchView {
  const month = start.toLocaleDateString(language, { month: 'short' });
  const otherMonth = isSameYear(start, today) ? month : `${month}, ${start.toLocaleDateString(language, { year: '2-digit' })}`;
  return {
    label: isSameMonth(start, today) ? start.toLocaleDateString(language, { weekday: 'short' }) : otherMonth,
    dayOfMonth: start.getDate(),
    fullDate: start.toLocaleDateString(language, { dateStyle: 'full' }),
  };
}
