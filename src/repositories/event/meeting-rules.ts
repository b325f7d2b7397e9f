import type { Period } from '@core/time/period.api';
import { roundDown } from '@core/time/rounding';
import { addMinutes, subMinutes } from 'date-fns';

/** In minutes: what begins or ends sooner, nobody reads in time. */
const lead = 5;

/** In minutes. */
export const LONGEST_CALL = 360;

export function isTooLongForCall({ isTimed, duration }: Period): boolean {
  return !isTimed || duration > LONGEST_CALL;
}

/** How many people fit into a video call. */
export const MOST_IN_CALL = 25;

/** When a meeting that is arranged now can begin, and a vote end. */
export function earliestMoment(now: Date): Date {
  return addMinutes(roundDown(now, 1), lead);
}

/** Whether it is too late to meet then. A whole day can be today. */
export function isMissed({ isTimed, start, end }: Period, now: Date): boolean {
  return isTimed ? start < earliestMoment(now) : end <= now;
}

/** Whether a proposed time can no longer be voted on or chosen. Of a whole day, the rest may do. */
export function hasBegun({ isTimed, start, end }: Period, now: Date): boolean {
  return (isTimed ? start : end) <= now;
}

/** Until when people can vote on these times: until shortly before the last one begins, or until its evening if that is today as a whole. */
export function latestDueDate(options: readonly Period[], now: Date): Date | undefined {
  const last = [...options].sort((a, b) => a.start.getTime() - b.start.getTime()).at(-1);
  return last && subMinutes(last.isTimed || last.start > now ? last.start : last.startDay.endDate(), lead);
}

/** Whether everybody has a moment to vote before the first of these times begins. */
export function canVoteOn(options: readonly Period[], now: Date): boolean {
  const latest = latestDueDate(options, now);
  return !!latest && earliestMoment(now) <= latest && !options.some((it) => isMissed(it, addMinutes(now, 1)));
}
