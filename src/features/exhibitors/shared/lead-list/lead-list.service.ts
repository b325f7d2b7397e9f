import { inject, Injectable } from '@angular/core';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { OrgProfileId, type OrgVendorId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import type { MediaItem } from '@repositories/media/media-list';
import { VendorService } from '@repositories/vendor/vendor.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { PortfolioDownloadService } from '@ui-kit/file-transfer/portfolio-download.service';
import { VendorCsvFileDownloadService } from '@ui-kit/file-transfer/vendor-csv-file-download.service';
import { isAllowed } from '@ui-kit/media/guard';
import { LeadListPermissionDialogService } from './lead-list-permission-dialog.service';

/** The participants whom an exhibitor may contact after the event. Each method tells the user when it fails. */
@Injectable({ providedIn: 'root' })
export class LeadListService {
  private readonly dialogs = inject(GenericDialogService);
  private readonly documents = inject(PortfolioDownloadService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly lists = inject(VendorCsvFileDownloadService);
  private readonly login = inject(LoginService);
  private readonly permissions = inject(LeadListPermissionDialogService);
  private readonly vendors = inject(VendorService);

  /** Adds the user to the list, or takes them off it. */
  async join(orgVendorId: OrgVendorId, isInLeadList: boolean): Promise<void> {
    await this.errors.follow(this.vendors.leadList(orgVendorId, isInLeadList));
  }

  /** Downloads the list for one of the exhibitor's admins. Organisers, who are not allowed to, read why. */
  async maybeDownloadLeadList(event: {
    readonly orgVendorId: OrgVendorId;
    readonly isAllowed: boolean;
    readonly chat: boolean;
    readonly profile: boolean;
  }): Promise<void> {
    const { orgVendorId, isAllowed, chat, profile } = event;
    if (!isAllowed) return this.refuse();
    const admin = OrgProfileId.make(orgVendorId.orgId, this.login.profileId()!);
    return this.lists.downloadLeadListCsv(admin, orgVendorId, { chat, profile }, SpreadsheetFormat.XLSX);
  }

  /** Downloads those who have written to this member of the exhibitor's staff. */
  downloadStaffLeadList(orgProfileId: OrgProfileId, orgVendorId: OrgVendorId): Promise<void> {
    return this.lists.downloadLeadListCsv(orgProfileId, orgVendorId, { chat: true, profile: false }, SpreadsheetFormat.XLSX);
  }

  /** Downloads a document of the exhibitor, with `requireOptIn` after asking whether the exhibitor may get in touch. */
  async downloadPortfolioItem(orgVendorId: OrgVendorId, item: MediaItem, requireOptIn: boolean): Promise<void> {
    if (requireOptIn && !(await isAllowed(() => this.permissions.maybeOpenPortfolioDialog(orgVendorId)))) return;
    return this.documents.download(item, orgVendorId.orgId);
  }

  private refuse(): void {
    this.dialogs.open({
      title: $localize`:@@vendor_detail_lib.lead_list_download.refused.title:Download not possible`,
      text: $localize`:@@vendor_detail_lib.lead_list_download.refused.text:Only company admins can download the company lead list`,
      submitButton: { label: $localize`:@@common_lib.dialog_actions.ok:OK` },
    });
  }
}
