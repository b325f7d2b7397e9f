import { ChatType } from '@core/ids/chat-id';
import type { BallotModel } from '../ballot/period-ballot.service';
import { boothEventTypes, EventType } from '../organization/event-type';
import { EventState } from './event-readers';
import type { EventModel } from './event.service';
import { MeetingReply } from './read-meeting';

/** How a meeting stands for one of its participants. Every place that shows a meeting puts the same one into words, by `statusBadge`. */
export type MeetingStatus =
  /** Also if everybody else has declined. */
  | 'CANCELED'
  | 'OVER'
  /** The user has to vote on the time, or on one that came after the user's votes. */
  | 'VOTE'
  /** The others vote on the times that the user has proposed. */
  | 'VOTING'
  | 'VOTED'
  /** The time to vote is over, and no time was chosen. */
  | 'POLL_ENDED'
  /** The user has to accept or decline, or to confirm a booking for an exhibitor. */
  | 'ASKED'
  | 'MAYBE'
  | 'DECLINED'
  /** The user comes, and others have not answered yet. */
  | 'WAITING'
  | 'CONFIRMED'
  /** An appointment that needs nobody else. */
  | 'ALONE';

/** How a meeting stands for those who do not take part in it, such as organisers. */
export type BookingStatus = 'CONFIRMED' | 'UNCONFIRMED' | 'CANCELED' | 'PAST';

export type Meeting = Pick<EventModel, 'eventId' | 'eventType' | 'eventState' | 'creator' | 'counterProposal' | 'rsvp' | 'period'> &
  Partial<Pick<EventModel, 'admins' | 'origin' | 'orgIsPublished'>>;
type Invitation = Pick<Meeting, 'creator' | 'counterProposal' | 'rsvp' | 'admins'>;
type Polled = Pick<EventModel, 'eventState'>;
type Votes = Pick<BallotModel, 'hasVoted' | 'hasVotedOnAll'>;

const aheadStates: readonly EventState[] = [EventState.SCHEDULED, EventState.JOINABLE, EventState.RUNNING];

/**
 * Undefined for a session, and for those who do not take part. Until the votes on its time are read, the user's reply
 * has to tell whether the user has voted.
 */
export function meetingStatus(
  event: Meeting,
  accountId: string | undefined,
  now: Date,
  ballot?: Votes & Pick<BallotModel, 'isNormal'>,
): MeetingStatus | undefined {
  if (!accountId || event.eventType === EventType.LECTURE) return undefined;
  if (isCancelledFor(event, accountId)) return 'CANCELED';
  if (isPollEnded(event)) return 'POLL_ENDED';
  if (event.eventState === EventState.PAST) return 'OVER';
  const reply = replyOf(event, accountId);
  if (isPollRunning(event)) return reply && voteStatus(event, accountId, ballot?.isNormal() ? ballot : undefined, now);
  // The exhibitor's admins answer a booking without taking part in it.
  if (isBooth(event)) {
    if (reply === MeetingReply.NO) return 'DECLINED';
    if (event.eventState !== EventState.SCHEDULED_ONE) return 'CONFIRMED';
    return reply === MeetingReply.NONE && event.creator !== accountId ? 'ASKED' : 'WAITING';
  }
  switch (reply) {
    case MeetingReply.NONE:
      return 'ASKED';
    case MeetingReply.MAYBE:
      return 'MAYBE';
    case MeetingReply.NO:
      return 'DECLINED';
    case undefined:
      return undefined;
    case MeetingReply.YES:
      if (event.rsvp.size < 2) return 'ALONE';
      return isAgreed(event, accountId) ? 'CONFIRMED' : 'WAITING';
  }
}

export function bookingStatus(state: EventState): BookingStatus {
  switch (state) {
    case EventState.CANCELED:
      return 'CANCELED';
    case EventState.PAST:
      return 'PAST';
    case EventState.SCHEDULED:
    case EventState.JOINABLE:
    case EventState.RUNNING:
      return 'CONFIRMED';
    default:
      return 'UNCONFIRMED';
  }
}

function voteStatus(event: Meeting, accountId: string, votes: Votes | undefined, now: Date): MeetingStatus {
  const isAskedAgain = !!votes?.hasVoted(accountId) && !votes.hasVotedOnAll(accountId, now);
  const { admins, counterProposal } = event;
  const hasHandedOver = !counterProposal && !!admins?.length && !admins.includes(accountId);
  if (isHost(event, accountId) && !hasHandedOver) return isAskedAgain && hasOtherOrganiser(event, accountId) ? 'VOTE' : 'VOTING';
  const reply = event.rsvp.get(accountId);
  if (isAskedAgain || !(votes?.hasVoted(accountId) ?? reply !== MeetingReply.NONE)) return 'VOTE';
  return reply === MeetingReply.NO ? 'DECLINED' : 'VOTED';
}

/** Whoever has proposed the time comes, also if no answer of theirs is stored. Undefined for those who do not take part. */
export function replyOf(event: Invitation, accountId: string): MeetingReply | undefined {
  const reply = event.rsvp.get(accountId);
  return reply === MeetingReply.NONE && isHost(event, accountId) ? MeetingReply.YES : reply;
}

/**
 * The user waits for the answers of the others: to the invitation, or to another time that the user has proposed since. When another
 * organiser moves a meeting, its creator is asked like everybody else.
 */
export function isHost(event: Invitation, accountId: string | undefined): boolean {
  const { creator, counterProposal, rsvp } = event;
  if (!accountId || (counterProposal?.initiator ?? creator) !== accountId) return false;
  return !!counterProposal || rsvp.get(accountId) !== MeetingReply.NONE || !hasOtherOrganiser(event, accountId);
}

/** The other one of two people has proposed another time than they had before. */
export function isAskedToMove({ counterProposal, period, rsvp }: Meeting, accountId: string | undefined): boolean {
  const before = counterProposal?.initialPeriod;
  return rsvp.size === 2 && !!period && !!before && !before.equals(period) && counterProposal?.initiator !== accountId;
}

function hasOtherOrganiser({ admins = [] }: Invitation, accountId: string): boolean {
  return admins.some((id) => id !== accountId);
}

/**
 * Whoever has proposed the time waits until nobody is left to answer, and the others until anybody else comes. If two people have arranged
 * the meeting in their chat, it need not wait for further guests.
 */
function isAgreed(event: Meeting, accountId: string): boolean {
  const { rsvp, origin } = event;
  if (origin?.chatType === ChatType.PAIR && rsvp.get(origin.remoteId(accountId)) === MeetingReply.YES) return true;
  const others = [...rsvp.keys()].filter((id) => id !== accountId).map((id) => replyOf(event, id));
  const isSettled = !isHost(event, accountId) || others.every((it) => it === MeetingReply.YES || it === MeetingReply.NO);
  return isSettled && others.includes(MeetingReply.YES);
}

export function isPollRunning({ eventState }: Polled): boolean {
  return eventState === EventState.VOTING || eventState === EventState.VOTING_TWO;
}

/** The time to vote is over, and no time was chosen. */
export function isPollEnded({ eventState, period }: Polled & Pick<EventModel, 'period'>): boolean {
  return !period && (eventState === EventState.OVERDUE || eventState === EventState.PAST);
}

export function isBooth({ eventType }: Pick<EventModel, 'eventType'>): boolean {
  return boothEventTypes.includes(eventType);
}

/**
 * The meeting was cancelled, or everybody else has declined. Who has no time on the days of a vote may have time on others, and an exhibitor
 * has other staff.
 */
export function isCancelledFor(event: Pick<Meeting, 'eventState' | 'eventType' | 'period' | 'rsvp'>, accountId?: string): boolean {
  if (event.eventState === EventState.CANCELED) return true;
  const others = [...event.rsvp].filter(([id]) => id !== accountId);
  return !isBooth(event) && !!event.period && others.length > 0 && others.every(([, reply]) => reply === MeetingReply.NO);
}

/** Whether the event takes place as far as the user knows: it is no poll, open invitation or proposed session. */
export function isConfirmed(event: Meeting, accountId: string | undefined): boolean {
  if (!accountId) return true;
  if (event.eventType === EventType.LECTURE) return !!event.orgIsPublished;
  if (isPollRunning(event) || isPollEnded(event) || event.eventState === EventState.SCHEDULED_ONE) return false;
  if (isBooth(event)) return true;
  const replies = [...event.rsvp.keys()].map((id) => replyOf(event, id));
  // An appointment of the user alone needs nobody else.
  if (aheadStates.includes(event.eventState))
    return replies.filter((reply) => reply === MeetingReply.YES).length >= Math.min(2, replies.length);
  return replyOf(event, accountId) === MeetingReply.YES;
}

/** Whether the user can answer the other person with other times. What was booked in an event is moved by the finder instead. */
export function canProposeTimes(event: Meeting, accountId: string | undefined): boolean {
  const { eventType, eventState, rsvp } = event;
  if (!accountId || rsvp.size > 2 || isHost(event, accountId) || isCancelledFor(event, accountId)) return false;
  const isArranged = eventType === EventType.GENERIC || eventType === EventType.VIDEOCALL;
  const reply = rsvp.get(accountId);
  return isArranged && !isPollEnded(event) && eventState !== EventState.PAST && !!reply && reply !== MeetingReply.NO;
}
