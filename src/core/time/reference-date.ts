import { addMilliseconds, subMilliseconds } from 'date-fns';

/** In milliseconds; a negative grace makes the time shorter. */
export interface Grace {
  readonly graceBefore: number;
  readonly graceAfter: number;
}

/** The "now" against which a screen decides what is past, running or upcoming. */
export class ReferenceDate {
  constructor(readonly now: Date) {}

  isPast(instant: Date): boolean {
    return instant < this.now;
  }

  isFuture(instant: Date): boolean {
    return instant > this.now;
  }

  isAfterStartGrace(start: Date, grace: number): boolean {
    return this.now >= subMilliseconds(start, grace);
  }

  isBeforeEndGrace(end: Date, grace: number): boolean {
    return this.now <= addMilliseconds(end, grace);
  }

  isBetweenGrace(start: Date, end: Date, { graceBefore, graceAfter }: Grace): boolean {
    return this.isAfterStartGrace(start, graceBefore) && this.isBeforeEndGrace(end, graceAfter);
  }
}
