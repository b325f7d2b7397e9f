import { inject, Injectable } from '@angular/core';
import { FeatureService } from '@core/features/feature.service';
import { OrgProfileId } from '@core/ids/org-ids';
import { ReplyExtras } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { IncrementalSearch } from '@core/store/incremental-search';
import { memoizeSelector } from '@core/store/memoize-selector';
import { map } from 'rxjs';
import { OrgProfileService } from '../org-profile/org-profile.service';
import { OrgProfileSearchQuery, ProfilesReply, searchApi } from './search.api';

/** Finds participants and speakers; those found are in the store. */
@Injectable({ providedIn: 'root' })
export class OrgProfileSearchService {
  private readonly http = inject(HttpApiCallService);
  private readonly features = inject(FeatureService);
  private readonly profiles = inject(OrgProfileService);

  readonly searchBuilder = memoizeSelector(
    { nargs: 2, arg: 'string', limit: 20 },
    (orgId: string, _queryId: string) =>
      new IncrementalSearch((query: OrgProfileSearchQuery, cursor: string | null) => {
        const call = this.features.esOrgProfile.isEnabled ? searchApi.profiles : searchApi.profilesV1;
        return this.http
          .post(call, { ...query, orgId, cursor })
          .pipe(map((reply) => (reply.success ? this.page(orgId, reply) : undefined)));
      }),
  );

  main(orgId: string) {
    return this.searchBuilder(orgId, 'main');
  }

  /** Everybody who takes part: `participants(orgId).start({})`. */
  readonly participants = memoizeSelector(
    { nargs: 1, arg: 'string', limit: 5 },
    (orgId: string) =>
      new IncrementalSearch((query: { readonly limit?: number }, cursor: string | null) =>
        this.http
          .post(searchApi.participants, { ...query, orgId, cursor })
          .pipe(map((reply) => (reply.success ? this.page(orgId, reply) : undefined))),
      ),
  );

  private page(orgId: string, reply: ProfilesReply & ReplyExtras) {
    this.profiles.put(orgId, reply.profiles, reply);
    const results = reply.profiles.map(({ profileId }) => ({ orgProfileId: OrgProfileId.make(orgId, profileId) }));
    return { ...reply, results };
  }
}
