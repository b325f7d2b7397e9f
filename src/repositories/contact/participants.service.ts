import { inject, Injectable } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { known } from '@core/store/absence';
import { combineLatest, map, type Observable, of, switchMap } from 'rxjs';
import { type OrgProfileProjection, OrgProfileService } from '../org-profile/org-profile.service';
import { ProfileIdResolverService } from './profile-id-resolver.service';

/** The profiles in an event, by account: null for those who do not take part. Accounts of which that is not known are absent. */
export type Participants = ReadonlyMap<string, OrgProfileProjection | null>;

/** Finds out who of some accounts takes part in an event. */
@Injectable({ providedIn: 'root' })
export class ParticipantsService {
  private readonly profileIds = inject(ProfileIdResolverService);
  private readonly profiles = inject(OrgProfileService);

  participants(orgId: string, accountIds: readonly string[]): Observable<Participants> {
    if (!accountIds.length) return of(new Map());
    return combineLatest(accountIds.map((id) => this.participant(orgId, id))).pipe(
      map((found) => new Map(accountIds.flatMap((id, i) => (found[i] === undefined ? [] : [[id, found[i]]])))),
    );
  }

  private participant(orgId: string, accountId: string): Observable<OrgProfileProjection | null | undefined> {
    return this.profileIds.knownProfileId(accountId).pipe(
      switchMap((profileId) =>
        profileId
          ? this.profiles.orgProfileProjection(OrgProfileId.make(orgId, profileId), true).pipe(
              map(known),
              map((profile) => profile && (profile.isNormal() ? profile : null)),
            )
          : of(profileId as null | undefined),
      ),
    );
  }
}
