import { inject, Injectable } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { VendorQueryService } from '@repositories/search/vendor-query.service';
import { first, firstValueFrom, map, of, tap } from 'rxjs';
import type { Employer, Speaker } from './onboard-step';

/** What newcomers can say to be in an event. What cannot be read is left out. */
@Injectable({ providedIn: 'root' })
export class RolesService {
  private readonly profiles = inject(OrgProfileService);
  private readonly vendors = inject(VendorQueryService);

  /** The exhibitors whose staff people join by themselves. */
  employers(orgId: string): Promise<readonly Employer[]> {
    const search = this.vendors.queryBuilder(orgId, 'first-run');
    const all = search.start({ isSelfSelect: true, limit: 100 }).pipe(
      tap(({ isStatusPartial }) => isStatusPartial && search.more()),
      first(({ isLoading }) => !isLoading),
    );
    return firstValueFrom(all.pipe(map(({ array }) => array)));
  }

  /** The speakers that the backend suggests. */
  speakers(orgId: string, profileIds: readonly string[] = []): Promise<readonly Speaker[]> {
    const ids = profileIds.map((id) => OrgProfileId.make(orgId, id));
    const read = ids.length ? this.profiles.orgProfileProjectionArray(ids, true) : of([]);
    return firstValueFrom(
      read.pipe(
        first((people) => people.every((it) => it)),
        map((people) => people.flatMap((it) => (it?.isNormal() ? [it] : []))),
      ),
    );
  }
}
