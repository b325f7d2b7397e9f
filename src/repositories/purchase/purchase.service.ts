/*
 * Lists an event's purchases page by page and lets organisers change or decide on them. Replies
 * about single purchases are not written into the pages: `keep` stores them in `newer`, which is
 * laid over every list and over `current`, and the later `mtime` wins. Changes run through
 * `marked`, which shows them in `inProgress` until they end. A decision whose outcome is unclear
 * is looked up by reading the purchase.
 */
import { inject, Injectable } from '@angular/core';
import { FailedReadsService } from '@core/requests/failed-reads.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { Once } from '@core/requests/once';
import { OnlineFacade } from '@core/requests/online.facade';
import { IncrementalSearch } from '@core/store/incremental-search';
import { followMutation } from '@core/store/mutation';
import type { StatusArray } from '@core/store/status-array';
import { BehaviorSubject, concat, defer, EMPTY, finalize, map, type Observable, skip, switchMap } from 'rxjs';
import { VendorState } from '../vendor/vendor-zygote';
import { VendorService } from '../vendor/vendor.service';
import { purchaseModel, type PurchaseModel, type PurchaseReference, type PurchaseReferenceJson, PurchaseType } from './purchase';
import { purchaseApi, type PurchaseReply, type ZygoteChanges } from './purchase.api';

/**
 * Picks the member of the union with this type, so a booking has the fields of its own kind.
 */
export type PurchaseOf<T extends PurchaseType> = Extract<PurchaseModel, { readonly purchaseType: T }>;
/** A company that wants to take part as an exhibitor or sponsor. */
export type PartnerBooking = PurchaseOf<'PurchaseType.CREATE_VENDOR'>;
/** A session that an exhibitor has booked. */
export type SessionBooking = PurchaseOf<'PurchaseType.VENDOR_SESSION'>;

export interface PurchaseList<T extends PurchaseType> {
  /** All pages so far. While somebody listens, it is read on to the end. */
  readonly purchases: Observable<StatusArray<PurchaseOf<T>>>;
  /** Asks for a failed page at once. */
  readonly retry: () => void;
}

/**
 * With full pages, 250 purchases take three requests.
 */
const PAGE_SIZE = 100;

/** What was bought in an event, for its organisers. */
@Injectable({ providedIn: 'root' })
export class PurchaseService {
  private readonly http = inject(HttpApiCallService);
  private readonly vendors = inject(VendorService);
  private readonly once = new Once();
  private readonly failedReads = inject(FailedReadsService);
  /**
   * Leaves out the first emission, so that only later ones reach the lists.
   */
  private readonly reconnections = inject(OnlineFacade).connectedAt.pipe(skip(1));
  /** The purchases that were read or changed one by one. */
  private readonly newer = new BehaviorSubject<ReadonlyMap<PurchaseReference, PurchaseModel>>(new Map());

  /**
   * Entries are found by identity, so a change must use the same reference object throughout.
   */
  private readonly running = new BehaviorSubject<readonly PurchaseReference[]>([]);
  /** The purchases that are being changed. */
  readonly inProgress: Observable<readonly PurchaseReference[]> = this.running;

  /** Each list is read anew, from its first page on. */
  list<T extends PurchaseType>(orgId: string, purchaseType: T): PurchaseList<T> {
    const search = new IncrementalSearch<object, PurchaseOf<T>>(
      (_, cursor) =>
        this.http.post(purchaseApi.list, { orgId, purchaseType: PurchaseType.toJson(purchaseType), cursor, limit: PAGE_SIZE }).pipe(
          map((reply) => {
            // A failed reply goes on unchanged, without `results`; the list then has the status
            // ERROR.
            if (!reply.success) return reply;
            return { ...reply, results: reply.purchases.map((it) => purchaseModel(it) as PurchaseOf<T>) };
          }),
        ),
      this.reconnections,
      (found) => this.newer.pipe(map((newer) => found.map((it) => newest(it, newer.get(it.reference) as PurchaseOf<T> | undefined)))),
      this.failedReads,
    );
    // Deferred, so that the next page is asked for on subscription and not when the list is made.
    // It emits nothing itself.
    const readOn = defer(() => {
      search.more();
      return EMPTY;
    });
    // Hands out the pages so far before it asks for more. Only PARTIAL leads on to the next page;
    // after ERROR, the search's own pauses or `retry` do.
    return {
      purchases: search.start({}).pipe(switchMap((results) => concat([results], results.status === 'PARTIAL' ? readOn : EMPTY))),
      retry: () => search.more(),
    };
  }

  /** Changes the exhibitor that a company asks for. */
  updateZygote({ reference }: PartnerBooking, changes: ZygoteChanges) {
    return followMutation(
      this.marked(reference, this.http.post(purchaseApi.updateCreateVendor, { ...toJson(reference), ...changes }, `purchase ${reference}`)),
      (reply) => this.keep<PartnerBooking>(reply),
    );
  }

  /** Accepts a company, which then is an exhibitor, or rejects it. */
  decide({ reference }: PartnerBooking, isAccepted: boolean) {
    const wanted = isAccepted ? VendorState.ACCEPTED : VendorState.REJECTED;
    const isDecided = (reply: PurchaseReply) => (purchaseModel(reply) as PartnerBooking).zygote.state === wanted;
    // Has three outcomes: the reply if the purchase is in the wanted state, null if it is in
    // another, and undefined if the read failed too. Wanting ACCEPTED and finding REJECTED gives
    // null.
    const look = () =>
      this.http
        .post(purchaseApi.read, toJson(reference))
        .pipe(map((reply) => (reply.success ? (isDecided(reply) ? { ...reply, vendor: undefined } : null) : undefined)));
    // The key has both the purchase and the decision, so accepting and rejecting the same purchase
    // are never taken for one request.
    return followMutation(
      this.marked(
        reference,
        this.once.post(`${reference} ${isAccepted}`, purchaseApi.decide, { ...toJson(reference), isAccepted }, () => look),
      ),
      (reply) => {
        // Comes before `keep`, whose listeners may look for the new exhibitor. A reply from `look`
        // has no vendor, so nothing is put then.
        if (reply.vendor) this.vendors.put(reference.orgId, [reply.vendor], reply);
        return this.keep<PartnerBooking>(reply);
      },
      // Somebody else may have decided.
      () => this.reload(reference),
    );
  }

  /** The purchase as it is now. */
  current<M extends PurchaseModel>(purchase: M): Observable<M> {
    return this.newer.pipe(map((newer) => newest(purchase, newer.get(purchase.reference) as M | undefined)));
  }

  private marked<T>(reference: PurchaseReference, change: Observable<T>): Observable<T> {
    // Marks the purchase on subscription, not on the call, and `finalize` unmarks it on
    // completion, error or unsubscription alike.
    return defer(() => {
      this.running.next([...this.running.value, reference]);
      return change.pipe(finalize(() => this.running.next(this.running.value.filter((it) => it !== reference))));
    });
  }

  private reload(reference: PurchaseReference): void {
    // A function, so that each attempt makes a new request. A reply without success changes
    // nothing.
    const read = () => this.http.post(purchaseApi.read, toJson(reference));
    this.failedReads.untilAnswered(read).subscribe((reply) => reply.success && this.keep(reply));
  }

  private keep<M extends PurchaseModel>(reply: PurchaseReply): M {
    const purchase = purchaseModel(reply);
    // Makes a new map instead of changing the one that listeners already hold. Keys compare by
    // identity, so this relies on `purchaseModel` giving the same reference object for the same
    // purchase.
    this.newer.next(new Map(this.newer.value).set(purchase.reference, purchase));
    return purchase as M;
  }
}

function newest<M extends PurchaseModel>(listed: M, other: M | undefined): M {
  // On a tie the single reply wins. With 1 listed and 2 kept, the kept one is shown, until a list
  // brings 3.
  return other && other.mtime >= listed.mtime ? other : listed;
}

function toJson({ orgId, purchaseOrderId, purchaseId }: PurchaseReference): PurchaseReferenceJson {
  // Names the fields one by one, so that nothing else of the reference gets into a request.
  return { orgId, purchaseOrderId, purchaseId };
}
