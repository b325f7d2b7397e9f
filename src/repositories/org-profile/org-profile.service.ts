import { inject, Injectable } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { AccountJwt } from '@core/session/jwt';
import { entityService, ModelOf } from '@core/store/entity-service';
import { map, type Observable, of, tap } from 'rxjs';
import type { JoinOrgAuthJson } from '../organization/organization.api';
import { orgProfileApi } from './org-profile.api';

/** The participants of events. */
@Injectable({ providedIn: 'root' })
export class OrgProfileService extends entityService({
  name: 'orgProfile',
  id: OrgProfileId,
  api: orgProfileApi,
  empty: { profileId: '', mtime: 0 },
  model: ({ tickets = [], category }) => ({ tickets, category: category || undefined }),
}) {
  private readonly auth = inject(AuthPersistenceService);
  private readonly http = inject(HttpApiCallService);

  /** Makes the user a participant, with the invitation, ticket or code that lets them in. Answers once. */
  join(orgId: string, auth: JoinOrgAuthJson) {
    return this.http.post(orgProfileApi.join, { orgId, auth }).pipe(
      tap((reply) => {
        if (reply.success) this.put(orgId, [reply.profile], reply);
      }),
    );
  }

  /** The user as a participant of the event; false for everybody else, nothing while it is not known. */
  ownProfileModelIf(orgId: string, load: boolean): Observable<OrgProfileModel | false | undefined> {
    const jwt = this.auth.getAuth();
    if (!(jwt instanceof AccountJwt)) return of(false as const);
    return this.orgProfileModel(OrgProfileId.make(orgId, jwt.profileId), load).pipe(
      map((profile) => (profile?.isSpecialNetwork() ? undefined : profile && profile.isNormal() && profile)),
    );
  }
}

export type OrgProfileModel = ModelOf<OrgProfileService>;
