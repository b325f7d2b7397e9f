import { inject, Injectable } from '@angular/core';
import { MessageType } from '@core/messages/message-type.api';
import { LoginService } from '@core/session/login.service';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { ballotOf } from './ballot';
import { ballotApi, type BallotJson, Vote, type VoteJson } from './ballot.api';

/** The votes on the time of a meeting, by the meeting's id. */
@Injectable({ providedIn: 'root' })
export class PeriodBallotService extends entityService({
  name: 'ballot',
  id: plainId,
  api: ballotApi,
  empty: { eventId: '', mtime: 0, ballotType: 'PERIOD', isOpen: false, roaster: [], votes: [] },
  model: (json) => ballotOf(json),
  readRequest: (eventIdList) => ({ eventIdList }),
  reloadOn: [[MessageType.BALLOT_MINOR, MessageType.BALLOT_MAJOR], ({ eventId }: { readonly eventId: string }) => [eventId]],
}) {
  private readonly login = inject(LoginService);

  /** Takes one vote for each option, in the order of the ballot. */
  vote(eventId: string, votes: readonly Vote[]) {
    const own = votes.map((it) => Vote.toJson(it));
    const request = { ballotType: 'PERIOD', roasterJson: this.optionsOf(eventId), votes: own } as const;
    return this.updateBy(ballotApi.vote, eventId, request, this.with(own));
  }

  /** Declines all options. */
  reject(eventId: string, personalMessage: string) {
    const request = { ballotType: 'PERIOD', rejectionReason: '', personalMessage } as const;
    return this.updateBy(ballotApi.reject, eventId, request, this.with(this.optionsOf(eventId).map(() => 'NO')));
  }

  /** What a ballot has with the user's votes. */
  private with(own: readonly VoteJson[]): Pick<BallotJson, 'votes'> {
    const accountId = this.login.accountId() ?? '';
    return { votes: own.map((vote) => (vote === 'NONE' ? {} : { [accountId]: vote })) };
  }

  /** The options that the user has seen. */
  private optionsOf(eventId: string) {
    return this.now(eventId)?.roasterJson() ?? [];
  }
}

export type BallotModel = ModelOf<PeriodBallotService>;
export { Vote };
