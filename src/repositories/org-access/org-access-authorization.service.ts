import { Injectable } from '@angular/core';
import type { JoinOrgAuthJson } from '../organization/organization.api';

/** The credentials for events that the user is about to join. They are sent with reads, and kept in memory only. */
@Injectable({ providedIn: 'root' })
export class OrgAccessAuthorizationService {
  private readonly auths = new Map<string, JoinOrgAuthJson>();

  getAuth(orgId: string): JoinOrgAuthJson | undefined {
    return this.auths.get(orgId);
  }

  setAuth(orgId: string, auth: JoinOrgAuthJson): void {
    this.auths.set(orgId, auth);
  }
}
