import { Injectable } from '@angular/core';
import { DateTimeRange } from './date-time-range.api';
import { Day } from './day.api';
import { localizePeriod } from './localize';
import { Period, TimedPeriod } from './period.api';

/** Days by the clock of a time zone, as in "Europe/Berlin". The day of one instant is `Day.fromDate`. */
@Injectable({ providedIn: 'root' })
export class DayService {
  /** From midnight to midnight: 23 or 25 hours when the clocks change. */
  dateTimeRange(day: Day, zone: string): DateTimeRange {
    return new DateTimeRange(day.toDateTimeRange(zone).start, day.nextDay().toDateTimeRange(zone).start);
  }

  /** An all-day period has the same days in every time zone. */
  dayRangePeriod(period: Period, zone: string): readonly [first: Day, last: Day] {
    const { startDay, endDay } = period instanceof TimedPeriod ? localizePeriod(period, zone) : period;
    return [startDay, endDay];
  }
}
