import { Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import { EMPTY, type Observable } from 'rxjs';

/** Opens the form in which organisers edit a person. */
@Injectable({ providedIn: 'root' })
export class PersonFormDialogDisplayService {
  /** Without a profile, the form is for a new person. The dialog's result is whether anything was saved. */
  show(
    _orgId: string,
    _orgProfileId: OrgProfileId | undefined,
    _isSpeakerForm: boolean,
  ): { afterClosed(): Observable<boolean | undefined> } {
    return { afterClosed: () => EMPTY };
  }
}
