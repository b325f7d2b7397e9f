import { type ById, call, type ChannelMessageJson } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { PeriodJson } from '@core/time/period.api';
import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** What somebody thinks of one of the options. */
export const Vote = stringEnum('Vote', ['NONE', 'YES', 'MAYBE', 'NO'], 'NONE');
export type Vote = EnumValue<typeof Vote>;
export type VoteJson = ReturnType<typeof Vote.toJson>;

/** What is voted on. */
export type BallotType = 'PERIOD';

/** The votes on the time of a meeting. */
export interface BallotJson {
  readonly eventId: string;
  readonly mtime: number;
  readonly ballotType: BallotType;
  readonly isOpen: boolean;
  /** The options. */
  readonly roaster: readonly PeriodJson[];
  /** For each option the votes by account id. Who has not voted on it is missing. */
  readonly votes: readonly Readonly<Record<string, VoteJson>>[];
}

interface OfEvent {
  readonly eventId: string;
  readonly ballotType: BallotType;
}

interface Changed {
  readonly ballot: BallotJson;
  readonly channel?: readonly ChannelMessageJson[];
}

export const ballotApi = {
  names: { id: 'eventId', byId: 'ballotById', one: 'ballot' },
  read: call<{ readonly eventIdList: readonly string[] }, { readonly ballotById: ById<BallotJson> }>()({
    url: '/api/v1/ballot/read',
    log: 'Read ballots',
    reasonEnum: reasonEnum('ReadBallotReason'),
    payload: ['ballotById'],
  }),
  /** One vote for each option. The options come along, so that no vote counts for another one than the user has seen. */
  vote: call<OfEvent & { readonly roasterJson: readonly PeriodJson[]; readonly votes: readonly VoteJson[] }, Changed>()({
    url: '/api/v1/ballot/vote',
    log: 'Ballot vote',
    reasonEnum: reasonEnum('VoteBallotReason', ['BALLOT_CLOSED', 'BALLOT_CHANGED']),
    payload: ['ballot'],
  }),
  /** Declines all options. */
  reject: call<OfEvent & { readonly rejectionReason: string; readonly personalMessage: string }, Changed>()({
    url: '/api/v1/ballot/reject',
    log: 'Ballot reject',
    reasonEnum: reasonEnum('RejectBallotReason', ['BALLOT_CLOSED']),
    skipRetry: true,
    payload: ['ballot'],
  }),
};
