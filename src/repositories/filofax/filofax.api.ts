import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

/** The user's address book: what is the user's own, by ids. */
export interface FilofaxJson {
  readonly organizations: readonly string[];
  readonly agencies: readonly string[];
  readonly groups: readonly string[];
  /** Meetings and other entries of the calendar. */
  readonly events: readonly string[];
  readonly pinnedOrganizations: readonly string[];
  readonly pinnedAgencies: readonly string[];
}

interface Pins {
  readonly add?: readonly string[];
  readonly remove?: readonly string[];
}

/** What is pinned anew, and no longer. */
export interface FilofaxChange {
  readonly organizations?: Pins;
  readonly agencies?: Pins;
}

export const filofaxApi = {
  read: call<object, FilofaxJson>()({
    url: '/api/v1/filofax/read',
    log: 'Read filofax',
    reasonEnum: reasonEnum('ReadFilofaxReason'),
    payload: ['organizations'],
  }),
  update: call<FilofaxChange, FilofaxJson>()({
    url: '/api/v1/filofax/update',
    log: 'Update filofax',
    reasonEnum: reasonEnum('UpdateFilofaxReason'),
    payload: ['organizations'],
  }),
};
