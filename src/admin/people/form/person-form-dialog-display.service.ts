import { inject, Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { longFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import { map, type Observable } from 'rxjs';
import { PersonFormDialogComponent } from './person-form-dialog.component';
import { personForm, personFormForSpeakers } from './person-form-kind';
import type { PersonFormParams } from './person-form.view-model';

/** Opens the form in which organisers edit a person. */
@Injectable({ providedIn: 'root' })
export class PersonFormDialogDisplayService {
  private readonly dialogs = inject(DialogService);

  /** Without a profile, the form is for a new person. The dialog's result is whether anything was saved. */
  show(orgId: string, orgProfileId: OrgProfileId | undefined, isSpeakerForm: boolean): { afterClosed(): Observable<boolean | undefined> } {
    return this.open({ orgId, orgProfileId, kind: isSpeakerForm ? personFormForSpeakers : personForm });
  }

  open(data: PersonFormParams): { afterClosed(): Observable<boolean | undefined> } {
    const dialog = this.dialogs.open<PersonFormDialogComponent, boolean>(PersonFormDialogComponent, {
      ...longFormDialog,
      isModal: true,
      data,
    });
    const { componentInstance } = dialog;
    return { afterClosed: () => dialog.afterClosed().pipe(map((isSaved) => isSaved || componentInstance.hasSaved)) };
  }
}
