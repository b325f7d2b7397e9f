import type { Period, TimedPeriod } from '@core/time/period.api';
import { MINUTE } from '@core/time/time-units';
import type { ProgramItem } from '@repositories/program/lecture-program-data.service';

/** Where an empty axis begins and ends. */
const nowhere = new Date(2000, 0, 1);

/**
 * Maps times to positions on a table, each of whose rows or columns is a step of `stepMinutes`. It begins and ends with a whole step.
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
    private readonly stepMinutes: number,
  ) {
    this.roundedFirst = rounded(minDate, stepMinutes, Math.floor);
    this.roundedLast = rounded(maxDate, stepMinutes, Math.ceil);
  }

  /** From the earliest start to the latest end of the lectures, and at least over the bounds. Empty if there are neither. */
  static fromLectures(items: readonly Pick<ProgramItem, 'localized'>[], stepMinutes: number, bounds?: Period): TimeAxis {
    const periods = [...(bounds ? [bounds] : []), ...items.map(({ localized }) => localized)];
    if (!periods.length) return new TimeAxis(nowhere, nowhere, stepMinutes);
    const first = Math.min(...periods.map(({ start }) => start.getTime()));
    const last = Math.max(...periods.map(({ end }) => end.getTime()));
    return new TimeAxis(new Date(first), new Date(last), stepMinutes);
  }

  /** In steps from `roundedFirst`. */
  positionOf(time: Date): number {
    return (time.getTime() - this.roundedFirst.getTime()) / (this.stepMinutes * MINUTE);
  }

  /** In steps. */
  placeOf({ start, end }: TimedPeriod): { readonly position: number; readonly length: number } {
    const position = this.positionOf(start);
    return { position, length: this.positionOf(end) - position };
  }
}

function rounded(date: Date, stepMinutes: number, round: (steps: number) => number): Date {
  const minutes = date.getMinutes() + (date.getTime() % MINUTE) / MINUTE;
  return new Date(date.getFullYear(), date.getMonth(), date.getDate(), date.getHours(), round(minutes / stepMinutes) * stepMinutes);
}
