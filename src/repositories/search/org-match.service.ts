import { inject, Injectable } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { searchBuilder } from '@core/store/incremental-search';
import { map } from 'rxjs';
import { type OrgProfileProjection, OrgProfileService } from '../org-profile/org-profile.service';
import { searchApi } from './search.api';

export interface ProfileMatch {
  readonly profile: OrgProfileProjection;
  /** How well the person fits the user, from 0 to 100. */
  readonly score: number;
}

/** Finds the people of an event who fit the user, by what they offer and seek. */
@Injectable({ providedIn: 'root' })
export class OrgMatchService {
  private readonly http = inject(HttpApiCallService);
  private readonly profiles = inject(OrgProfileService);

  private readonly lists = searchBuilder(
    (orgId: string, _: object) =>
      this.http.post(searchApi.matches, { orgId }).pipe(
        map((reply) => {
          // Visitors and administrators without a profile in the event fit nobody.
          if (!reply.success) return reply.reason === 'MatchOrgProfileReason.NOT_FOUND' ? { results: [] } : reply;
          const scores = new Map(reply.profiles.map(({ profileId, score }) => [OrgProfileId.make(orgId, profileId), score]));
          const found = this.profiles.put(orgId, reply.profiles, reply);
          return { results: found.map((profile): ProfileMatch => ({ profile, score: scores.get(profile.getId()) ?? 0 })) };
        }),
      ),
    (found: readonly ProfileMatch[]) => {
      const scores = new Map(found.map(({ profile, score }) => [profile.getId(), score]));
      return this.profiles
        .current(found.map(({ profile }) => profile))
        .pipe(map((now) => now.map((profile) => ({ profile, score: scores.get(profile.getId()) ?? 0 }))));
    },
  );

  /** All at once, best first: `orgMatchList(orgId).start({})`. */
  orgMatchList(orgId: string) {
    return this.lists(orgId, 'matches');
  }
}
