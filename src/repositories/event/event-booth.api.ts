import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import type { ChangedEvent, EventJson } from './event.api';
import type { PeriodsJson } from './read-meeting';

/** LATEST: all slots, the most recently booked first. */
export const BoothQueryFilter = stringEnum('BoothQueryFilter', ['LATEST', 'UPCOMING', 'UNCONFIRMED']);
export type BoothQueryFilter = EnumValue<typeof BoothQueryFilter>;

export type BoothEventType = 'EventType.BOOTH' | 'EventType.PHONE_BOOTH';

interface OfVendor {
  readonly orgId: string;
  readonly vendorId: string;
}

export interface BoothCreation {
  /** A fresh id for the request. */
  readonly progressId: string;
  readonly eventType: BoothEventType;
  readonly name: string;
  readonly note: string;
  readonly periodCollection: PeriodsJson;
  /** The profile id of the person for whom the exhibitor books it. */
  readonly onBehalfOf: string | null;
}

/** What an exhibitor decides about a slot that somebody booked. */
export interface BoothChange {
  /** The profile id of the staff member who will attend. */
  readonly staff?: string;
  readonly periodCollection?: PeriodsJson;
  readonly mapFeatureId?: string;
  readonly confirm?: true;
  readonly reject?: true;
}

export interface BoothQuery {
  readonly eventType?: BoothEventType;
  readonly queryFilter: ReturnType<typeof BoothQueryFilter.toJson>;
}

/** Somebody has booked a slot, or changed it. */
export interface BoothChangeMessage extends OfVendor {
  readonly eventIds: readonly string[];
  /** The receiver may edit the exhibitor. */
  readonly iAmAdmin?: boolean;
}

export const eventBoothApi = {
  create: call<OfVendor & BoothCreation, ChangedEvent & { readonly eventId: string }>()({
    url: '/api/v1/event/booth/create',
    log: 'Booth event create',
    reasonEnum: reasonEnum('CreateEventBoothReason', ['CONFLICT']),
    skipRetry: true,
    payload: ['eventId'],
  }),
  update: call<OfVendor & { readonly eventId: string } & BoothChange, ChangedEvent>()({
    url: '/api/v1/event/booth/update',
    log: 'Booth event update',
    reasonEnum: reasonEnum('UpdateEventBoothReason', ['CONFLICT']),
  }),
  /** For the exhibitor's admins, who need not take part in a meeting. */
  adminRead: call<OfVendor & { readonly eventIdArray: readonly string[] }, { readonly eventById: ById<EventJson> }>()({
    url: '/api/v1/event/booth/admin-read',
    log: 'Vendor admin event booth read',
    reasonEnum: reasonEnum('ReadEventBoothReason'),
    payload: ['eventById'],
  }),
  query: call<
    OfVendor & BoothQuery & { readonly cursor: string | null },
    { readonly events: readonly EventJson[]; readonly cursor?: string | null; readonly more: boolean }
  >()({ url: '/api/v1/event/booth/query', log: 'Booth query', reasonEnum: reasonEnum('QueryEventBoothReason'), payload: ['events'] }),
};
