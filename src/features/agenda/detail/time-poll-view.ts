import type { Period } from '@core/time/period.api';
import { type BallotModel, Vote } from '@repositories/ballot/period-ballot.service';
import type { ContactModel } from '@repositories/contact/contact.service';
import type { EventModel } from '@repositories/event/event.service';
import { Reply } from '@repositories/event/meeting-fields';
import { EventState } from '@repositories/event/event-fields';
import { isPollRunning } from '../shared/reply-status';

export interface TimePollOptionView {
  readonly period: Period;
  /** How many can come, for certain or perhaps. */
  readonly total: number;
  /** The chosen time or, before one is chosen, the one that suits most people. */
  readonly isWinning: boolean;
  /** In the order of the voters. */
  readonly votes: readonly Vote[];
}

export interface TimePollView {
  readonly voters: readonly { readonly accountId: string; readonly contact?: ContactModel }[];
  readonly options: readonly TimePollOptionView[];
  /** A time was chosen. */
  readonly isDecided: boolean;
  readonly canVote: boolean;
  readonly hasVoted: boolean;
  readonly canDecline: boolean;
  /** The user decides on the time. */
  readonly canChoose: boolean;
}

/** Undefined if there was nothing to vote on. */
export function timePoll(
  event: EventModel,
  ballot: BallotModel,
  contacts: ReadonlyMap<string, ContactModel>,
  members: readonly string[],
  accountId = '',
): TimePollView | undefined {
  const { period, eventState, creator, rsvp } = event;
  if (period && ballot.roaster.length < 2) return undefined;
  const canVote = isPollRunning(event) && ballot.isOpen;
  const totals = ballot.roaster.map((option) => {
    const count = ballot.count(option, members);
    return count[Vote.YES] + count[Vote.MAYBE];
  });
  const winning = period ? ballot.roaster.findIndex((option) => option.equals(period)) : totals.indexOf(Math.max(1, ...totals));
  return {
    voters: members.map((id) => ({ accountId: id, contact: contacts.get(id) })),
    options: ballot.roaster.map((option, i) => ({
      period: option,
      total: totals[i]!,
      isWinning: i === winning,
      votes: members.map((id) => ballot.getVote(id, option)),
    })),
    isDecided: !!period,
    canVote,
    hasVoted: ballot.hasVoted(accountId),
    canDecline: canVote && creator !== accountId && rsvp.get(accountId) !== Reply.NO,
    canChoose: !period && event.iAmAdmin && eventState !== EventState.CANCELED,
  };
}
