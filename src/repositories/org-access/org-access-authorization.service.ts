import { Injectable } from '@angular/core';
import type { JoinOrgAuthJson } from '../organization/organization.api';

/** What lets the user into events that they are about to join. It is sent with reads, and never leaves the page's memory. */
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
