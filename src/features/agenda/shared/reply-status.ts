import type { StatusArray } from '@core/store/status-array';
import { type Period, PeriodType } from '@core/time/period.api';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import type { ChatModel } from '@repositories/chat/chat-model';
import { EventState } from '@repositories/event/event-fields';
import type { EventModel } from '@repositories/event/event.service';
import { Reply } from '@repositories/event/meeting-fields';
import { EventType } from '@repositories/organization/event-type';

/** Where the user stands with a meeting. */
export const ReplyStatus = stringEnum('ReplyStatus', [
  'CANCELED',
  'POLL_ENDED',
  /** The user has invited, and waits for the others. */
  'AWAITING_REPLY',
  'POLL_RUNNING',
  'REJECTED',
  'ACCEPTED',
  'NO_TIME',
  'MAYBE_HAVE_TIME',
  'HAVE_TIME',
]);
export type ReplyStatus = EnumValue<typeof ReplyStatus>;

/** How a meeting goes with another one that the user looks at. BLOCKER: it is at the same time. */
export const HaveTimeStatus = stringEnum('HaveTimeStatus', ['NONE', 'BLOCKER', 'NO_TIME', 'MAYBE_HAVE_TIME', 'HAVE_TIME']);
export type HaveTimeStatus = EnumValue<typeof HaveTimeStatus>;

export interface BusyTime {
  /** Absent for the entries of other calendars. */
  readonly eventId?: string;
  readonly period: Period;
}

/** What the user has planned, as `UpcomingCalendarEventsService.eventsAndEnrollments` emits it. */
export interface BusyTimes {
  readonly busy: StatusArray<BusyTime>;
}

type Chat = Pick<ChatModel, 'members'>;
export type Meeting = Pick<EventModel, 'eventId' | 'eventType' | 'eventState' | 'creator' | 'counterProposal' | 'rsvp' | 'period'>;
type Polled = Pick<EventModel, 'eventState'>;

export function isPollRunning({ eventState }: Polled): boolean {
  return eventState === EventState.VOTING || eventState === EventState.VOTING_TWO;
}

/** The time to vote is over, and no time was chosen. */
export function isPollEnded({ eventState, period }: Polled & Pick<EventModel, 'period'>): boolean {
  return !period && (eventState === EventState.OVERDUE || eventState === EventState.PAST);
}

export function isBooth({ eventType }: Pick<EventModel, 'eventType'>): boolean {
  return eventType === EventType.BOOTH || eventType === EventType.PHONE_BOOTH;
}

/** The user waits for the answers of the others: to the invitation, or to another time that the user has proposed since. */
export function isHost(
  { creator, counterProposal }: Pick<EventModel, 'creator' | 'counterProposal'>,
  accountId: string | undefined,
): boolean {
  return (counterProposal?.initiator ?? creator) === accountId;
}

/** The meeting was cancelled, or everybody else has declined. */
export function isCancelledFor(
  event: Pick<EventModel, 'eventState' | 'rsvp'>,
  chat: Chat | undefined,
  accountId: string | undefined,
): boolean {
  return event.eventState === EventState.CANCELED || haveOthersReplied(event, chat, accountId, Reply.NO);
}

/** False while the others are not known. */
export function haveOthersReplied(
  { rsvp }: Pick<EventModel, 'rsvp'>,
  chat: Chat | undefined,
  accountId: string | undefined,
  reply: Reply,
): boolean {
  const others = chat?.members.filter((id) => id !== accountId) ?? [];
  return others.length > 0 && others.every((id) => rsvp.get(id) === reply);
}

/** Whether the meeting takes place as far as the user knows: it is not a poll or an invitation that is still open. */
export function isConfirmed(event: Meeting, chat: Chat | undefined, accountId: string | undefined): boolean {
  if (!accountId || event.eventType === EventType.LECTURE) return true;
  if (isPollRunning(event) || event.eventState === EventState.SCHEDULED_ONE) return false;
  if (isBooth(event)) return true;
  const accepts = (id: string) => event.rsvp.get(id) === Reply.YES;
  const isAhead = event.eventState === EventState.SCHEDULED || event.eventState === EventState.RUNNING;
  return isAhead ? !chat || chat.members.filter(accepts).length >= 2 : accepts(accountId);
}

/** Whether the user still has to accept, decline or vote. */
export function isReplyAwaited(event: Meeting, chat: Chat | undefined, accountId: string | undefined): boolean {
  if (!accountId || isHost(event, accountId) || event.eventType === EventType.LECTURE) return false;
  if (isCancelledFor(event, chat, accountId) || isPollEnded(event) || event.eventState === EventState.PAST) return false;
  if (isBooth(event) && !isPollRunning(event)) return false;
  const reply = event.rsvp.get(accountId);
  return reply !== Reply.YES && reply !== Reply.NO;
}

/** Undefined when there is nothing to say, or not yet. */
export function replyStatus(
  event: Meeting,
  chat: Chat | undefined,
  upcoming: BusyTimes,
  accountId: string | undefined,
): ReplyStatus | undefined {
  const { eventState, eventType, rsvp, period } = event;
  if (!accountId || !chat || eventType === EventType.LECTURE) return undefined;
  if (isCancelledFor(event, chat, accountId)) return ReplyStatus.CANCELED;
  if (isPollEnded(event)) return ReplyStatus.POLL_ENDED;
  if (isHost(event, accountId)) {
    const isOpen = eventState === EventState.SCHEDULED || eventState === EventState.SCHEDULED_ONE || isPollRunning(event);
    return isOpen && !isBooth(event) ? ReplyStatus.AWAITING_REPLY : undefined;
  }
  if (isPollRunning(event)) return ReplyStatus.POLL_RUNNING;
  const reply = rsvp.get(accountId);
  if (reply === Reply.NO) return ReplyStatus.REJECTED;
  if (reply === Reply.YES) return ReplyStatus.ACCEPTED;
  if (eventState === EventState.PAST || !period) return undefined;
  return timeStatusOf(period, upcoming, event.eventId);
}

/** Whether the user has time for `event`, or whether it stands in the way of another one, `selected`. */
export function haveTimeStatus(
  event: Pick<EventModel, 'eventId' | 'creator' | 'period'>,
  selected: Pick<EventModel, 'eventId' | 'period'>,
  upcoming: BusyTimes,
  accountId: string | undefined,
): HaveTimeStatus {
  const { eventId, creator, period } = event;
  if (!accountId || !period || creator === accountId) return HaveTimeStatus.NONE;
  if (eventId !== selected.eventId) {
    return selected.period && overlap(selected.period, period) ? HaveTimeStatus.BLOCKER : HaveTimeStatus.NONE;
  }
  const status = timeStatusOf(period, upcoming, eventId);
  return status ? HaveTimeStatus.getValue(ReplyStatus.getName(status)) : HaveTimeStatus.NONE;
}

type TimeStatus = typeof ReplyStatus.NO_TIME | typeof ReplyStatus.MAYBE_HAVE_TIME | typeof ReplyStatus.HAVE_TIME;

/** Whether the user is free. What fills whole days, such as a journey, leaves it open. Undefined while that is not known. */
export function timeStatusOf(period: Period, { busy }: BusyTimes, exceptEventId?: string): TimeStatus | undefined {
  const clashes = busy.array.filter((it) => (!it.eventId || it.eventId !== exceptEventId) && overlap(it.period, period));
  if (clashes.some((it) => it.period.periodType === PeriodType.TIME)) return ReplyStatus.NO_TIME;
  if (busy.status !== 'COMPLETE') return undefined;
  return clashes.length ? ReplyStatus.MAYBE_HAVE_TIME : ReplyStatus.HAVE_TIME;
}

function overlap(a: Period, b: Period): boolean {
  return a.start < b.end && b.start < a.end;
}
