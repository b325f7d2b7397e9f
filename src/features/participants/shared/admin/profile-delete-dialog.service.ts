import { inject, Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { firstValueFrom } from 'rxjs';

export const lossText = $localize`:@@profile_admin_lib.delete.text:They lose their place in the event and in its sessions. This cannot be undone.`;

/** Asks whether a person is to be deleted from the event, and does it. */
@Injectable({ providedIn: 'root' })
export class ProfileDeleteDialogService {
  private readonly deletion = inject(DeletionService);
  private readonly profiles = inject(OrgProfileService);

  /** Whether the person is deleted now. */
  async ask(orgProfileId: OrgProfileId, text = lossText): Promise<boolean> {
    const profile = await firstValueFrom(this.profiles.orgProfileProjection(orgProfileId, false));
    const name = profile?.isNormal() ? profile.fullName : '';
    const title = name
      ? $localize`:@@profile_admin_lib.delete.title:Delete ${name}:name: from this event?`
      : $localize`:@@profile_admin_lib.delete.title_without_name:Delete this person from this event?`;
    return this.deletion.ask({
      title,
      text,
      run: () => this.profiles.adminRemove(orgProfileId),
    });
  }
}
