import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

/** The ids of everything that belongs to the user. */
export interface FilofaxJson {
  readonly organizations: readonly string[];
  readonly agencies: readonly string[];
  readonly groups: readonly string[];
  /** Meetings and other entries of the calendar. */
  readonly events: readonly string[];
  readonly pinnedOrganizations: readonly string[];
  readonly pinnedAgencies: readonly string[];
}

export interface Pins {
  readonly add?: readonly string[];
  readonly remove?: readonly string[];
}

/** What to pin and what to unpin. */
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
