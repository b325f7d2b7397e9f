import { Day } from '@core/time/day.api';
import { minuteAt } from '@core/time/home-zone';
import { ActiveUserInterval } from '@repositories/active-users/active-users.api';
import { addSeconds } from 'date-fns';

interface State {
  readonly interval: ActiveUserInterval;
  /** Of the event. */
  readonly startDate?: Date;
  readonly endDate?: Date;
  readonly openingDate: Date;
}

interface Shift {
  readonly months?: number;
  readonly days?: number;
  readonly hours?: number;
  readonly minutes?: number;
}

const { DAY, HOUR, MINUTE } = ActiveUserInterval;

const recent = { [DAY]: { days: -60 }, [HOUR]: { hours: -500 }, [MINUTE]: { minutes: -1000 } };
const beforeStart = { [DAY]: { months: -1 }, [HOUR]: { days: -1 }, [MINUTE]: { hours: -1 } };
const afterEnd = { [DAY]: { months: 2 }, [HOUR]: { days: 2 }, [MINUTE]: { hours: 1 } };

/** From when on users are shown: the last weeks until the event ends, and the event itself afterwards. */
export function windowStart({ interval, startDate, endDate }: State, now: Date): Date | undefined {
  if (!startDate) return undefined;
  if (now < startDate || (endDate && now > startDate && now < endDate)) return shifted(now, recent[interval]);
  return endDate && now > endDate ? shifted(startDate, beforeStart[interval]) : undefined;
}

/** There is no end before it is known when the event opens. */
export function windowEnd({ interval, endDate, openingDate }: State): Date | undefined {
  return endDate && openingDate.getTime() > 0 ? shifted(endDate, afterEnd[interval]) : undefined;
}

/** By the device's calendar. The 31st, less a month that has no such day, is early in the month after that. */
function shifted(date: Date, { months = 0, days = 0, hours = 0, minutes = 0 }: Shift): Date {
  const { year, month, day } = Day.fromDate(date);
  const time = new Day(year, month + months, day + days).instantAt(minuteAt(date) + 60 * hours + minutes);
  return addSeconds(time, date.getUTCSeconds());
}
