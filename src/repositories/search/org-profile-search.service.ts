import { inject, Injectable } from '@angular/core';
import { FeatureService } from '@core/features/feature.service';
import type { Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { searchBuilder } from '@core/store/incremental-search';
import { map, type Observable } from 'rxjs';
import { type OrgProfileProjection, OrgProfileService } from '../org-profile/org-profile.service';
import { emptyProfileQuery, type OrgProfileSearchQuery, type ProfilesReply, searchApi, withDefaults } from './search.api';

/** Finds participants and speakers. */
@Injectable({ providedIn: 'root' })
export class OrgProfileSearchService {
  private readonly http = inject(HttpApiCallService);
  private readonly features = inject(FeatureService);
  private readonly profiles = inject(OrgProfileService);

  private readonly current = (found: readonly OrgProfileProjection[]) => this.profiles.current(found);

  readonly searchBuilder = searchBuilder((orgId: string, query: OrgProfileSearchQuery, cursor) => {
    const call = this.features.esOrgProfile.isEnabled ? searchApi.profiles : searchApi.profilesV1;
    return this.page(orgId, this.http.post(call, { ...withDefaults(emptyProfileQuery, query), orgId, cursor }));
  }, this.current);

  private readonly participantLists = searchBuilder(
    (orgId: string, { limit = emptyProfileQuery.limit }: { readonly limit?: number }, cursor) =>
      this.page(orgId, this.http.post(searchApi.participants, { orgId, limit, cursor: cursor ?? '' })),
    this.current,
  );

  /** Everybody who takes part: `participants(orgId).start({})`. */
  participants(orgId: string) {
    return this.participantLists(orgId, 'all');
  }

  private page(orgId: string, answer: Observable<Reply<ProfilesReply, string>>) {
    return answer.pipe(map((reply) => (reply.success ? { ...reply, results: this.profiles.put(orgId, reply.profiles, reply) } : reply)));
  }
}
