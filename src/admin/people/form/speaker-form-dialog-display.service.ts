import { inject, Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import type { Observable } from 'rxjs';
import { PersonFormDialogDisplayService } from './person-form-dialog-display.service';
import { speakerForm } from './person-form-kind';

/** Opens the form in which organisers edit a speaker. */
@Injectable({ providedIn: 'root' })
export class SpeakerFormDialogDisplayService {
  private readonly people = inject(PersonFormDialogDisplayService);

  /** Without a profile, the form is for a new speaker. The dialog's result is whether anything was saved. */
  show(orgId: string, orgProfileId?: OrgProfileId): { afterClosed(): Observable<boolean | undefined> } {
    return this.people.open({ orgId, orgProfileId, kind: speakerForm });
  }
}
