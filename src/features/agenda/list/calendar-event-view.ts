import type { EventModel } from '@repositories/event/event.service';
import { eventLocation, type EventLocationView } from '../shared/event-location';
import { type BusyTimes, isCancelledFor, isConfirmed, isPollEnded, isReplyAwaited } from '../shared/reply-status';
import { type EventStatusBadgeView, statusBadge } from '../shared/status-badge';
import type { EventRow } from './calendar-rows';

/** What the status of every meeting depends on. */
export interface CalendarContext {
  readonly upcoming: BusyTimes;
  readonly accountId?: string;
}

export interface CalendarEventView {
  readonly isConfirmed: boolean;
  readonly isCancelled: boolean;
  readonly location?: EventLocationView;
  /** How many people meet, if more than two. */
  readonly participants?: number;
  /** Of a vote on the time. VOTE: the user has to vote. */
  readonly poll?: 'VOTE' | 'RUNNING' | 'ENDED';
  readonly badge?: EventStatusBadgeView;
}

/** A meeting that is over asks for nothing, and one that runs need not say that it takes place. */
export function calendarEventView({ event, isOver, isRunning }: EventRow, { upcoming, accountId }: CalendarContext): CalendarEventView {
  const isTakingPlace = isConfirmed(event, accountId);
  const isCancelled = isCancelledFor(event, accountId);
  const hasBadge = isCancelled || !(isOver || (isRunning && isTakingPlace));
  return {
    isConfirmed: isTakingPlace,
    isCancelled,
    location: eventLocation(event),
    participants: event.rsvp.size > 2 ? event.rsvp.size : undefined,
    poll: isCancelled ? undefined : pollOf(event, accountId),
    badge: hasBadge ? statusBadge(event, upcoming, accountId) : undefined,
  };
}

function pollOf(event: EventModel, accountId: string | undefined): CalendarEventView['poll'] {
  if (!event.isTimePoll) return undefined;
  if (isPollEnded(event)) return 'ENDED';
  return isReplyAwaited(event, accountId) ? 'VOTE' : 'RUNNING';
}
