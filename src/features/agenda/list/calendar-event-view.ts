import { matchRuns } from '@core/values/search-text';
import type { BallotModel } from '@repositories/ballot/period-ballot.service';
import { EventState } from '@repositories/event/event-readers';
import type { EventModel } from '@repositories/event/event.service';
import { isConfirmed, meetingStatus, type MeetingStatus } from '@repositories/event/meeting-status';
import { eventLocation, type EventLocationView } from '../shared/event-location';
import type { BusyTimes } from '../shared/busy-times';
import { cancelled, type EventStatusBadgeView, statusBadge } from '../shared/status-badge';
import type { EventRow } from './calendar-rows';

/** What the status of every meeting depends on. */
export interface CalendarContext {
  readonly upcoming: BusyTimes;
  readonly accountId?: string;
  /** The votes on the times of meetings. */
  readonly ballots?: ReadonlyMap<string, BallotModel>;
  readonly now: Date;
}

export interface CalendarEventView {
  readonly isConfirmed: boolean;
  /** It may still be confirmed. */
  readonly isOpen: boolean;
  readonly isCancelled: boolean;
  readonly location?: EventLocationView;
  /** How many people meet, if more than two. */
  readonly participants?: number;
  /** Of a vote on the time. VOTE: the user has to vote. */
  readonly poll?: 'VOTE' | 'RUNNING' | 'ENDED';
  readonly badge?: EventStatusBadgeView;
}

const cancelledSession: EventStatusBadgeView = { ...cancelled, message: $localize`:@@lecture_list_lib.card.cancelled:Cancelled` };

/** A meeting that has just ended asks for nothing, and one that runs need not say that it takes place. */
export function calendarEventView(
  { event, vote, isOver, isRunning }: EventRow,
  { upcoming, accountId, ballots, now }: CalendarContext,
): CalendarEventView {
  const isTakingPlace = isConfirmed(event, accountId);
  const status = meetingStatus(event, accountId, now, ballots?.get(event.eventId));
  const isCancelled = status === 'CANCELED' || event.eventState === EventState.CANCELED;
  const hasBadge = isCancelled || event.eventState === EventState.PAST || !(isOver || (isRunning && isTakingPlace));
  const poll = isCancelled || vote ? undefined : pollOf(event, status);
  return {
    isConfirmed: isTakingPlace,
    isOpen: !isTakingPlace && !isCancelled && !isOver && !event.isTimePoll,
    isCancelled,
    location: eventLocation(event),
    participants: event.rsvp.size > 2 ? event.rsvp.size : undefined,
    poll,
    badge: isCancelled && !status ? cancelledSession : hasBadge ? statusBadge(event, upcoming, accountId, status) : undefined,
  };
}

function pollOf({ isTimePoll }: EventModel, status: MeetingStatus | undefined): CalendarEventView['poll'] {
  if (!isTimePoll) return undefined;
  if (status === 'POLL_ENDED') return 'ENDED';
  return status === 'VOTE' ? 'VOTE' : 'RUNNING';
}

const LONG_NAME = 30;
const MOST_BEFORE_MATCH = 15;

/** A long name begins a few words before what the user searches for, so that the match is seen. */
export function nameAtMatch(name: string, words: readonly string[]): string {
  const [before, match] = matchRuns(name, words);
  if (name.length < LONG_NAME || !before || before.isMatch || !match) return name;
  let start = 0;
  while (before.text.length - start > MOST_BEFORE_MATCH && before.text.includes(' ', start)) start = before.text.indexOf(' ', start) + 1;
  return start ? `...${name.slice(start)}` : name;
}
