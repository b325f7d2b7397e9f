import { Day } from '@core/time/day.api';
import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { earliestMoment } from '@repositories/event/meeting-rules';
import { addMinutes, roundToNearestMinutes } from 'date-fns';
import { instantOf, timeOfDay } from '../shared/period-input/period-input';

/** In minutes. */
const usualLength = 30;

/** The time of a new meeting before the user chooses one: the next full half hour that is not too near. */
export function firstTime(now: Date): Period {
  const start = roundToNearestMinutes(earliestMoment(now), { nearestTo: 30, roundingMethod: 'ceil' });
  return TimedPeriod.fromStartDate(start, usualLength);
}

/**
 * Another option for a vote, as long as the one that it is made from: on the same day right after the first option's time, or at the same
 * time on the day after the first option's. What has been proposed already is skipped.
 */
export function furtherOption(options: readonly Period[], from: Period, isSameDay: boolean): Period {
  const [first = from] = options;
  const length = from.duration || usualLength;
  const startAt = (step: number) =>
    isSameDay
      ? addMinutes(instantOf(from.startDay, timeOfDay(first.start)), step * length)
      : instantOf(Day.makeFutureDay(first.startDay, step), timeOfDay(from.start));
  let step = 1;
  while (options.some(({ start }) => start.getTime() === startAt(step).getTime())) step++;
  const start = startAt(step);
  return from.isTimed ? TimedPeriod.fromStartDate(start, length) : AllDayPeriod.fromStartDate(start, from.numOfDays());
}

/** Without repetitions, the earliest first. */
export function inOrder(options: readonly Period[]): readonly Period[] {
  return [...new Map(options.map((it) => [it.key, it])).values()].sort((a, b) => a.start.getTime() - b.start.getTime());
}
