import { Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import type { OrgAdminActionTarget } from './org-admin-action-target.api';

/** Leads to a setting: open its page, and call `scrollTo`. The anchor of the setting scrolls as soon as it is there. */
@Injectable({ providedIn: 'root' })
export class OrgAdminHelpAnchorScrollService {
  /** Which setting still waits to be shown. */
  readonly orgAdminActionTarget = new BehaviorSubject<OrgAdminActionTarget | undefined>(undefined);

  scrollTo(target: OrgAdminActionTarget): void {
    this.orgAdminActionTarget.next(target);
  }

  reset(): void {
    this.orgAdminActionTarget.next(undefined);
  }
}
