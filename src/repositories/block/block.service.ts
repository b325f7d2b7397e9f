import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import type { Mutation } from '@core/store/entity-store';
import { followMutation } from '@core/store/mutation';
import type { StatusArray } from '@core/store/status-array';
import { EMPTY, type Observable } from 'rxjs';
import { blockApi, type BlockedAccountJson, type BlockedProfileJson, type BlockMutation, type BlockUserJson } from './block.api';

/** Whom the user has blocked. */
@Injectable({ providedIn: 'root' })
export class BlockService {
  private readonly http = inject(HttpApiCallService);

  /** The blocked accounts and profiles. All pages are read. */
  readonly listFirst: Observable<StatusArray<BlockedAccountJson | BlockedProfileJson>> = EMPTY;
  /** Account ids. */
  readonly blockedAccounts: Observable<ReadonlySet<string>> = EMPTY;
  /** Profile ids. */
  readonly blockedProfiles: Observable<ReadonlySet<string>> = EMPTY;

  /** Undefined until it is known. */
  isAnyBlocked(_users: readonly BlockUserJson[]): Observable<boolean | undefined> {
    return EMPTY;
  }

  /** `isSpam` also reports the person as a sender of spam. */
  blockByAccountId(accountId: string, _isSpam = false): Observable<Mutation<undefined>> {
    return this.update({ blockAccounts: [accountId] });
  }

  blockByProfileId(profileId: string, _isSpam = false): Observable<Mutation<undefined>> {
    return this.update({ blockProfiles: [profileId] });
  }

  update(mutation: Partial<BlockMutation>): Observable<Mutation<undefined>> {
    const unchanged = { blockAccounts: [], unblockAccounts: [], blockProfiles: [], unblockProfiles: [] };
    return followMutation(this.http.post(blockApi.update, { ...unchanged, ...mutation }), () => undefined);
  }
}
