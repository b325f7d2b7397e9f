/*
 * Describes how exports are requested: a form with the session token and the options, sent to one
 * of the paths below.
 */
import { type EnumValue, stringEnum } from '../values/string-enum';

export const SpreadsheetFormat = stringEnum('SpreadsheetFormat', ['CSV', 'XLSX']);
/**
 * The type shares its name with the constant, so one import serves for both. The form holds what
 * `toJson` returns, not the enum value itself.
 */
export type SpreadsheetFormat = EnumValue<typeof SpreadsheetFormat>;

/** The form that exports are asked for with. The answer is the file. */
export interface OrgExportForm {
  readonly orgId: string;
  /** The session token. */
  readonly jwt: string;
  /** The export's options as JSON. */
  readonly data: string;
  /** For spreadsheets. */
  readonly spreadsheetFormat?: ReturnType<typeof SpreadsheetFormat.toJson>;
}

/**
 * The prefix `/srv-lg` belongs to the photo archives and `meetingParticipants` only, so it has to
 * stay in the single entries. `as const` keeps the paths as literal types.
 */
export const orgExportPaths = {
  organization: '/api/v1/org/export/org/yaml',
  sponsors: '/api/v1/org/export/vendor/yaml',
  speakerPhotos: '/srv-lg/api/v1/org/export/speaker/zip',
  lecturePhotos: '/srv-lg/api/v1/org/export/lecture/zip',
  vendorPhotos: '/srv-lg/api/v1/org/export/vendor/zip',
  speakers: '/api/v1/org/export/speaker/csv',
  lectures: '/api/v1/org/export/lecture/csv',
  profiles: '/api/v1/org/export/profile/csv',
  participants: '/api/v1/org/export/participant/csv',
  attendees: '/api/v1/org/export/attendee/csv',
  invites: '/api/v1/org/export/invite/csv',
  vendors: '/api/v1/org/export/vendor/csv',
  ticketCheckIns: '/api/v1/org/export/ticket-check-in/csv',
  spots: '/api/v1/org/export/spot/csv',
  bookings: '/api/v1/org/export/booking/csv',
  purchases: '/api/v1/org/export/purchase/csv',
  meetingParticipants: '/srv-lg/api/v1/org/export/participant/event/csv',
} as const;
