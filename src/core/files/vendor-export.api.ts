import { type EnumValue, stringEnum } from '../values/string-enum';

/** What a spreadsheet of an exhibitor's visitors has: their number on each day, or their names. */
export const VendorAnalyticsType = stringEnum('VendorAnalyticsType', ['AGGREGATED', 'PERSONALIZED']);
export type VendorAnalyticsType = EnumValue<typeof VendorAnalyticsType>;

/** Sent as `data` of an `OrgExportForm`. */
export interface LeadListOptions {
  readonly vendorId: string;
  readonly profileId: string;
  /** Those to whom the profile has written for the exhibitor. */
  readonly chat: boolean;
  /** Those who have asked for information, or agreed to it before they opened a picture or a document. */
  readonly profile: boolean;
}

export interface VisitorListOptions {
  readonly vendorId: string;
  readonly type: ReturnType<typeof VendorAnalyticsType.toJson>;
}

/** The spreadsheets for an exhibitor's admins. They are asked for like the organisers' exports. */
export const vendorExportPaths = {
  leads: '/api/v1/vendor/export/lead/csv',
  visitors: '/api/v1/vendor/export/visitor/csv',
} as const;
