import type { EventModel } from '@repositories/event/event.service';
import { eventLocation, type EventLocationView } from '../shared/event-location';
import { type BusyTimes, isCancelledFor, isConfirmed, isReplyAwaited, ReplyStatus, replyStatus } from '../shared/reply-status';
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
  const chat = membersOf(event);
  const isConfirmed = isConfirmedFor(event, accountId);
  const isCancelled = isCancelledFor(event, chat, accountId);
  const hasBadge = isCancelled || !(isOver || (isRunning && isConfirmed));
  return {
    isConfirmed,
    isCancelled,
    location: eventLocation(event),
    participants: chat.members.length > 2 ? chat.members.length : undefined,
    poll: isCancelled ? undefined : pollOf(event, { upcoming, accountId }),
    badge: hasBadge ? statusBadge(event, chat, upcoming, accountId) : undefined,
  };
}

export function isConfirmedFor(event: EventModel, accountId: string | undefined): boolean {
  return isConfirmed(event, membersOf(event), accountId);
}

function pollOf(event: EventModel, { upcoming, accountId }: CalendarContext): CalendarEventView['poll'] {
  if (!event.isTimePoll) return undefined;
  const chat = membersOf(event);
  if (replyStatus(event, chat, upcoming, accountId) === ReplyStatus.POLL_ENDED) return 'ENDED';
  return isReplyAwaited(event, chat, accountId) ? 'VOTE' : 'RUNNING';
}

/** Every member has an answer, if only NONE. The list would otherwise have to read the chat of each meeting. */
function membersOf({ rsvp }: EventModel): { readonly members: readonly string[] } {
  return { members: [...rsvp.keys()] };
}
