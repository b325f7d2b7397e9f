import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { followMutation } from '@core/store/mutation';
import { blockApi } from './block.api';

/** The accounts that the user has blocked. */
@Injectable({ providedIn: 'root' })
export class BlockService {
  private readonly http = inject(HttpApiCallService);

  blockByAccountId(accountId: string) {
    return followMutation(
      this.http.post(blockApi.update, { blockAccounts: [accountId], unblockAccounts: [], blockProfiles: [], unblockProfiles: [] }),
      () => undefined,
    );
  }
}
