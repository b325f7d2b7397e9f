import { inject, Injectable } from '@angular/core';
import { orgExportPaths, SpreadsheetFormat } from '@core/files/org-export.api';
import { OrgExportDownloadService } from './org-export-download.service';

type Spreadsheet = Exclude<keyof typeof orgExportPaths, 'organization' | `${string}Photos`>;

const names: Readonly<Record<Spreadsheet, string>> = {
  speakers: 'speakers',
  lectures: 'sessions',
  profiles: 'people',
  participants: 'participants',
  attendees: 'attendees',
  invites: 'invitations',
  vendors: 'partners',
  ticketCheckIns: 'check-ins',
};

/** The spreadsheets that organisers download. A selection has the ids of the rows. Each method tells the user when it fails. */
@Injectable({ providedIn: 'root' })
export class OrgCsvFileDownloadService {
  private readonly exports = inject(OrgExportDownloadService);

  downloadOrgSpeakerCsv(orgId: string, format: SpreadsheetFormat): Promise<void> {
    return this.download('speakers', orgId, format);
  }

  downloadSelectedOrgSpeakerCsv(orgId: string, profileIds: readonly string[], format: SpreadsheetFormat): Promise<void> {
    return this.download('speakers', orgId, format, profileIds);
  }

  downloadOrgLectureCsv(orgId: string, format: SpreadsheetFormat): Promise<void> {
    return this.download('lectures', orgId, format);
  }

  downloadOrgProfileCsv(orgId: string, profileIds: readonly string[], format: SpreadsheetFormat): Promise<void> {
    return this.download('profiles', orgId, format, profileIds);
  }

  downloadOrgParticipantCsv(orgId: string, format: SpreadsheetFormat): Promise<void> {
    return this.download('participants', orgId, format);
  }

  /** Who has a seat in which session. */
  downloadOrgAttendeeCsv(orgId: string, format: SpreadsheetFormat): Promise<void> {
    return this.download('attendees', orgId, format);
  }

  /** Without a selection, all invitations. */
  downloadOrgInviteCsv(orgId: string, inviteIds: readonly string[] | undefined, format: SpreadsheetFormat): Promise<void> {
    return this.download('invites', orgId, format, inviteIds);
  }

  downloadOrgVendorCsv(orgId: string, format: SpreadsheetFormat): Promise<void> {
    return this.download('vendors', orgId, format);
  }

  downloadTicketCheckInCsv(orgId: string, format: SpreadsheetFormat): Promise<void> {
    return this.download('ticketCheckIns', orgId, format);
  }

  private download(kind: Spreadsheet, orgId: string, format: SpreadsheetFormat, selection?: readonly string[]): Promise<void> {
    const filename = `${names[kind]}.${SpreadsheetFormat.getName(format).toLowerCase()}`;
    return this.exports.download(orgId, orgExportPaths[kind], filename, { selection }, format);
  }
}
