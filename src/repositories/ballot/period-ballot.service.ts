import { inject, Injectable } from '@angular/core';
import { MessageType } from '@core/messages/message-type.api';
import { LoginService } from '@core/session/login.service';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { take } from 'rxjs';
import { ballotOf } from './ballot';
import { ballotApi, Vote } from './ballot.api';

/** The votes on the time of a meeting, by the meeting's id. */
@Injectable({ providedIn: 'root' })
export class PeriodBallotService extends entityService({
  name: 'ballot',
  id: plainId,
  api: ballotApi,
  empty: { eventId: '', mtime: 0, ballotType: 'PERIOD', isOpen: false, roaster: [], votes: [] },
  model: (json) => ballotOf(json, inject(LoginService).accountId()),
  readRequest: (eventIdList) => ({ eventIdList }),
  reloadOn: [[MessageType.BALLOT_MINOR, MessageType.BALLOT_MAJOR], ({ eventId }: { readonly eventId: string }) => [eventId]],
}) {
  /** Takes one vote for each option, in the order of the ballot. */
  vote(eventId: string, votes: readonly Vote[]) {
    const request = { ballotType: 'PERIOD', roasterJson: this.optionsOf(eventId), votes: votes.map((it) => Vote.toJson(it)) } as const;
    return this.updateBy(ballotApi.vote, eventId, request);
  }

  /** Declines all options. */
  reject(eventId: string, rejectionReason = '', personalMessage = '') {
    return this.updateBy(ballotApi.reject, eventId, { ballotType: 'PERIOD', rejectionReason, personalMessage });
  }

  /** The options that the user has seen. */
  private optionsOf(eventId: string) {
    let options: ReturnType<BallotModel['roasterJson']> = [];
    this.ballotModel(eventId, false)
      .pipe(take(1))
      .subscribe((ballot) => (options = ballot?.roasterJson() ?? []));
    return options;
  }
}

export type BallotModel = ModelOf<PeriodBallotService>;
export { Vote };
