/*
 * LATEST keeps meetings that are over; the other two filters drop them and sort by start.
 */
import type { ReferenceDate } from '@core/time/reference-date';
import { BoothQueryFilter } from '@repositories/event/event-booth.api';
import type { EventModel } from '@repositories/event/event.service';
import { isBoothMeetingConfirmed, meetingPeriod } from '../booth-meeting';

/** The meetings that a list shows: the most recently booked first, or else those that begin next. */
export function selectMeetings<M extends Pick<EventModel, 'period' | 'periodCollection' | 'ctime' | 'eventState'>>(
  meetings: readonly M[],
  filter: BoothQueryFilter,
  date: ReferenceDate,
): readonly M[] {
  // The end counts, not the start, so a meeting that is under way is still ahead. One without a
  // period is treated as ending now.
  const isAhead = (it: M) => date.isFuture(meetingPeriod(it)?.end ?? date.now);
  const byStart = (a: M, b: M) => Number(meetingPeriod(a)?.start) - Number(meetingPeriod(b)?.start);
  switch (filter) {
    case BoothQueryFilter.LATEST:
      // Sorts a copy, since sort works in place and the array belongs to the caller. The other
      // cases sort the new array that filter returns.
      return [...meetings].sort((a, b) => Number(b.ctime) - Number(a.ctime));
    case BoothQueryFilter.UPCOMING:
      return meetings.filter(isAhead).sort(byStart);
    case BoothQueryFilter.UNCONFIRMED:
      return meetings.filter((it) => isAhead(it) && !isBoothMeetingConfirmed(it)).sort(byStart);
  }
}
