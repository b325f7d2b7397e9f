import { inject, Injectable } from '@angular/core';
import { orgExportPaths } from '@core/files/org-export.api';
import type { OrgProfileId } from '@core/ids/org-ids';
import { OrgExportDownloadService } from './org-export-download.service';

/** The archives that organisers download. Each method tells the user when it fails. */
@Injectable({ providedIn: 'root' })
export class OrgArchiveFileDownloadService {
  private readonly exports = inject(OrgExportDownloadService);

  downloadOrgYaml(orgId: string): Promise<void> {
    return this.exports.download(orgId, orgExportPaths.organization, 'organization.yaml');
  }

  downloadSpeakerZip(orgId: string): Promise<void> {
    return this.exports.download(orgId, orgExportPaths.speakerPhotos, 'speakers.zip');
  }

  downloadSelectedSpeakerZip(orgId: string, profiles: readonly Pick<OrgProfileId, 'profileId'>[]): Promise<void> {
    const selection = profiles.map(({ profileId }) => profileId);
    return this.exports.download(orgId, orgExportPaths.speakerPhotos, 'speakers.zip', { selection });
  }

  downloadLectureZip(orgId: string): Promise<void> {
    return this.exports.download(orgId, orgExportPaths.lecturePhotos, 'sessions.zip');
  }

  downloadVendorZip(orgId: string): Promise<void> {
    return this.exports.download(orgId, orgExportPaths.vendorPhotos, 'partners.zip');
  }
}
