import type { Period, TimedPeriod } from '@core/time/period.api';
import { HOUR, MINUTE } from '@core/time/time-units';
import type { ProgramItem } from '@repositories/program/lecture-program-data.service';

/** The steps on which an axis begins and ends. */
export type RoundMode = 'HOUR' | 'MIN_30';

const stepMinutes: Readonly<Record<RoundMode, number>> = { HOUR: 60, MIN_30: 30 };

/** Where an empty axis begins and ends. */
const nowhere = new Date(2000, 0, 1);

/**
 * Maps times to positions on a table whose rows or columns last equally long.
 * All times are localized: their local time on the device is the time in the zone that is shown.
 */
export class TimeAxis {
  /** `minDate` or the step before it. */
  readonly roundedFirst: Date;
  /** `maxDate` or the step after it. */
  readonly roundedLast: Date;

  constructor(
    readonly minDate: Date,
    readonly maxDate: Date,
    roundMode: RoundMode,
  ) {
    this.roundedFirst = rounded(minDate, roundMode, Math.floor);
    this.roundedLast = rounded(maxDate, roundMode, Math.ceil);
  }

  /** From the earliest start to the latest end of the lectures, and at least over the bounds. Empty if there are neither. */
  static fromLectures(items: readonly Pick<ProgramItem, 'localized'>[], roundMode: RoundMode, bounds?: Period): TimeAxis {
    const periods = [...(bounds ? [bounds] : []), ...items.map(({ localized }) => localized)];
    if (!periods.length) return new TimeAxis(nowhere, nowhere, 'HOUR');
    const first = Math.min(...periods.map(({ start }) => start.getTime()));
    const last = Math.max(...periods.map(({ end }) => end.getTime()));
    return new TimeAxis(new Date(first), new Date(last), roundMode);
  }

  /** The position of a time, in units from `roundedFirst`. */
  date(time: Date, unit = HOUR): number {
    return (time.getTime() - this.roundedFirst.getTime()) / unit;
  }

  /** The position and the length of a period, in units. */
  period({ start, end }: Pick<TimedPeriod, 'start' | 'end'>, unit = HOUR): { readonly start: number; readonly diameter: number } {
    const first = this.date(start, unit);
    return { start: first, diameter: this.date(end, unit) - first };
  }
}

function rounded(date: Date, roundMode: RoundMode, round: (steps: number) => number): Date {
  const step = stepMinutes[roundMode];
  const minutes = date.getMinutes() + (date.getTime() % MINUTE) / MINUTE;
  return new Date(date.getFullYear(), date.getMonth(), date.getDate(), date.getHours(), round(minutes / step) * step);
}
