import { Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import type { OrgAdminActionTarget } from './org-admin-action-target.api';

/** Scrolls to a setting: open its page, and call `scrollTo`. The setting's anchor scrolls into view as soon as it is rendered. */
@Injectable({ providedIn: 'root' })
export class OrgAdminHelpAnchorScrollService {
  /** The setting that has yet to be scrolled to. */
  readonly orgAdminActionTarget = new BehaviorSubject<OrgAdminActionTarget | undefined>(undefined);

  scrollTo(target: OrgAdminActionTarget): void {
    this.orgAdminActionTarget.next(target);
  }

  reset(): void {
    this.orgAdminActionTarget.next(undefined);
  }
}
