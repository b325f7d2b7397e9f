import { ChatType } from '@core/ids/chat-id';
import type { StatusArray } from '@core/store/status-array';
import { AllDayPeriod, type Period, PeriodType } from '@core/time/period.api';
import { EventState } from '@repositories/event/event-fields';
import type { EventModel } from '@repositories/event/event.service';
import { Reply } from '@repositories/event/meeting-fields';
import { boothEventTypes, EventType } from '@repositories/organization/event-type';

/** Whether the user has time for a meeting. */
export type TimeStatus = 'NO_TIME' | 'MAYBE_HAVE_TIME' | 'HAVE_TIME';

export interface BusyTime {
  /** Absent for the entries of other calendars. */
  readonly eventId?: string;
  readonly period: Period;
}

/** What the user has planned, as `UpcomingCalendarEventsService.eventsAndEnrollments` emits it. */
export interface BusyTimes<T extends BusyTime = BusyTime> {
  readonly busy: StatusArray<T>;
}

export type Meeting = Pick<EventModel, 'eventId' | 'eventType' | 'eventState' | 'creator' | 'counterProposal' | 'rsvp' | 'period'> &
  Partial<Pick<EventModel, 'origin' | 'orgIsPublished'>>;
type Polled = Pick<EventModel, 'eventState'>;

const aheadStates: readonly EventState[] = [EventState.SCHEDULED, EventState.JOINABLE, EventState.RUNNING];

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

/** The user waits for the answers of the others: to the invitation, or to another time that the user has proposed since. */
export function isHost(
  { creator, counterProposal }: Pick<EventModel, 'creator' | 'counterProposal'>,
  accountId: string | undefined,
): boolean {
  return (counterProposal?.initiator ?? creator) === accountId;
}

/** The meeting was cancelled, or everybody else has declined. */
export function isCancelledFor(event: Pick<EventModel, 'eventState' | 'rsvp'>, accountId: string | undefined): boolean {
  return event.eventState === EventState.CANCELED || haveOthersReplied(event, accountId, Reply.NO);
}

/** Every participant has an answer, if only NONE. False if there are no others. */
export function haveOthersReplied({ rsvp }: Pick<EventModel, 'rsvp'>, accountId: string | undefined, reply: Reply): boolean {
  const others = [...rsvp].filter(([id]) => id !== accountId);
  return others.length > 0 && others.every(([, it]) => it === reply);
}

/** All others have accepted. If two people have arranged the meeting in their chat, it need not wait for further guests. */
export function isAccepted(event: Pick<Meeting, 'rsvp' | 'origin'>, accountId: string): boolean {
  const { rsvp, origin } = event;
  const isPartnerComing = origin?.chatType === ChatType.PAIR && rsvp.get(origin.remoteId(accountId)) === Reply.YES;
  return isPartnerComing || haveOthersReplied(event, accountId, Reply.YES);
}

/** Whether the event takes place as far as the user knows: it is no poll, open invitation or proposed session. */
export function isConfirmed(event: Meeting, accountId: string | undefined): boolean {
  if (!accountId) return true;
  if (event.eventType === EventType.LECTURE) return !!event.orgIsPublished;
  if (isPollRunning(event) || isPollEnded(event) || event.eventState === EventState.SCHEDULED_ONE) return false;
  if (isBooth(event)) return true;
  const replies = [...event.rsvp.values()];
  // An appointment of the user alone needs nobody else.
  if (aheadStates.includes(event.eventState)) return replies.filter((reply) => reply === Reply.YES).length >= Math.min(2, replies.length);
  return event.rsvp.get(accountId) === Reply.YES;
}

/** Whether the user still has to accept, decline or vote. */
export function isReplyAwaited(event: Meeting, accountId: string | undefined): boolean {
  if (!accountId || isHost(event, accountId) || event.eventType === EventType.LECTURE) return false;
  if (isCancelledFor(event, accountId) || isPollEnded(event) || event.eventState === EventState.PAST) return false;
  if (isBooth(event) && !isPollRunning(event)) return false;
  const reply = event.rsvp.get(accountId);
  return reply !== Reply.YES && reply !== Reply.NO;
}

/** Whether the user can answer the other person with other times. What was booked in an event is moved by the finder instead. */
export function canProposeTimes(event: Meeting, accountId: string | undefined): boolean {
  const { eventType, eventState, rsvp } = event;
  if (!accountId || rsvp.size > 2 || isHost(event, accountId) || isCancelledFor(event, accountId)) return false;
  const isArranged = eventType === EventType.GENERIC || eventType === EventType.VIDEOCALL;
  const reply = rsvp.get(accountId);
  return isArranged && !isPollEnded(event) && eventState !== EventState.PAST && !!reply && reply !== Reply.NO;
}

/**
 * Whether the user is free. A whole day leaves it open, be it planned, such as a journey, or proposed: an hour of it does not fill it.
 * Undefined while that is not known.
 */
export function timeStatusOf(period: Period, { busy }: BusyTimes, exceptEventId?: string): TimeStatus | undefined {
  const others = busy.array.filter((it) => isOther(it, exceptEventId));
  if (others.some((it) => isClash(it.period, period))) return 'NO_TIME';
  if (busy.status !== 'COMPLETE') return undefined;
  return others.some((it) => overlap(it.period, period)) ? 'MAYBE_HAVE_TIME' : 'HAVE_TIME';
}

/** What the user has on the days of a period. */
export function plannedOnDaysOf<T extends BusyTime>(period: Period, { busy }: BusyTimes<T>, exceptEventId?: string): readonly T[] {
  const days = AllDayPeriod.fromDays(period.startDay, period.endDay);
  return busy.array.filter((it) => isOther(it, exceptEventId) && overlap(it.period, days));
}

/** Nobody can be at both. */
export function isClash(planned: Period, proposed: Period): boolean {
  return planned.periodType === PeriodType.TIME && proposed.isTimed && overlap(planned, proposed);
}

function isOther({ eventId }: BusyTime, exceptEventId: string | undefined): boolean {
  return !eventId || eventId !== exceptEventId;
}

function overlap(a: Period, b: Period): boolean {
  return a.start < b.end && b.start < a.end;
}
