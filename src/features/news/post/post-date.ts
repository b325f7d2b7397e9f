import type { Clock } from '@core/time/clock';
import type { ReferenceDate } from '@core/time/reference-date';
import { timeAgo } from '@core/time/time-ago';
import { HOUR } from '@core/time/time-units';

/** When a post was written, as phones say it: its age for an hour, then the time, "Yesterday" or the date. */
export function postDate(time: Date, reference: ReferenceDate, clock: Clock, language: string): string {
  if (reference.now.getTime() - time.getTime() < HOUR) return timeAgo(time, reference, language);
  const [day, today] = [clock.dayOf(time), clock.dayOf(reference.now)];
  const age = today.daysSince(day);
  if (!age) return clock.time(time);
  return age === 1 ? clock.pastDay(day, today) : clock.date(day);
}
