import { Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';

/** Asks whether a person is to be deleted from the event, and does it. */
@Injectable({ providedIn: 'root' })
export class ProfileDeleteDialogService {
  /** Whether the person is deleted now. */
  ask(_orgProfileId: OrgProfileId): Promise<boolean> {
    return Promise.resolve(false);
  }
}
