import { inject, Injectable } from '@angular/core';
import type { Clock } from '@core/time/clock';
import { ClockService } from '@core/time/clock.service';
import type { Day } from '@core/time/day.api';
import type { TimedPeriod } from '@core/time/period.api';
import { dayArch, type DayArchView } from '@ui-kit/day-arch/day-arch';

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

  /** The times on the device, and also at the event if they differ there. Those of the programme's time zone come first. */
  lines(period: TimedPeriod, shownZone: string, eventZone: string): readonly LectureDateStat[] {
    const event = eventZone ? this.clock.in(eventZone) : this.clock;
    const there = event.zoneUnlike(this.clock, period);
    if (!there) return [this.line(period, this.clock)];

    const here = this.clock.zone(period);
    const lines = [
      this.line(period, this.clock, $localize`:@@program_lib.lecture.localDeviceTime:Device time (${here}:ZONE:)`),
      this.line(period, event, $localize`:@@program_lib.lecture.onsiteEventTime:Local Event Time (${there}:ZONE:)`),
    ];
    return shownZone === eventZone ? lines.reverse() : lines;
  }

  private line(period: TimedPeriod, clock: Clock, timezone?: string): LectureDateStat {
    if (clock.isLong(period)) return { times: clock.period(period), timezone };
    return { times: clock.times(period), day: clock.longDate(period.start), timezone };
  }
}
