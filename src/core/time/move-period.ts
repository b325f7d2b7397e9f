import type { Clock } from './clock';
import { TimedPeriod } from './period.api';
import { DAY, MINUTE } from './time-units';

/**
 * A period whose start, or end, is now another one; the other side follows. What the clock lists on several days keeps its time of day there, also if
 * the clocks change in between, as the closing time of a fair. All else keeps its length.
 */
export function movePeriod(period: TimedPeriod, to: { readonly start: Date } | { readonly end: Date }, clock: Clock): TimedPeriod {
  const { start, end } = period;
  const [from, goal] = 'start' in to ? [start, to.start] : [end, to.end];
  const days = clock.dayOf(goal).daysSince(clock.dayOf(from));
  const minutes = (days * DAY) / MINUTE + clock.minute(goal) - clock.minute(from);
  const isLong = clock.isLong(period);
  const follow = (it: Date) =>
    isLong ? clock.instantAt(clock.dayOf(it), clock.minute(it) + minutes) : new Date(it.getTime() + goal.getTime() - from.getTime());
  return 'start' in to ? TimedPeriod.fromDates(goal, follow(end)) : TimedPeriod.fromDates(follow(start), goal);
}
