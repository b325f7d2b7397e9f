import type { Period } from '@core/time/period.api';
import type { ReferenceDate } from '@core/time/reference-date';
import { suitability } from '@repositories/ballot/ballot';
import { type BallotModel, Vote } from '@repositories/ballot/period-ballot.service';
import type { ContactModel } from '@repositories/contact/contact.service';
import { EventState } from '@repositories/event/event-readers';
import type { EventModel } from '@repositories/event/event.service';
import { MeetingReply } from '@repositories/event/read-meeting';
import { hasBegun } from '@repositories/event/meeting-rules';
import { isPollEnded, isPollRunning, type MeetingStatus, replyOf } from '@repositories/event/meeting-status';

export interface TimePollOptionView {
  readonly period: Period;
  /** How many can come for certain. */
  readonly certain: number;
  readonly perhaps: number;
  /** The chosen time or, before one is chosen, the one that suits people better than any other. */
  readonly isWinning: boolean;
  /** The user decides on the time, and this one is still to come. */
  readonly canChoose: boolean;
  /** Who has given which vote, or has answered how since it was chosen. Whoever has voted before it came is listed while that can change. */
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
  /** Nobody but who has proposed the times can come at any that is left, and nobody is left to vote. */
  readonly isHopeless: boolean;
  readonly canVote: boolean;
  /** On every time that can still be chosen. */
  readonly hasVoted: boolean;
  readonly canDecline: boolean;
  /** The user can change the times. */
  readonly canEdit: boolean;
}

/** Undefined if there was nothing to vote on, or the meeting takes place at another time. */
export function timePoll(
  event: EventModel,
  ballot: BallotModel,
  contacts: ReadonlyMap<string, ContactModel>,
  { now }: ReferenceDate,
  accountId = '',
  status?: MeetingStatus,
): TimePollView | undefined {
  const { period, eventState, iAmAdmin, rsvp, creator, counterProposal } = event;
  const members = [...rsvp.keys()];
  const canVote = isPollRunning(event) && ballot.isOpen;
  const canChoose = !period && iAmAdmin && eventState !== EventState.CANCELED;
  const isChosen = (option: Period) => !!period && option.equals(period);
  if (period && (ballot.roaster.length < 2 || !ballot.roaster.some(isChosen))) return undefined;
  const voters = members.filter((id) => ballot.hasVoted(id));
  const peopleFor = (option: Period, vote: Vote) =>
    isChosen(option)
      ? members.filter((id) => vote !== Vote.NONE && voteOf(replyOf(event, id)) === vote)
      : voters.filter((id) => ballot.getVote(id, option) === vote);
  const ableAt = (option: Period) => [...peopleFor(option, Vote.YES), ...peopleFor(option, Vote.MAYBE)];
  const counts = ballot.roaster.map((option) => ({
    certain: peopleFor(option, Vote.YES).length,
    perhaps: peopleFor(option, Vote.MAYBE).length,
  }));
  const scores = counts.map(({ certain, perhaps }) => suitability(certain, perhaps));
  const guests = members.filter((id) => id !== (counterProposal?.initiator ?? creator));
  const isSettled = isPollEnded(event) || (canVote && guests.every((id) => ballot.hasVotedOnAll(id, now)));
  const most = Math.max(...scores);
  const isLeading = (score: number) => score > 0 && score === most && scores.indexOf(most) === scores.lastIndexOf(most);
  return {
    memberCount: members.length,
    options: ballot.roaster.map((option, i) => ({
      period: option,
      ...counts[i]!,
      isWinning: period ? isChosen(option) : isLeading(scores[i]!),
      canChoose: canChoose && !hasBegun(option, now),
      votes: [Vote.YES, Vote.MAYBE, Vote.NO, ...(canVote ? [Vote.NONE] : [])].flatMap((vote) => {
        const people = peopleFor(option, vote);
        return people.length ? { vote, people: people.map((id) => ({ accountId: id, contact: contacts.get(id) })) } : [];
      }),
    })),
    isDecided: !!period,
    isHopeless: isSettled && !ballot.roaster.some((it) => !hasBegun(it, now) && ableAt(it).some((id) => guests.includes(id))),
    canVote,
    hasVoted: ballot.hasVotedOnAll(accountId, now),
    canDecline: canVote && (status === 'VOTE' || status === 'VOTED'),
    canEdit: iAmAdmin && isPollRunning(event),
  };
}

function voteOf(reply: MeetingReply | undefined): Vote {
  return Vote.fromJson(MeetingReply.toJson(reply ?? MeetingReply.NONE));
}
