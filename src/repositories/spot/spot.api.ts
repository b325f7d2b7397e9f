import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { entityApi } from '@core/store/entity.api';
import type { PeriodJson, TimedPeriodJson } from '@core/time/period.api';
import type { EventJson, SpotEventType } from '../event/event.api';

/** Who holds a spot for some time. */
export interface SpotOwnerJson {
  readonly orgId: string;
  readonly time: TimedPeriodJson;
  /** Exhibitors. */
  readonly vendors: readonly string[];
  readonly profiles: readonly string[];
  /** The spot is the networking table of these exhibitors. */
  readonly isVip: boolean;
  /** The lengths of meetings that are offered there, in minutes; without any, those of the event. */
  readonly durations: readonly number[];
}

/** What can be set; `null` clears a field. */
export interface SpotFields {
  readonly name: TranslatedTextJson;
  /** Spots with a lower number are recommended first. */
  readonly priority: number;
  /** How many meetings can take place there at the same time; one by default. */
  readonly capacity: number | null;
  readonly limit: number | null;
  readonly owners: readonly SpotOwnerJson[];
}

export interface SpotJson {
  readonly spotId: string;
  readonly mtime: number;
  readonly name?: string;
  readonly priority: number;
  readonly capacity?: number | null;
  readonly limit?: number | null;
  /** For organisers, as are the owners. */
  readonly nameSource?: TranslatedTextJson;
  readonly owners?: readonly SpotOwnerJson[];
}

/** A meeting at a spot, or a video call, which has none. */
export interface SpotEventJson {
  readonly vendors: readonly string[];
  readonly time: TimedPeriodJson;
  readonly accounts: readonly string[];
  readonly profiles: readonly string[];
  readonly spotId?: string | null;
  readonly eventType: EventJson['eventType'];
  readonly eventState: EventJson['eventState'];
}

type InOrg = { readonly orgId: string };

export const spotApi = {
  ...entityApi<SpotJson, SpotFields>()({
    path: '/api/v1/org/spot',
    reason: 'Spot',
    id: 'spotId',
    byId: 'spotById',
    one: 'spot',
    many: 'models',
  }),
  list: call<
    InOrg & { readonly limit: number; readonly cursor: string | null },
    { readonly models: readonly SpotJson[]; readonly more: boolean; readonly cursor?: string | null }
  >()({ url: '/api/v1/org/spot/list', log: 'List org spots', reasonEnum: reasonEnum('ListSpotReason'), payload: ['models'] }),
  /** The spots that an exhibitor or a participant holds. */
  owned: call<InOrg & { readonly vendorId: string | null; readonly profileId: string | null }, { readonly models: readonly SpotJson[] }>()({
    url: '/api/v1/org/spot/owned',
    log: 'Owned org spots',
    reasonEnum: reasonEnum('OwnedSpotReason'),
    payload: ['models'],
  }),
  events: call<InOrg & { readonly eventTypeList: readonly SpotEventType[] }, { readonly scheduled: readonly SpotEventJson[] }>()({
    url: '/api/v1/org/spot/events',
    log: 'List org spot scheduled events',
    reasonEnum: reasonEnum('ListSpotEventReason'),
    payload: ['scheduled'],
  }),
  /** The free spots for a meeting of these people, the best first. */
  find: call<InOrg & { readonly between: PeriodJson; readonly profileIds: readonly string[] }, { readonly spotIds: readonly string[] }>()({
    url: '/api/v1/org/spot/find',
    log: 'Find free spots',
    reasonEnum: reasonEnum('FindSpotReason'),
    payload: ['spotIds'],
    isBackground: true,
  }),
};
