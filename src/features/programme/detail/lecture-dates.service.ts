import { inject, Injectable } from '@angular/core';
import { ClockService } from '@core/time/clock.service';
import type { Day } from '@core/time/day.api';
import { TimedPeriod } from '@core/time/period.api';
import { tzName, tzOffset } from '@date-fns/tz';
import { type DayArchView, dayArch } from '@ui-kit/day-arch/day-arch';

export interface LectureDateStat {
  readonly times: string;
  /** Absent where the times name their days. */
  readonly day?: string;
  /** Absent where the event and the device have the same time. */
  readonly timezone?: string;
}

/** Formats the date and time of a session. */
@Injectable({ providedIn: 'root' })
export class LectureDatesService {
  private readonly clock = inject(ClockService).here;

  day(day: Day, today: Day): DayArchView {
    return dayArch(day, today, this.clock);
  }

  /** The times in the programme's time zone, and also in the event's if they differ there. */
  lines(period: TimedPeriod, shownZone: string, eventZone: string): readonly LectureDateStat[] {
    const isElsewhere = !!eventZone && tzOffset(eventZone, period.start) !== tzOffset(this.clock.timezone, period.start);
    if (!isElsewhere) return [this.line(period, shownZone)];

    const [there, here] = [tzName(eventZone, period.start, 'short'), tzName(shownZone, period.start, 'short')];
    const atEvent = this.line(period, eventZone, $localize`:@@program_lib.lecture.onsiteEventTime:Local Event Time (${there}:ZONE:)`);
    if (shownZone === eventZone) return [atEvent];
    return [this.line(period, shownZone, $localize`:@@program_lib.lecture.localDeviceTime:Device time (${here}:ZONE:)`), atEvent];
  }

  private line(period: TimedPeriod, zone: string, timezone?: string): LectureDateStat {
    const clock = this.clock.in(zone);
    if (period.duration >= 1440) return { times: clock.period(period), timezone };
    return { times: clock.times(period), day: clock.longDate(period.start), timezone };
  }
}
