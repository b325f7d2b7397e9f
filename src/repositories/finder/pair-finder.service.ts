import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, distinctUntilChanged, map, type Observable, tap } from 'rxjs';
import { OrgProfileId, OrgSpotId, OrgVendorId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import type { Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { PeriodCollection } from '@core/time/period.api';
import { TimezoneService } from '@core/time/timezone.service';
import { EventType, isVideocall } from '../organization/event-type';
import { finderApi, FinderEmptyReason, type FoundPairSlotsJson, type FoundSlotsJson } from './finder.api';

interface PairQuery {
  /** A kind of meeting at a spot or networking table, or the same as a video call. */
  readonly eventType: EventType;
  /** The person to meet. */
  readonly orgProfileId: OrgProfileId;
  /** In minutes; by default the backend chooses. */
  readonly duration?: number;
}

export interface AttendeePairFinderQuery extends PairQuery {
  /** Only at spots that one of both holds, if there are any. */
  readonly dedicated: boolean;
}

/** For a meeting with somebody of an exhibitor, at its networking table. */
export interface VipPairFinderQuery extends PairQuery {
  readonly vendorId: string;
}

export type PairFinderQuery = AttendeePairFinderQuery | VipPairFinderQuery;

export interface BoothFinderQuery {
  /** BOOTH or PHONE_BOOTH. */
  readonly eventType: EventType;
  readonly orgVendorId: OrgVendorId;
  /** The participant for whom the exhibitor books. */
  readonly onBehalfOf?: OrgProfileId;
}

/** Names as in "Europe/Berlin". */
export interface FinderTimezones {
  readonly org: string;
  readonly own?: string;
  readonly remote?: string;
  /** Where the meeting takes place; for a video call, where the other person is. */
  readonly meeting: string;
}

interface FoundSlots<Q> {
  readonly query: Q;
  readonly available: PeriodCollection;
  /** The ids of the user's own events that keep slots from being free. */
  readonly blocking: readonly string[];
  /** The ids of the user's meetings that the other side declined. */
  readonly declined: readonly string[];
  /** The length of the slots, in minutes. */
  readonly duration: number;
  readonly emptyReason: FinderEmptyReason;
  readonly tz: FinderTimezones;
}

export type BoothFinderResult = FoundSlots<BoothFinderQuery>;

export interface PairFinderResult extends FoundSlots<PairFinderQuery> {
  /** The spots to which the search was limited. */
  readonly dedicated: readonly OrgSpotId[];
  /** The lengths of meetings that the user may choose from, in minutes. */
  readonly durations: readonly number[];
  /** There are further slots, at spots that are not dedicated. */
  readonly more: boolean;
}

export interface FinderState<R> {
  readonly status: 'INITIAL' | 'LOADING' | 'SUCCESS' | 'ERROR';
  readonly result?: R;
  /** Without a reason, the backend did not respond. */
  readonly error?: { readonly reason?: string; readonly message?: string };
}

/** The free slots in which two people, or somebody and an exhibitor, can meet. Each query is asked once, and then kept. */
@Injectable({ providedIn: 'root' })
export class PairFinderService {
  private readonly http = inject(HttpApiCallService);
  private readonly timezones = inject(TimezoneService);
  private readonly pairs = new Results((query: PairFinderQuery) => this.findPair(query));
  private readonly booths = new Results((query: BoothFinderQuery) => this.findBooth(query));

  constructor() {
    // Messages about changes may have been lost during an outage.
    inject(OnlineFacade).connectedAt.subscribe(() => this.initialize());
    inject(IncomingMessageService).on(
      MessageType.VENDOR_BOOTH_ROSTER_CHANGE,
      ({ orgId, vendorId }: { readonly orgId: string; readonly vendorId: string }) => this.dropBooth(OrgVendorId.make(orgId, vendorId)),
    );
  }

  /** With `load`, asks the backend if nothing is held, also after a result has been dropped. A failure stays until it is dropped. */
  availablePair(query: PairFinderQuery, load: boolean): Observable<FinderState<PairFinderResult>> {
    return this.pairs.of(query, load);
  }

  availableBooth(query: BoothFinderQuery, load: boolean): Observable<FinderState<BoothFinderResult>> {
    return this.booths.of(query, load);
  }

  /** Drops all results: for every opening of a finder, and after a booking. */
  initialize(): void {
    this.pairs.drop(() => true);
    this.booths.drop(() => true);
  }

  dropBooth(orgVendorId: OrgVendorId): void {
    this.booths.drop((query) => query.orgVendorId === orgVendorId);
  }

  private findPair(query: PairFinderQuery): Observable<FinderState<PairFinderResult>> {
    const { eventType, duration } = query;
    const { orgId, profileId } = query.orgProfileId;
    const [dedicated, vipVendorId] = 'vendorId' in query ? [false, query.vendorId] : [query.dedicated, null];
    const request = { profileId, orgId, eventType, duration: duration || null, dedicated, vipVendorId };
    return this.http.post(finderApi.pair, request).pipe(
      map((reply) =>
        stateOf(reply, (json: FoundPairSlotsJson) => ({
          ...this.found(json, query),
          dedicated: OrgSpotId.addCommonOrgId(orgId, json.dedicated),
          durations: json.durations,
          more: dedicated && json.dedicated.length > 0,
        })),
      ),
    );
  }

  private findBooth(query: BoothFinderQuery): Observable<FinderState<BoothFinderResult>> {
    const { eventType, onBehalfOf, orgVendorId } = query;
    const { orgId, vendorId } = orgVendorId;
    const [guest = null] = onBehalfOf ? OrgProfileId.removeCommonOrgId(orgId, [onBehalfOf]) : [];
    return this.http
      .post(finderApi.booth, { orgId, vendorId, isLocal: eventType === EventType.BOOTH, onBehalfOf: guest })
      .pipe(map((reply) => stateOf(reply, (json: FoundSlotsJson) => this.found(json, query))));
  }

  private found<Q extends PairFinderQuery | BoothFinderQuery>(json: FoundSlotsJson, query: Q): FoundSlots<Q> {
    const { available, blocking, declined, duration, emptyReason, timezone } = json;
    const [own, remote] = [timezone.own || undefined, timezone.remote || undefined];
    const meeting = isVideocall(query.eventType) ? (remote ?? this.timezones.local().olsonName) : timezone.org;
    return {
      query,
      available: PeriodCollection.fromJson(available),
      blocking,
      declined,
      duration,
      emptyReason: FinderEmptyReason.fromJson(emptyReason),
      tz: { org: timezone.org, own, remote, meeting },
    };
  }
}

function stateOf<J extends object, R>(reply: Reply<J, string>, read: (json: J) => R): FinderState<R> {
  return reply.success
    ? { status: 'SUCCESS', result: read(reply) }
    : { status: 'ERROR', error: { reason: reply.reason, message: reply.message } };
}

/** Keeps the state of each query. */
class Results<Q extends object, R> {
  private readonly entries = new BehaviorSubject<ReadonlyMap<string, { readonly query: Q; readonly state: FinderState<R> }>>(new Map());

  constructor(private readonly find: (query: Q) => Observable<FinderState<R>>) {}

  of(query: Q, load: boolean): Observable<FinderState<R>> {
    const key = keyOf(query);
    return this.entries.pipe(
      tap(() => load && !this.entries.value.has(key) && this.load(key, query)),
      // Not what was emitted: loading has already changed it.
      map(() => this.entries.value.get(key)?.state ?? initial),
      distinctUntilChanged(),
    );
  }

  drop(isStale: (query: Q) => boolean): void {
    this.entries.next(new Map([...this.entries.value].filter(([, { query }]) => !isStale(query))));
  }

  private load(key: string, query: Q): void {
    const loading: FinderState<R> = { status: 'LOADING' };
    const put = (state: FinderState<R>) => this.entries.next(new Map([...this.entries.value, [key, { query, state }]]));
    put(loading);
    this.find(query).subscribe((state) => {
      // Otherwise it was dropped in the meantime, and the answer may be outdated.
      if (this.entries.value.get(key)?.state === loading) put(state);
    });
  }
}

const initial: FinderState<never> = { status: 'INITIAL' };

/** The same for equal queries only. */
function keyOf(query: object): string {
  return Object.entries(query)
    .flatMap(([name, value]) => (value === undefined ? [] : `${name}=${value}`))
    .sort()
    .join();
}
