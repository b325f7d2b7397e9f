import type { ReferenceDate } from '@core/time/reference-date';
import { MINUTE } from '@core/time/time-units';
import type { LectureModel } from '@repositories/lecture/lecture.service';

/** People can come in this long before a speed date begins. */
const ADMISSION = 10 * MINUTE;

export interface WaitingRoomView {
  /** How long one talk takes, in minutes. */
  readonly duration: number;
  /** How long it is until the first talk, in milliseconds. */
  readonly startsIn?: number;
  readonly canEnter: boolean;
}

export function waitingRoomView({ speedDate, period }: Pick<LectureModel, 'speedDate' | 'period'>, now: ReferenceDate): WaitingRoomView {
  const startsIn = period.start.getTime() - now.now.getTime();
  return {
    duration: speedDate.duration,
    startsIn: startsIn > 0 ? Math.ceil(startsIn / MINUTE) * MINUTE : undefined,
    canEnter: now.isAfterStartGrace(period.start, ADMISSION) && !now.isPast(period.end),
  };
}
