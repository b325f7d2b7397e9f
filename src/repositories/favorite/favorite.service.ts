/*
 * Holds the favourites of each event, read page by page from the backend or, for visitors, from
 * the device, and lays the changes still under way over them. Screens get a `FlagSet` with the
 * status of the list, or a single yes or no, both derived from that combined state. A change joins
 * `running`, is sent, and leaves `running` when its request has ended. After a login, `takeOver`
 * sends the marks that the visitor left on the device down the same path.
 */
import { inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import {
  BehaviorSubject,
  combineLatest,
  distinctUntilChanged,
  EMPTY,
  expand,
  finalize,
  map,
  type Observable,
  of,
  reduce,
  shareReplay,
  switchMap,
} from 'rxjs';
import type { OrgCatalogId, OrgEventId, OrgPageId, OrgProductId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { MessageType } from '@core/messages/message-type.api';
import type { Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { LoginService } from '@core/session/login.service';
import type { ListStatus } from '@core/store/status-array';
import { AccountStorageService } from '@core/session/account-storage.service';
import { FlagSet } from '@core/values/flag-set';
import { OwnRecord, type OwnRecordState } from '../account/own-record';
import type { MarkableId } from './favorite-note.api';
import { KEPT_NOTE, notStored } from './kept-note';
import {
  favoriteApi,
  type FavoriteChanges,
  type FavoriteIds,
  type FavoritesJson,
  noChanges,
  noFavorites,
  withChanges,
} from './favorite.api';

/**
 * The size of a page, for reads and for the answer to an update. Longer lists are followed by
 * their cursor.
 */
const limit = 1_000;

/** What the user has marked as a favourite; the device keeps the marks of visitors who are not logged in. */
@Injectable({ providedIn: 'root' })
export class FavoriteService {
  private readonly http = inject(HttpApiCallService);
  private readonly login = inject(LoginService);
  private readonly storage = inject(AccountStorageService);
  private readonly injector = inject(Injector);
  /**
   * Null where no part of the app provides the token; taking a star away then tells nothing.
   */
  private readonly tellOfNote = inject(KEPT_NOTE, { optional: true });
  private readonly connectedAt = inject(OnlineFacade).connectedAt;
  private readonly confirmed = inject(AuthPersistenceService).confirmed;
  /**
   * Filled on first use by `favorites`, so that all who ask about an event share one record and
   * one list of pending changes.
   */
  private readonly events = new Map<string, ReturnType<typeof this.open>>();

  profiles(orgId: string): Observable<readonly [FlagSet, ListStatus]> {
    return this.ids(orgId, ({ profiles }) => profiles);
  }

  /** By their event ids. */
  lectures(orgId: string): Observable<readonly [FlagSet, ListStatus]> {
    return this.ids(orgId, ({ lectures }) => lectures);
  }

  vendors(orgId: string): Observable<readonly [FlagSet, ListStatus]> {
    return this.ids(orgId, ({ vendors }) => vendors);
  }

  pages(orgId: string): Observable<readonly [FlagSet, ListStatus]> {
    return this.ids(orgId, ({ pages }) => pages);
  }

  /** The favourite products of one catalogue. */
  products({ orgId, catalogId }: OrgCatalogId): Observable<readonly [FlagSet, ListStatus]> {
    // `flatMap` drops the empty arrays and keeps the strings. With "tools" asked for, ["tools",
    // "crane"] and ["toys", "crane"] give just one "crane".
    return this.ids(orgId, ({ products }) => products.flatMap(([catalog, productId]) => (catalog === catalogId ? productId : [])));
  }

  /**
   * Opens the event first if nothing has asked about it yet.
   */
  reload(orgId: string): void {
    this.favorites(orgId).own.reload();
  }

  /** Undefined while it is not known. */
  isFavoriteProfile({ orgId, profileId }: OrgProfileId): Observable<boolean | undefined> {
    return this.isMarked(orgId, ({ profiles }) => profiles.includes(profileId));
  }

  isFavoriteLecture({ orgId, eventId }: OrgEventId): Observable<boolean | undefined> {
    return this.isMarked(orgId, ({ lectures }) => lectures.includes(eventId));
  }

  isFavoriteVendor({ orgId, vendorId }: OrgVendorId): Observable<boolean | undefined> {
    return this.isMarked(orgId, ({ vendors }) => vendors.includes(vendorId));
  }

  isFavoritePage({ orgId, pageId }: OrgPageId): Observable<boolean | undefined> {
    return this.isMarked(orgId, ({ pages }) => pages.includes(pageId));
  }

  isFavoriteProduct({ orgId, catalogId, productId }: OrgProductId): Observable<boolean | undefined> {
    // Both parts are compared, since two catalogues can contain the same product id.
    return this.isMarked(orgId, ({ products }) => products.some(([catalog, product]) => catalog === catalogId && product === productId));
  }

  updateProfile(id: OrgProfileId, isFavorite: boolean) {
    return this.update(id, isFavorite, { [isFavorite ? 'addProfiles' : 'removeProfiles']: [id.profileId] });
  }

  updateLecture(id: OrgEventId, isFavorite: boolean) {
    return this.update(id, isFavorite, { [isFavorite ? 'addLectures' : 'removeLectures']: [id.eventId] });
  }

  updateVendor(id: OrgVendorId, isFavorite: boolean) {
    return this.update(id, isFavorite, { [isFavorite ? 'addVendors' : 'removeVendors']: [id.vendorId] });
  }

  updatePage(id: OrgPageId, isFavorite: boolean) {
    return this.update(id, isFavorite, { [isFavorite ? 'addPages' : 'removePages']: [id.pageId] });
  }

  updateProduct(id: OrgProductId, isFavorite: boolean) {
    return this.update(id, isFavorite, { [isFavorite ? 'addProducts' : 'removeProducts']: [[id.catalogId, id.productId]] });
  }

  /** Applies the changes at once, and reverts them if the request fails. */
  private update(id: MarkableId, isFavorite: boolean, changes: Partial<FavoriteChanges>) {
    // The note is mentioned only when a star was taken away, and not before that has succeeded.
    return this.change(id.orgId, changes, () => isFavorite || this.tellOfNote?.(id));
  }

  private change(orgId: string, changes: Partial<FavoriteChanges>, done: () => unknown) {
    const { own, running } = this.favorites(orgId);
    // Happens on the call itself, before the request is made, so the change is visible without
    // waiting for a subscriber.
    running.next([...running.value, changes]);
    // A change is done if applying it alters nothing: with "sam" held, adding "sam" gives the same
    // lists, as an id that is added again keeps its place. The empty change on the right brings
    // both sides into the same shape, without other fields of a reply such as the cursor, so that
    // their JSON can be compared.
    const isDone = (ids: FavoriteIds) => JSON.stringify(withChanges(ids, changes)) === JSON.stringify(withChanges(ids, {}));
    const answer = own.settled(() => this.send(orgId, changes), isDone);
    // Runs on success, failure and cancellation alike, so a failed change disappears from the
    // state by itself. It is found by identity, because two equal changes can be under way and
    // each has to end on its own.
    const ended = answer.pipe(finalize(() => running.next(running.value.filter((it) => it !== changes))));
    // The reply has the whole lists after the change, so it is put as it is. `done` comes after
    // that, when the record is up to date.
    return own.follow(ended, (reply) => {
      const ids = own.put(reply);
      done();
      return ids;
    });
  }

  private ids(orgId: string, select: (ids: FavoriteIds) => readonly string[]): Observable<readonly [FlagSet, ListStatus]> {
    // While nothing is known the set is empty, so callers need the status to tell this from having
    // no favourites. Sets are built anew for each state and therefore compared by content;
    // otherwise marking a vendor would also emit for profiles.
    return this.favorites(orgId).state.pipe(
      map(({ status, model = noFavorites }) => [FlagSet.fromArray(select(model)), status] as const),
      distinctUntilChanged(([a, before], [b, now]) => before === now && a.equals(b)),
    );
  }

  private isMarked(orgId: string, select: (ids: FavoriteIds) => boolean): Observable<boolean | undefined> {
    // A missing model passes through as undefined, which keeps "not known" apart from "not
    // marked".
    return this.favorites(orgId).state.pipe(
      map(({ model }) => model && select(model)),
      distinctUntilChanged(),
    );
  }

  private favorites(orgId: string) {
    const known = this.events.get(orgId);
    if (known) return known;
    const event = this.open(orgId);
    // Must come before the takeover, which can run at once and calls `favorites` for the same
    // event: without the entry it would open the event again and again.
    this.events.set(orgId, event);
    // The takeover waits until there is both a connection and a confirmed login, and is tried
    // again whenever either emits anew, which is how marks get sent after an outage.
    if (this.login.isLoggedIn())
      combineLatest([this.connectedAt, this.confirmed])
        .pipe(switchMap(() => this.takeOver(orgId)))
        .subscribe();
    return event;
  }

  /** Gives the account its user's marks from before the login. Apart from `own`, which any message of a change lets read anew. */
  private takeOver(orgId: string): Observable<unknown> {
    const marks = this.storage.getOfVisitor<'DEVICE', FavoriteIds>(storageKey(orgId));
    // The usual case, also after a successful takeover, since that deletes the marks.
    if (!marks) return EMPTY;
    // The marks are deleted only after the account has them. A failed attempt leaves them on the
    // device for the next one.
    return this.change(orgId, additionOf(marks), () => {
      this.storage.del(storageKey(orgId));
      this.reload(orgId); // a read under way may not have them yet
    });
  }

  private open(orgId: string) {
    // An event is opened when it is first asked for, when there need not be an injection context,
    // so the service's own injector supplies one.
    const own = runInInjectionContext(
      this.injector,
      () =>
        new OwnRecord(
          `favorites-${orgId}`,
          () => this.send(orgId),
          (ids: FavoriteIds) => ids,
          MessageType.FAVORITE_CHANGE,
          (change: { readonly orgId: string }) => change.orgId === orgId,
        ),
    );
    /** The changes that the backend has not answered yet. */
    const running = new BehaviorSubject<readonly Partial<FavoriteChanges>[]>([]);
    // Pending changes are applied in the order they were made, so the later of two about the same
    // id wins. With "ben" and "sam" read and the removal of "sam" pending, the state has "ben"
    // alone. Before the first read there is no model to apply them to, and it stays undefined.
    // Subscribers share one computation, which ends with the last of them.
    const state: Observable<OwnRecordState<FavoriteIds>> = combineLatest([own.state, running]).pipe(
      map(([{ status, model }, changes]) => ({ status, model: model && changes.reduce(withChanges, model) })),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
    return { own, running, state };
  }

  /** Returns the favourites, after applying the changes if there are any. */
  private send(orgId: string, changes?: Partial<FavoriteChanges>): Observable<Reply<FavoriteIds, string>> {
    // The device is read or written on the call to `send`, not on subscription.
    if (!this.login.isLoggedIn()) return of(this.onDevice(orgId, changes));
    const read = (cursor: string | null) => this.http.post(favoriteApi.read, { orgId, limit, cursor });
    // The request takes all ten lists, so `noChanges` fills in those not named. The last argument
    // is built from the ids alone: adding and removing "sam" in "expo" both give "favorite expo
    // sam", so the two share it.
    const first: Observable<Reply<FavoritesJson, string>> = changes
      ? // Changes of different favourites need not wait for each other.
        this.http.post(favoriteApi.update, { orgId, limit, ...noChanges, ...changes }, `favorite ${orgId} ${Object.values(changes).join()}`)
      : read(null);
    // Reads on until a page has no successor, and emits once, at the end: pages with "ben" and
    // "sam" become one reply with both. A failed page ends the reading and becomes the result, so
    // a partial list is not taken for the whole.
    return first.pipe(
      expand((page) => (page.success && page.more ? read(page.cursor) : EMPTY)),
      reduce((all, page) => (all.success && page.success ? { ...all, ...withPage(all, page) } : page)),
    );
  }

  private onDevice(orgId: string, changes?: Partial<FavoriteChanges>): Reply<FavoriteIds, string> {
    const key = storageKey(orgId);
    const read = () => this.storage.get<FavoriteIds>(key) ?? noFavorites;
    if (!changes) return { success: true, ...read() };
    const changed = withChanges(read(), changes);
    this.storage.set(key, changed);
    // Reading back shows whether the write took effect, for instance when the storage is full.
    // Both sides list their fields in the order of `withChanges`, so equal content gives equal
    // JSON.
    const isStored = JSON.stringify(read()) === JSON.stringify(changed);
    return isStored ? { success: true, ...changed } : { success: false, message: notStored };
  }
}

/**
 * An id that turns up on two pages is kept once.
 */
function withPage(held: FavoriteIds, page: FavoriteIds): FavoriteIds {
  return withChanges(held, additionOf(page));
}

/**
 * Names additions only, so merging a page or a visitor's marks cannot remove anything already
 * held.
 */
function additionOf({ profiles, lectures, vendors, pages, products }: FavoriteIds): Partial<FavoriteChanges> {
  return { addProfiles: profiles, addLectures: lectures, addVendors: vendors, addPages: pages, addProducts: products };
}

function storageKey(orgId: string) {
  return `Mivora-favorites-${orgId}` as const;
}
