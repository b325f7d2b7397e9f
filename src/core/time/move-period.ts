import type { Clock } from './clock';
import { TimedPeriod } from './period.api';
import { DAY, MINUTE } from './time-units';

/**
 * A period whose start, or end, is now another one; the other side follows. What runs past midnight keeps its time of day there, also if the clocks
 * change in between, as the closing time of a fair or of a night. All else keeps its length.
 */
export function movePeriod(period: TimedPeriod, to: { readonly start: Date } | { readonly end: Date }, clock: Clock): TimedPeriod {
  const { start, end } = period;
  const [from, goal] = 'start' in to ? [start, to.start] : [end, to.end];
  const days = clock.dayOf(goal).daysSince(clock.dayOf(from));
  const minutes = (days * DAY) / MINUTE + clock.minute(goal) - clock.minute(from);
  const isOneDay = clock.dayOf(start).equals(clock.dayOf(end));
  const follow = (it: Date) =>
    isOneDay ? new Date(it.getTime() + goal.getTime() - from.getTime()) : clock.instantAt(clock.dayOf(it), clock.minute(it) + minutes);
  return 'start' in to ? TimedPeriod.fromDates(goal, follow(end)) : TimedPeriod.fromDates(follow(start), goal);
}
