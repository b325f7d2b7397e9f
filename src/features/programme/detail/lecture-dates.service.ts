import { inject, Injectable } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import { localizePeriod } from '@core/time/localize';
import { TimedPeriod } from '@core/time/period.api';
import { TimeFormatService } from '@core/time/time-format.service';
import { TimezoneService } from '@core/time/timezone.service';
import { tzName, tzOffset } from '@date-fns/tz';
import { type DayArchView, dayArch } from '@ui-kit/day-arch/day-arch';

export interface LectureDateStat {
  readonly times: string;
  readonly day: string;
  /** Absent where the event and the device have the same time. */
  readonly timezone?: string;
}

/** Formats the date and time of a session. */
@Injectable({ providedIn: 'root' })
export class LectureDatesService {
  private readonly locale = inject(LocaleService).acceptLanguage();
  private readonly deviceZone = inject(TimezoneService).local().olsonName;
  private readonly times = inject(TimeFormatService);

  /** Both dates must be in the programme's time zone. */
  day(start: Date, today: Date): DayArchView {
    return dayArch(start, today, this.locale);
  }

  /** The times in the programme's time zone, and also in the event's if they differ there. */
  lines(period: TimedPeriod, shownZone: string, eventZone: string): readonly LectureDateStat[] {
    const isElsewhere = !!eventZone && tzOffset(eventZone, period.start) !== tzOffset(this.deviceZone, period.start);
    if (!isElsewhere) return [this.line(period, shownZone)];

    const [there, here] = [tzName(eventZone, period.start, 'short'), tzName(shownZone, period.start, 'short')];
    const atEvent = this.line(period, eventZone, $localize`:@@program_lib.lecture.onsiteEventTime:Local Event Time (${there}:ZONE:)`);
    if (shownZone === eventZone) return [atEvent];
    return [this.line(period, shownZone, $localize`:@@program_lib.lecture.localDeviceTime:Device time (${here}:ZONE:)`), atEvent];
  }

  private line(period: TimedPeriod, zone: string, timezone?: string): LectureDateStat {
    const localized = localizePeriod(period, zone);
    return {
      times: this.times.formatTimes(localized),
      day: localized.start.toLocaleDateString(this.locale, { dateStyle: 'long' }),
      timezone,
    };
  }
}
