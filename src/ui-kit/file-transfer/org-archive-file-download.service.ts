/*
 * Pairs each archive with its export path and file name, and leaves the request to the export
 * service. No method passes a spreadsheet format, so the form goes out without that field.
 */
import { inject, Injectable } from '@angular/core';
import { orgExportPaths } from '@core/files/org-export.api';
import { exportOptions, type GridSelection } from '@repositories/grid/grid-selection.api';
import { OrgExportDownloadService } from './org-export-download.service';

/** The archives that organisers download. Each method tells the user when it fails. */
@Injectable({ providedIn: 'root' })
export class OrgArchiveFileDownloadService {
  private readonly exports = inject(OrgExportDownloadService);

  downloadOrgYaml(orgId: string): Promise<void> {
    return this.exports.download(orgId, orgExportPaths.organization, 'organization.yaml');
  }

  downloadOrgVendorYaml(orgId: string): Promise<void> {
    return this.exports.download(orgId, orgExportPaths.sponsors, 'sponsor.yaml');
  }

  downloadSelectedSpeakerZip(orgId: string, selection?: GridSelection): Promise<void> {
    // The one archive here that can be narrowed down: the selection becomes the options of the
    // request. The other methods leave the options out, which sends an empty object.
    return this.exports.download(orgId, orgExportPaths.speakerPhotos, 'speakers.zip', exportOptions(selection));
  }

  downloadLectureZip(orgId: string): Promise<void> {
    return this.exports.download(orgId, orgExportPaths.lecturePhotos, 'sessions.zip');
  }

  downloadVendorZip(orgId: string): Promise<void> {
    return this.exports.download(orgId, orgExportPaths.vendorPhotos, 'partners.zip');
  }
}
