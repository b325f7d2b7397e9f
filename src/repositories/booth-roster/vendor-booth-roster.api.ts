import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

/** How many meetings a booth can hold at a time. */
export interface BoothRosterItemJson {
  /** The start of the slot, in milliseconds. */
  readonly time: number;
  readonly numSlots: number;
}

interface RosterSettings {
  /** Meetings at the booth need no confirmation. */
  readonly autoConfirm: boolean;
  /** The same for video calls, as all that begins with `phone`. */
  readonly phoneAutoConfirm: boolean;
  /** Where the booth is on the map. */
  readonly mapFeatureId: string | null;
  readonly isAnswerRequired: boolean;
  readonly isPhoneAnswerRequired: boolean;
}

interface RosterItems {
  readonly items: readonly BoothRosterItemJson[];
  readonly phoneItems: readonly BoothRosterItemJson[];
}

export interface VendorBoothRosterJson extends Partial<RosterSettings>, Partial<RosterItems> {
  readonly mtime: number;
  /** What somebody who books is asked. */
  readonly question?: string;
  readonly phoneQuestion?: string;
  /** For those who edit the roster, as are `items`. */
  readonly questionSource?: TranslatedTextJson;
  readonly phoneQuestionSource?: TranslatedTextJson;
}

/** The changed fields. */
export type VendorBoothRosterChanges = Partial<RosterSettings & RosterItems> & {
  readonly question?: TranslatedTextJson;
  readonly phoneQuestion?: TranslatedTextJson;
};

interface OfVendor {
  readonly orgId: string;
  readonly vendorId: string;
}
type OneRoster = { readonly roster: VendorBoothRosterJson };

export const vendorBoothRosterApi = {
  names: { id: 'vendorId', one: 'roster' },
  read: call<OfVendor & { readonly source: boolean }, OneRoster>()({
    url: '/api/v1/vendor/booth-roster/read',
    log: 'Read vendor booth roster',
    reasonEnum: reasonEnum('ReadVendorBoothRosterReason'),
    isBackground: true, // as below
    payload: ['roster'],
  }),
  update: call<OfVendor & VendorBoothRosterChanges, OneRoster>()({
    url: '/api/v1/vendor/booth-roster/update',
    log: 'Update vendor booth roster',
    reasonEnum: reasonEnum('UpdateVendorBoothRosterReason'),
    isBackground: true, // the screens say so themselves, and the plan sends it again
    payload: ['roster'],
  }),
};
