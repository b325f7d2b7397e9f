import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { JoinOrgAuthJson } from '@repositories/organization/organization.api';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { firstValueFrom } from 'rxjs';

/** Leads a user into an event. Until there are questions to answer on the way, they join with the defaults. */
@Injectable({ providedIn: 'root' })
export class OnboardLibRouteService {
  private readonly http = inject(HttpApiCallService);

  gotoStartOrganization(orgId: string): Promise<void> {
    return this.gotoStartJoinOrgAuth(orgId, { orgId });
  }

  /** With the invitation, ticket or code that lets the user in. */
  async gotoStartJoinOrgAuth(orgId: string, auth: JoinOrgAuthJson): Promise<void> {
    await firstValueFrom(this.http.post(orgProfileApi.join, { orgId, auth }));
  }

  /** For a new account without an event. */
  async gotoStartNoOrganization(): Promise<void> {
    await Promise.resolve();
  }
}
