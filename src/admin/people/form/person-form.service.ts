/*
 * Opens the person form as a modal dialog for either kind, and for adding a speaker also waits
 * until it closes. Whether there is a new speaker is then asked of the dialog's component and of
 * the stored profile, not of the dialog's boolean result.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { longFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import { firstValueFrom } from 'rxjs';
import { PersonFormDialogComponent } from './person-form-dialog.component';
import { speakerForm } from './person-form-kind';
import type { PersonFormParams } from './person-form.view-model';

/** Opens the form in which organisers edit a person or a speaker. */
@Injectable({ providedIn: 'root' })
export class PersonFormService {
  private readonly dialogs = inject(DialogService);
  private readonly profiles = inject(OrgProfileService);

  open(data: PersonFormParams) {
    return this.dialogs.open<PersonFormDialogComponent, boolean>(PersonFormDialogComponent, { ...longFormDialog, isModal: true, data });
  }

  openSpeaker(orgProfileId: OrgProfileId): void {
    this.open({ orgId: orgProfileId.orgId, orgProfileId, kind: speakerForm });
  }

  /** Enters a new speaker. Resolves to undefined if none was created, or none is left. */
  async addSpeaker(orgId: string): Promise<OrgProfileId | undefined> {
    const dialog = this.open({ orgId, kind: speakerForm });
    // Held before the wait, so that the component can still be asked for the id afterwards.
    const { componentInstance } = dialog;
    // The default keeps this from rejecting if the stream completes without a value.
    await firstValueFrom(dialog.afterClosed(), { defaultValue: false });
    const id = componentInstance.savedId;
    // Without an id nothing is read, and `speaker` stays undefined.
    const speaker = id && (await firstValueFrom(this.profiles.orgProfileProjection(id, false)));
    return speaker?.isNormal() ? id : undefined;
  }
}
