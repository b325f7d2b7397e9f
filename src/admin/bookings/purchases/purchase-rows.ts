/*
 * Turns streams of purchases into sorted table rows and adds what the purchases refer to only by
 * id. The ids are collected from the list, looked up in the contact, lecture and vendor services,
 * and the maps that come back are joined with the purchases. Every lookup starts with an empty
 * map, so rows appear as soon as the purchases do and fill up later. The load status of the
 * purchases is passed on unchanged, whatever the lookups are doing.
 */
import { inject } from '@angular/core';
import { OrgAccountId, OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import { known } from '@core/store/absence';
import { StatusArray } from '@core/store/status-array';
import { isSameArray } from '@core/values/same-array';
import { OrgContactService } from '@repositories/contact/org-contact.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import type { PurchaseModel } from '@repositories/purchase/purchase';
import type { PartnerBooking, SessionBooking } from '@repositories/purchase/purchase.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, distinctUntilChanged, map, type Observable, shareReplay, startWith, switchMap } from 'rxjs';

/** A purchase, with what its table looks up. Undefined while it is not known. */
export interface PurchaseRow<P extends PurchaseModel = PurchaseModel> {
  readonly purchase: P;
  /** The buyer's e-mail address. */
  readonly email: string | undefined;
}

/**
 * An empty session means that the purchase names no session yet, while undefined means that its
 * name is not known.
 */
export interface SessionBookingRow extends PurchaseRow<SessionBooking> {
  readonly session: string | undefined;
  readonly company: string | undefined;
}

/**
 * The status travels with the array, so a table can tell a list that is still loading from one
 * that is empty.
 */
type Purchases<P> = Observable<StatusArray<P>>;

/** The newest first. Needs an injection context. */
export function partnerBookingRows(purchases: Purchases<PartnerBooking>): Purchases<PurchaseRow<PartnerBooking>> {
  // The list is used twice below, directly and for the e-mail lookup. Sharing it keeps the source
  // at one subscription.
  const list = purchases.pipe(shareReplay({ bufferSize: 1, refCount: true }));
  return combineLatest([list, emailsOf(list)]).pipe(
    map(([{ array, status }, emailOf]) => {
      // The map makes a new array, so the sort below, which works in place, leaves the array of
      // the purchases untouched.
      const rows = array.map((purchase) => ({ purchase, email: emailOf(purchase) }));
      // Swapping the arguments of compare turns the order round. With a from 10:00 and b from
      // 12:00, compare(b, a) is plus two hours, so b comes first.
      return new StatusArray(
        rows.sort((a, b) => compare(b, a)),
        status,
      );
    }),
  );
}

/** The oldest first. Needs an injection context. */
export function sessionBookingRows(purchases: Purchases<SessionBooking>): Purchases<SessionBookingRow> {
  const list = purchases.pipe(shareReplay({ bufferSize: 1, refCount: true }));
  const [lectures, vendors] = [inject(EventLectureService), inject(VendorService)];
  // Purchases without an event id yield no id here, so no lecture is requested for them.
  const sessions = named(list, sessionOf, (ids) => lectures.lectureMap(ids, true));
  const companies = named(list, companyOf, (ids) => vendors.vendorProjectionMap(ids, true));
  return combineLatest([list, emailsOf(list), sessions, companies]).pipe(
    map(([{ array, status }, emailOf, session, company]) => {
      // Runs again whenever the purchases or one of the three lookups change, and builds all rows
      // anew from the latest value of each.
      const rows = array.map((purchase) => ({
        purchase,
        email: emailOf(purchase),
        session: sessionOf(purchase) ? known(session.get(sessionOf(purchase)))?.name : '',
        company: known(company.get(companyOf(purchase)))?.name,
      }));
      return new StatusArray(rows.sort(compare), status);
    }),
  );
}

function sessionOf({ orgId, eventId }: SessionBooking): OrgEventId | undefined {
  return eventId ? OrgEventId.make(orgId, eventId) : undefined;
}

export function companyOf({ orgId, vendorId }: SessionBooking): OrgVendorId {
  return OrgVendorId.make(orgId, vendorId);
}

/**
 * The difference in milliseconds, negative if a was created before b, which sorts the oldest
 * first.
 */
function compare(a: PurchaseRow, b: PurchaseRow): number {
  return a.purchase.ctime.getTime() - b.purchase.ctime.getTime();
}

function emailsOf(purchases: Purchases<PurchaseModel>): Observable<(purchase: PurchaseModel) => string | undefined> {
  const contacts = inject(OrgContactService);
  // The same function builds the ids for the request and the key for reading the answer, so the
  // two cannot drift apart.
  const buyerOf = ({ orgId, accountId }: PurchaseModel) => OrgAccountId.make(orgId, accountId);
  return named(purchases, buyerOf, (ids) => contacts.orgContactMap(ids, true)).pipe(
    map((found) => (purchase) => {
      const buyer = known(found.get(buyerOf(purchase)));
      // A buyer who is known but has no address gives an empty string, and one who is not known
      // gives undefined. The e-mail column relies on this difference.
      return buyer && (buyer.email ?? '');
    }),
  );
}

/** The records that the purchases name, as they arrive. */
function named<P, Id, M>(
  purchases: Purchases<P>,
  idOf: (purchase: P) => Id | undefined,
  read: (ids: readonly Id[]) => Observable<ReadonlyMap<Id, M>>,
): Observable<ReadonlyMap<Id | undefined, M>> {
  // Purchases by buyers A, B and A ask for A and B once. If the purchases change but the ids do
  // not, the running lookup is kept; other ids replace it, and the previous map stays in use until
  // the new one arrives. The empty map at the start is needed because combineLatest waits for a
  // first value from every source.
  return purchases.pipe(
    map(({ array }) => [...new Set(array.flatMap((it) => idOf(it) ?? []))] as readonly Id[]),
    distinctUntilChanged(isSameArray),
    switchMap(read),
    startWith<ReadonlyMap<Id, M>>(new Map()),
  );
}
