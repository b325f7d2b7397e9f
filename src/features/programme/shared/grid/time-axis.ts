import type { Clock } from '@core/time/clock';
import { Day } from '@core/time/day.api';
import type { TimedPeriod } from '@core/time/period.api';
import { MINUTE } from '@core/time/time-units';

/** Maps times to positions on a table, each of whose rows or columns is a step of `stepMinutes`. It begins and ends with a whole step. */
export class TimeAxis {
  /** `minDate` or the step before it. */
  readonly roundedFirst: Date;
  /** `maxDate` or the step after it. */
  readonly roundedLast: Date;

  constructor(
    readonly minDate: Date,
    readonly maxDate: Date,
    private readonly stepMinutes: number,
    /** That of the programme, which shows the whole hours. */
    readonly clock: Clock,
  ) {
    this.roundedFirst = new Date(minDate.getTime() - this.sinceStep(minDate));
    const rest = this.sinceStep(maxDate);
    this.roundedLast = rest ? new Date(maxDate.getTime() - rest + stepMinutes * MINUTE) : maxDate;
  }

  /** From the earliest start to the latest end. Empty without periods. */
  static over(periods: readonly TimedPeriod[], stepMinutes: number, clock: Clock): TimeAxis {
    const nowhere = clock.instantAt(new Day(2000, 0, 1), 0);
    if (!periods.length) return new TimeAxis(nowhere, nowhere, stepMinutes, clock);
    const first = Math.min(...periods.map(({ start }) => start.getTime()));
    const last = Math.max(...periods.map(({ end }) => end.getTime()));
    return new TimeAxis(new Date(first), new Date(last), stepMinutes, clock);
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

  /** In milliseconds. */
  private sinceStep(time: Date): number {
    return (this.clock.minute(time) % this.stepMinutes) * MINUTE + (time.getTime() % MINUTE);
  }
}
