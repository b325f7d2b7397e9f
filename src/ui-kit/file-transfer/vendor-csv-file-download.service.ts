import { inject, Injectable } from '@angular/core';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { type LeadListOptions, VendorAnalyticsType, vendorExportPaths, type VisitorListOptions } from '@core/files/vendor-export.api';
import type { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { OrgExportDownloadService } from './org-export-download.service';

/** The spreadsheets that exhibitors download. Each method tells the user when it fails. */
@Injectable({ providedIn: 'root' })
export class VendorCsvFileDownloadService {
  private readonly exports = inject(OrgExportDownloadService);

  /** Those who may be contacted. With `chat` alone, the list has those who have written to the given member of the staff. */
  downloadLeadListCsv(
    { orgId, profileId }: OrgProfileId,
    { vendorId }: OrgVendorId,
    include: Pick<LeadListOptions, 'chat' | 'profile'>,
    format: SpreadsheetFormat,
  ): Promise<void> {
    const options: LeadListOptions = { vendorId, profileId, chat: include.chat, profile: include.profile };
    return this.exports.download(
      orgId,
      vendorExportPaths.leads,
      filename(include.profile ? 'leads' : 'leads-from-chats', format),
      options,
      format,
    );
  }

  downloadVisitorCsv({ orgId, vendorId }: OrgVendorId, type: VendorAnalyticsType, format: SpreadsheetFormat): Promise<void> {
    const options: VisitorListOptions = { vendorId, type: VendorAnalyticsType.toJson(type) };
    const name = type === VendorAnalyticsType.AGGREGATED ? 'visitors-by-day' : 'visitors';
    return this.exports.download(orgId, vendorExportPaths.visitors, filename(name, format), options, format);
  }
}

function filename(name: string, format: SpreadsheetFormat): string {
  return `${name}.${SpreadsheetFormat.getName(format).toLowerCase()}`;
}
