/*
 * Waits for a person's profile, writes the name as a vCard and gives it to the save service as a
 * file. `vCard` itself needs no services, so it can be tested alone.
 */
import { inject, Injectable } from '@angular/core';
import { contentLine } from '@core/files/content-line';
import { SaveFileService } from '@core/files/save-file.service';
import type { OrgProfileId } from '@core/ids/org-ids';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { filter, firstValueFrom } from 'rxjs';
import { ErrorNotificationService } from '../error-notification/error-notification.service';
import { downloadFailed } from './http-file-download.service';

const MIME_TYPE = 'text/x-vcard';

@Injectable({ providedIn: 'root' })
export class VcfImplementationService {
  private readonly profiles = inject(OrgProfileService);
  private readonly files = inject(SaveFileService);
  private readonly errors = inject(ErrorNotificationService);

  async shareContact(orgProfileId: OrgProfileId): Promise<void> {
    // Skips empty values until the profile is there. `firstValueFrom` rejects if the stream ends
    // without one.
    const profile = await firstValueFrom(this.profiles.orgProfileModel(orgProfileId, true).pipe(filter((it) => !!it)));
    // Such a profile gives a popup and no file.
    if (!profile.isNormal()) return void this.errors.showErrorPopup(downloadFailed);
    await this.files.save('contact.vcf', new Blob([vCard(profile)], { type: MIME_TYPE }), MIME_TYPE);
  }
}

/** A contact of the address book that has only a name. */
export function vCard({ firstName, lastName }: { readonly firstName: string; readonly lastName: string }): string {
  // `N` takes the last name first and has five parts, of which three stay empty. `FN` drops empty
  // names before joining, so '' and 'Böhm' give 'Böhm' without a leading space.
  return [
    contentLine('BEGIN', 'VCARD'),
    contentLine('VERSION', '3.0'),
    contentLine('N', lastName, firstName, '', '', ''),
    contentLine('FN', [firstName, lastName].filter(Boolean).join(' ')),
    contentLine('END', 'VCARD'),
  ].join('');
}
