import type { Period } from '@core/time/period.api';
import type { ReferenceDate } from '@core/time/reference-date';
import { type BallotModel, Vote } from '@repositories/ballot/period-ballot.service';
import type { ContactModel } from '@repositories/contact/contact.service';
import { EventState } from '@repositories/event/event-fields';
import type { EventModel } from '@repositories/event/event.service';
import { hasBegun } from '@repositories/event/meeting-rules';
import { isPollRunning, type MeetingStatus } from '@repositories/event/meeting-status';

export interface TimePollOptionView {
  readonly period: Period;
  /** How many can come, for certain or perhaps. */
  readonly total: number;
  /** The chosen time or, before one is chosen, the one that suits more people than any other. */
  readonly isWinning: boolean;
  /** The user decides on the time, and this one is still to come. */
  readonly canChoose: boolean;
  /** Who has given which vote. Those who have not voted on any time are not among them. */
  readonly votes: readonly { readonly vote: Vote; readonly people: readonly VoterView[] }[];
}

export interface VoterView {
  readonly accountId: string;
  readonly contact?: ContactModel;
}

export interface TimePollView {
  /** How many are asked. */
  readonly memberCount: number;
  readonly options: readonly TimePollOptionView[];
  /** A time was chosen. */
  readonly isDecided: boolean;
  readonly canVote: boolean;
  /** On every time that can still be chosen. */
  readonly hasVoted: boolean;
  readonly canDecline: boolean;
  /** The user can change the times. */
  readonly canEdit: boolean;
}

/** Undefined if there was nothing to vote on. */
export function timePoll(
  event: EventModel,
  ballot: BallotModel,
  contacts: ReadonlyMap<string, ContactModel>,
  { now }: ReferenceDate,
  accountId = '',
  status?: MeetingStatus,
): TimePollView | undefined {
  const { period, eventState, iAmAdmin, rsvp } = event;
  const members = [...rsvp.keys()];
  if (period && ballot.roaster.length < 2) return undefined;
  const canVote = isPollRunning(event) && ballot.isOpen;
  const canChoose = !period && iAmAdmin && eventState !== EventState.CANCELED;
  const voters = members.filter((id) => ballot.hasVoted(id));
  const totals = ballot.roaster.map((option) => {
    const count = ballot.count(option, members);
    return count[Vote.YES] + count[Vote.MAYBE];
  });
  const most = Math.max(...totals);
  const isLeading = (total: number) => total > 0 && total === most && totals.indexOf(most) === totals.lastIndexOf(most);
  return {
    memberCount: members.length,
    options: ballot.roaster.map((option, i) => ({
      period: option,
      total: totals[i]!,
      isWinning: period ? option.equals(period) : isLeading(totals[i]!),
      canChoose: canChoose && !hasBegun(option, now),
      votes: [Vote.YES, Vote.MAYBE, Vote.NO, Vote.NONE].flatMap((vote) => {
        const people = voters.filter((id) => ballot.getVote(id, option) === vote);
        return people.length ? { vote, people: people.map((id) => ({ accountId: id, contact: contacts.get(id) })) } : [];
      }),
    })),
    isDecided: !!period,
    canVote,
    hasVoted: ballot.hasVotedOnAll(accountId, now),
    canDecline: canVote && (status === 'VOTE' || status === 'VOTED'),
    canEdit: iAmAdmin && isPollRunning(event),
  };
}
