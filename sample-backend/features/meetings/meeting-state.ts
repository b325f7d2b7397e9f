import { Period, type PeriodJson } from '../../../src/core/time/period.api';
import { suitability } from '../../../src/repositories/ballot/ballot';
import type { VoteJson } from '../../../src/repositories/ballot/ballot.api';
import type { EventJson } from '../../../src/repositories/event/event.api';
import { boothEventTypes, EventType } from '../../../src/repositories/organization/event-type';
import { latestStart, rangeOf } from '../../records/period-range';
import { clock } from '../../server/clock';
import type { World } from '../../world';
import { berlin, type Meeting } from './meetings.data';

/** The fields that tell how a meeting stands. */
type Plan = Pick<
  Meeting,
  'eventState' | 'eventType' | 'period' | 'periodCollection' | 'dueDate' | 'rsvp' | 'isConfirmed' | 'votes' | 'timezone'
>;

export function isAtBooth({ eventType }: Pick<Meeting, 'eventType'>): boolean {
  return boothEventTypes.includes(EventType.fromJson(eventType));
}

/** An invitation is open until its only guest has answered it, and a booking at a booth until the exhibitor confirms it. */
function isOpen(meeting: Plan): boolean {
  const replies = Object.values(meeting.rsvp);
  return isAtBooth(meeting) ? !meeting.isConfirmed : replies.length === 2 && replies.includes('NONE');
}

export function stateOf(meeting: Plan, now = clock.now()): NonNullable<EventJson['eventState']> {
  const { eventState, period, dueDate, rsvp, timezone = berlin } = meeting;
  if (eventState === 'CANCELED') return eventState;
  const replies = Object.values(rsvp);
  if (!period) {
    if ((dueDate && dueDate <= now) || haveBothVoted(meeting)) return 'OVERDUE';
    return replies.length > 2 ? 'VOTING' : 'VOTING_TWO';
  }
  const { start, end } = rangeOf(period, timezone);
  if (end.getTime() <= now) return 'PAST';
  if (isAtBooth(meeting) && isOpen(meeting)) return 'SCHEDULED_ONE';
  if (start.getTime() <= now) return 'RUNNING';
  return isOpen(meeting) ? 'SCHEDULED_ONE' : 'SCHEDULED';
}

/** Not cancelled, and not declined by all but one. An exhibitor finds other staff. */
export function takesPlace(meeting: Plan): boolean {
  const replies = Object.values(meeting.rsvp);
  if (meeting.eventState === 'CANCELED') return false;
  return isAtBooth(meeting) || replies.filter((it) => it !== 'NO').length >= Math.min(2, replies.length);
}

/**
 * For organisers. Whoever has declined can still change their mind, and so has another state to read. What nobody has agreed to stays open
 * when its time is over: these people have hardly met.
 */
export function bookingStateOf(meeting: Plan): NonNullable<EventJson['eventState']> {
  if (!takesPlace(meeting)) return 'CANCELED';
  return meeting.period && isOpen(meeting) ? 'SCHEDULED_ONE' : stateOf(meeting);
}

export function nextTimeOf({ period, dueDate, timezone = berlin }: Plan): number {
  return period ? rangeOf(period, timezone).start.getTime() : (dueDate ?? 0);
}

/** The times on which people vote. One that was fixed from the start is no choice. */
export function optionsOf({ periodCollection }: Pick<Meeting, 'periodCollection'>): readonly PeriodJson[] {
  const periods = periodCollection?.periods ?? [];
  return periods.length > 1 ? periods : [];
}

export function isVoting(meeting: Plan): boolean {
  return stateOf(meeting).startsWith('VOTING');
}

/** On each of the times, as some may have come later. A vote of more people lasts until its deadline. */
function haveBothVoted({ rsvp, votes = {}, ...plan }: Plan): boolean {
  const ids = Object.keys(rsvp);
  return ids.length === 2 && ids.every((id) => votes[id] && optionsOf(plan).every((_, i) => votes[id]?.[i]));
}

/** The time that suits people best, the first one if there are several. None, if it suits only who has proposed it, or has passed. */
export function winnerOf(meeting: Pick<Meeting, 'creator' | 'counterProposal'> & Plan): PeriodJson | undefined {
  const { creator, counterProposal, rsvp, votes = {}, timezone = berlin } = meeting;
  const guests = Object.keys(rsvp).filter((id) => id !== (counterProposal?.initiator ?? creator));
  const count = (vote: VoteJson, i: number) => guests.filter((id) => votes[id]?.[i] === vote).length;
  const scores = optionsOf(meeting).map((it, i) =>
    latestStart(it, timezone) > clock.now() ? suitability(count('YES', i), count('MAYBE', i)) : 0,
  );
  const best = Math.max(...scores, 0);
  return best ? optionsOf(meeting)[scores.indexOf(best)] : undefined;
}

/**
 * What a meeting becomes at one of the times that were voted on: who has voted for it, or chooses it, has said yes. Who has voted without
 * a choice for it cannot come.
 */
export function fixedAt(meeting: Plan, period: PeriodJson, chooser?: string): Pick<Meeting, 'period' | 'rsvp' | 'counterProposal'> {
  const { periodCollection, rsvp, votes = {} } = meeting;
  const index = periodCollection?.periods.map(keyOf).indexOf(keyOf(period)) ?? -1;
  const replyOf = (id: string): VoteJson => {
    const vote = votes[id]?.[index];
    if (vote && vote !== 'NONE') return vote;
    if (id === chooser) return 'YES';
    return vote ? 'NO' : 'NONE';
  };
  return { period, rsvp: Object.fromEntries(Object.keys(rsvp).map((id) => [id, replyOf(id)])), counterProposal: undefined };
}

export function keyOf(period: PeriodJson): string {
  return Period.fromJson(period).key;
}

/** Whether a meeting takes place at this time, or is voted on with these. A request whose answer was lost comes again. */
export function hasTimes(meeting: Plan, periods: readonly PeriodJson[]): boolean {
  const { period } = meeting;
  return (period ? [period] : optionsOf(meeting)).map(keyOf).join() === periods.map(keyOf).join();
}

/** Whether two people take part in the same meeting, and so see each other's names. */
export function haveMeeting({ meeting }: Pick<World, 'meeting'>, accountId: string, other: string): boolean {
  return [...meeting.values()].some(({ rsvp }) => accountId in rsvp && other in rsvp);
}
