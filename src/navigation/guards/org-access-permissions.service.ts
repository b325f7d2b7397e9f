import { Injectable } from '@angular/core';
import type { OrgAnonConfigModel } from '@repositories/anon-config/anon-config.service';
import { map, type OperatorFunction } from 'rxjs';

/** Why somebody may not see an event. */
export type OrgAccessReason = 'BEFORE_OPENING' | 'DISABLED' | 'MEMBERSHIP_REQUIRED';

export interface OrgAccessPermissions {
  readonly orgId: string;
  readonly isVisible: boolean;
  /** Why not. */
  readonly reason?: OrgAccessReason;
  /** A visitor without an account. */
  readonly isAnonymous: boolean;
  /** Such a visitor may get an account. */
  readonly isRegistrationEnabled: boolean;
}

/** What the user may see of an event. */
@Injectable({ providedIn: 'root' })
export class OrgAccessPermissionsService {
  /** Nothing without an event, and while it is loaded. */
  permissions(): OperatorFunction<string | undefined, OrgAccessPermissions | undefined> {
    return map(() => undefined);
  }

  /** The way by which an anonymous visitor came into the event; false for everybody else. */
  orgAnonConfigOrFalse(): OperatorFunction<string | undefined, OrgAnonConfigModel | false> {
    return map(() => false as const);
  }
}
