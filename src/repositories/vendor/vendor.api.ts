import type { TranslatedTextJson } from '@core/locale/translated-text.api';

/** An exhibitor or sponsor of an event. */
export interface VendorJson {
  readonly vendorId: string;
  readonly mtime: number;
  readonly name?: string;
  readonly nameSource?: TranslatedTextJson;
  readonly country?: string | null;
  /** The categories that it belongs to as an exhibitor, and as a sponsor. */
  readonly vendor?: string | null;
  readonly sponsor?: string | null;
  /** Profile ids of those who edit it. */
  readonly admins?: readonly string[];
}
