import { Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import { EMPTY, type Observable } from 'rxjs';

/** Opens the form in which organisers edit a speaker. */
@Injectable({ providedIn: 'root' })
export class SpeakerFormDialogDisplayService {
  /** Without a profile, the form is for a new speaker. The dialog's result is whether anything was saved. */
  show(_orgId: string, _orgProfileId?: OrgProfileId): { afterClosed(): Observable<boolean | undefined> } {
    return { afterClosed: () => EMPTY };
  }
}
