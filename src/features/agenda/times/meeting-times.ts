import type { Day } from '@core/time/day.api';
import { type Period, TimedPeriod } from '@core/time/period.api';
import { roundUp } from '@core/time/rounding';
import { canVoteOn, earliestMoment, isMissed, isTooLongForCall, LONGEST_CALL } from '@repositories/event/meeting-rules';
import { addMinutes } from 'date-fns';
import { instantOf, timeOfDay } from '../shared/period-input/period-input';

/** In minutes. */
const usualLength = 30;
const usualTime = { hour: 9, minute: 0 };

/** The time of a new meeting before the user chooses one: the next full half hour that is not too near. */
export function firstTime(now: Date): Period {
  return TimedPeriod.fromStartDate(roundUp(earliestMoment(now), 30), usualLength);
}

/**
 * A time on a day that was chosen, at the time of day and of the length of another one. What is over today is proposed for later today, and
 * shortly before midnight for right after it.
 */
export function timeOn(day: Day, like: Period | undefined, now: Date): Period {
  const soon = (step: 5 | 30) => roundUp(addMinutes(now, 15), step);
  const starts = [instantOf(day, like ? timeOfDay(like.start) : usualTime), soon(30), soon(5)];
  const start = starts.find((it) => day.contains(it) && it >= soon(5)) ?? soon(30);
  return TimedPeriod.fromStartDate(start, like?.duration || usualLength);
}

/** Another time on the same day, equally long: the next free one after it, if the day has one. So it appears below the button for it. */
export function furtherTime(options: readonly Period[], from: Period, now: Date): Period | undefined {
  const length = from.duration || usualLength;
  const isFree = (time: Period) => !isMissed(time, now) && !options.some((it) => it.start.getTime() === time.start.getTime());
  let time = TimedPeriod.fromStartDate(addMinutes(from.start, length), length);
  while (from.startDay.contains(time.start) && !isFree(time)) time = TimedPeriod.fromStartDate(time.end, length);
  return from.startDay.contains(time.start) ? time : undefined;
}

/** Gives the options on other days this one's time of day and length. */
export function withTimeOf(options: readonly Period[], from: Period): readonly Period[] {
  return options.map((it) =>
    it.startDay.equals(from.startDay) ? it : TimedPeriod.fromStartDate(instantOf(it.startDay, timeOfDay(from.start)), from.duration),
  );
}

export function byStart(a: Period, b: Period): number {
  return a.start.getTime() - b.start.getTime();
}

/** Without repetitions, the earliest first. */
export function inOrder(options: readonly Period[]): readonly Period[] {
  return [...new Map(options.map((it) => [it.key, it])).values()].sort(byStart);
}

/** Why nobody can be asked about these times any more, in words. */
export function timesError(options: readonly Period[], now: Date, isVideoCall: boolean): string | undefined {
  if (isVideoCall && options.some(isTooLongForCall))
    return $localize`:@@create_event_lib.too_long:Video call cannot be longer than ${LONGEST_CALL / 60}:INTERPOLATION: hours.`;
  if (options.some((it) => isMissed(it, now)))
    return $localize`:@@create_event_lib.options.missed:One of these times is over. Please change it.`;
  if (options.length > 1 && !canVoteOn(options, now))
    return $localize`:@@create_event_lib.options.too_soon:Nobody has time to vote before these begin. Please add a later one.`;
  return undefined;
}
