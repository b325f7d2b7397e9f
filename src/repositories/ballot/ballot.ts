import { Period } from '@core/time/period.api';
import { hasBegun } from '../event/meeting-rules';
import { type BallotJson, Vote } from './ballot.api';

/** How well a time suits people: the more can come the better, and of equally many, the more are certain. */
export function suitability(certain: number, perhaps: number): number {
  const all = certain + perhaps;
  return all + certain / (all + 1);
}

/** A ballot, and what can be asked of it. An option is found by its time, not by its identity. */
export function ballotOf({ eventId, ballotType, isOpen, roaster: options, votes: json }: BallotJson) {
  const roaster = options.map((it) => Period.fromJson(it));
  const votes = json.map((byAccount): ReadonlyMap<string, Vote> => {
    // Whoever has voted without an answer to this one has said no, as the form told them.
    return new Map(Object.entries(byAccount).map(([id, vote]) => [id, Vote.fromJson(vote === 'NONE' ? 'NO' : vote)]));
  });
  const votesOn = (option: Period) => {
    const index = roaster.findIndex((it) => it.equals(option));
    if (index < 0) throw new Error('not an option of the ballot');
    return votes[index] ?? new Map<string, Vote>();
  };
  const getVote = (id: string, option: Period) => votesOn(option).get(id) ?? Vote.NONE;
  const getVoteList = (id: string) => roaster.map((_, i) => votes[i]?.get(id) ?? Vote.NONE);
  const hasVoted = (id: string) => votes.some((it) => it.has(id));

  return {
    eventId,
    ballotType,
    /** Votes are still accepted. */
    isOpen,
    /** The options, in their order. */
    roaster,
    /** For each option the votes by account id. */
    votes,
    getVote,
    getVoteList,
    /** How many have given each vote; with account ids, only theirs count. */
    count(option: Period, accountIds?: readonly string[]): Readonly<Record<Vote, number>> {
      const cast = [...votesOn(option)].flatMap(([id, vote]) => (!accountIds || accountIds.includes(id) ? vote : []));
      return Object.fromEntries(Vote.values.map((vote) => [vote, cast.filter((it) => it === vote).length])) as Record<Vote, number>;
    },
    hasVoted,
    /** Also on the times that came after a vote, as far as they can still be chosen. */
    hasVotedOnAll: (id: string, now: Date) => hasVoted(id) && roaster.every((it, i) => votes[i]?.has(id) || hasBegun(it, now)),
    listAcceptableFor: (id: string) => roaster.filter((option) => [Vote.YES, Vote.MAYBE].some((it) => it === getVote(id, option))),
    roasterJson: () => options,
  };
}
