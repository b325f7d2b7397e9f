/*
 * Maps each spreadsheet to an export path, a file name and the options that the backend gets. Most
 * public methods go through `download`, which turns an optional selection into options; the two
 * that filter by something else call `export` directly. `export` is where all of them meet: it
 * builds the file name and passes the request on to the export service.
 */
import { inject, Injectable } from '@angular/core';
import { orgExportPaths, SpreadsheetFormat } from '@core/files/org-export.api';
import { exportOptions, type GridSelection, type OrgExportOptions } from '@repositories/grid/grid-selection.api';
import type { MeetingExportOptions } from '@repositories/event/event.api';
import type { EventType } from '@repositories/organization/event-type';
import type { PurchaseExportOptions } from '@repositories/purchase/purchase.api';
import { OrgExportDownloadService } from './org-export-download.service';

/**
 * The keys of `orgExportPaths` without the archives: `organization`, `sponsors` and those that end
 * in `Photos`. A new key that is not excluded here joins the type by itself, and `names` then does
 * not compile until it has an entry for it.
 */
type Spreadsheet = Exclude<keyof typeof orgExportPaths, 'organization' | 'sponsors' | `${string}Photos`>;

/**
 * File names without their ending. They can differ from the keys: `lectures` is saved as
 * `sessions`, and `vendors` as `partners`.
 */
const names: Readonly<Record<Spreadsheet, string>> = {
  speakers: 'speakers',
  lectures: 'sessions',
  profiles: 'people',
  participants: 'participants',
  attendees: 'attendees',
  invites: 'invitations',
  vendors: 'partners',
  ticketCheckIns: 'check-ins',
  spots: 'meeting-spots',
  bookings: 'bookings',
  purchases: 'purchase',
  meetingParticipants: 'meeting-participants',
};

/** The spreadsheets that organisers download. A selection has the ids of the records. Each method tells the user when it fails. */
@Injectable({ providedIn: 'root' })
export class OrgCsvFileDownloadService {
  private readonly exports = inject(OrgExportDownloadService);

  downloadSelectedOrgSpeakerCsv(orgId: string, selection: GridSelection | undefined, format: SpreadsheetFormat): Promise<void> {
    // The selection must be passed even if it is undefined, because the required `format` comes
    // after it. The private `download` has the two in the opposite order.
    return this.download('speakers', orgId, format, selection);
  }

  downloadOrgLectureCsv(orgId: string, format: SpreadsheetFormat): Promise<void> {
    return this.download('lectures', orgId, format);
  }

  downloadOrgProfileCsv(orgId: string, selection: GridSelection | undefined, format: SpreadsheetFormat): Promise<void> {
    return this.download('profiles', orgId, format, selection);
  }

  downloadOrgParticipantCsv(orgId: string, format: SpreadsheetFormat): Promise<void> {
    return this.download('participants', orgId, format);
  }

  /** Who has a seat in which session. */
  downloadOrgAttendeeCsv(orgId: string, format: SpreadsheetFormat): Promise<void> {
    return this.download('attendees', orgId, format);
  }

  /** Without a selection, all invitations. */
  downloadOrgInviteCsv(orgId: string, selection: GridSelection | undefined, format: SpreadsheetFormat): Promise<void> {
    return this.download('invites', orgId, format, selection);
  }

  downloadOrgVendorCsv(orgId: string, format: SpreadsheetFormat): Promise<void> {
    return this.download('vendors', orgId, format);
  }

  downloadTicketCheckInCsv(orgId: string, format: SpreadsheetFormat): Promise<void> {
    return this.download('ticketCheckIns', orgId, format);
  }

  /** When meeting spots are taken, and by whom. */
  downloadOrgSpotCsv(orgId: string, selection: GridSelection | undefined, format: SpreadsheetFormat): Promise<void> {
    return this.download('spots', orgId, format, selection);
  }

  /** The registrations by the booking form. */
  downloadOrgBookingCsv(orgId: string, format: SpreadsheetFormat): Promise<void> {
    return this.download('bookings', orgId, format);
  }

  /** The purchases of one kind. */
  downloadPurchaseCsv(orgId: string, purchaseType: PurchaseExportOptions['purchaseType'], format: SpreadsheetFormat): Promise<void> {
    // Goes past `download`, as the options hold the purchase type and not a selection of records.
    return this.export('purchases', orgId, format, { purchaseType });
  }

  /** Who takes part in the meetings of these types. */
  downloadOrgEventParticipantCsv(orgId: string, eventTypes: readonly EventType[], format: SpreadsheetFormat): Promise<void> {
    // The event types travel in the options too, so the list ends up in the JSON of the form.
    return this.export('meetingParticipants', orgId, format, { eventTypes });
  }

  private download(kind: Spreadsheet, orgId: string, format: SpreadsheetFormat, selection?: GridSelection): Promise<void> {
    // Without a selection, `exportOptions` gets undefined and decides what the request then
    // contains.
    return this.export(kind, orgId, format, exportOptions(selection));
  }

  private export(
    kind: Spreadsheet,
    orgId: string,
    format: SpreadsheetFormat,
    options: OrgExportOptions | PurchaseExportOptions | MeetingExportOptions,
  ): Promise<void> {
    // For `vendors` and a format whose name is `CSV`, this gives `partners.csv`.
    const filename = `${names[kind]}.${SpreadsheetFormat.getName(format).toLowerCase()}`;
    // The format is passed on as well as used in the name, so that the content asked for and the
    // file's ending come from the same value.
    return this.exports.download(orgId, orgExportPaths[kind], filename, options, format);
  }
}
