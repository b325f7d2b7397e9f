import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { ReloadService } from '@core/session/reload.service';
import { firstValueFrom } from 'rxjs';
import { WhitelabelConfigService } from './whitelabel-config.service';
import { whitelabelApi } from './whitelabel.api';

/** Shows the app in the branded edition of another agency, until the next login. */
@Injectable({ providedIn: 'root' })
export class OverrideWhitelabelService {
  private readonly http = inject(HttpApiCallService);
  private readonly config = inject(WhitelabelConfigService);
  private readonly reload = inject(ReloadService);

  /** Loads the page anew, without an agency in the general edition. Resolves to false if the agency has no edition. */
  async setWhitelabel(agencyId?: string): Promise<boolean> {
    if (agencyId) {
      const reply = await firstValueFrom(this.http.post(whitelabelApi.read, { agencyIdList: [agencyId], source: false }));
      const found = reply.success ? reply.whitelabelById[agencyId] : undefined;
      if (!found?.success) return false;
      this.config.saveForNextLoad(found.model);
    } else {
      this.config.saveForNextLoad();
    }
    this.reload.load(location.href);
    return true;
  }
}
