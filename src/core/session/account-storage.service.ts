import { inject, Injectable } from '@angular/core';
import { NativeReadyService } from '../phone-shell/native-ready.service';
import type { AccountKeys } from '../storage/storage-keys';
import { type StoragePlace, StorageService } from '../storage/storage.service';
import { type AccountEntry, deleteEntries, readEntry } from './account-entries';
import { AuthPersistenceService } from './auth-persistence.service';

/** The visit of somebody without an account: that of the device, with the account that has taken it over, and that to which a tab belongs. */
const VISIT = 'Mivora-visit';

const places = ['DEVICE', 'TAB'] as const;

/** What the tab of a visitor has, as it is stored. */
export type TabEntries = Readonly<Record<string, string>>;

const isFavorite = (key: string) => key.startsWith('Mivora-favorite');
const isShared = (key: string) => isFavorite(key) || key === 'Mivora-visitor-chats';

/**
 * Stores on the device what belongs to the account. Others on the same device do not see it, and a logout deletes it. What somebody has entered
 * before the login goes to their account, or is deleted: `WantedPlaceService` decides that. A phone closes its apps unasked, also while somebody
 * writes, or pays in the app of a bank: there, what a tab would have stays.
 */
@Injectable({ providedIn: 'root' })
export class AccountStorageService {
  private readonly storage: StorageService<AccountKeys> = inject(StorageService);
  private readonly auth = inject(AuthPersistenceService);
  readonly isPhoneApp = inject(NativeReadyService).isAvailable;

  /** Another session comes with a page load, so what still runs before that must neither read nor write. */
  private readonly pageAccountId = this.accountId();
  /** The page still shows what was deleted, and must not store it again. */
  private isDeleted = false;

  get<T>(key: AccountKeys['DEVICE'], place?: 'DEVICE'): T | undefined;
  get<T>(key: AccountKeys['TAB'], place: 'TAB'): T | undefined;
  get<T>(key: AccountKeys[StoragePlace], place?: StoragePlace): T | undefined {
    const entry = this.isOver() ? undefined : readEntry<T>(this.storage.get(key, this.placeFor(place)));
    const isOwn = entry?.accountId === this.accountId() || (place === 'TAB' && !entry?.accountId && this.isTabTakenOver());
    return isOwn ? entry?.value : undefined;
  }

  /** The user's values under all keys that begin so, such as one for each event. */
  getAll<T>(start: string, place?: StoragePlace): readonly (readonly [key: string, value: T])[] {
    const read = (from: StoragePlace) =>
      this.storage.keys(from).flatMap((key) => {
        const value = key.startsWith(start) ? this.get<T>(key as AccountKeys['TAB'], from as 'TAB') : undefined;
        return value === undefined ? [] : [[key, value] as const];
      });
    return (place ? [place] : places).flatMap(read);
  }

  /**
   * The same, but only what was entered without an account: by the visitor, or by the account's user before the login. Give it to the account
   * once the session is `confirmed`, as in `FavoriteService`: before that, the page may load anew.
   */
  getOfVisitor<P extends StoragePlace = 'DEVICE', T = unknown>(key: AccountKeys[P], place?: P): T | undefined {
    const entry = this.isOver() ? undefined : readEntry<T>(this.storage.get<StoragePlace>(key, this.placeFor(place)));
    const isOwn = this.visit()?.accountId === this.accountId() && (place !== 'TAB' || this.isTabOfVisit);
    return entry && !entry.accountId && isOwn ? entry.value : undefined;
  }

  set<P extends StoragePlace = 'DEVICE'>(key: AccountKeys[P], value: unknown, place?: P): void {
    if (this.isOver()) return;
    const accountId = this.accountId();
    if (!accountId) this.joinVisit();
    const last = accountId ? undefined : readEntry(this.storage.get<StoragePlace>(key, this.placeFor(place)));
    const copy = JSON.stringify(last?.value) === JSON.stringify(value) ? last?.copy : undefined;
    const earlier = !accountId && isFavorite(key) ? this.earlier(key) : undefined;
    const entry: AccountEntry = { accountId, value, copy, earlier, isDoubted: last?.isDoubted };
    this.storage.set<StoragePlace>(key, JSON.stringify(entry), this.placeFor(place));
  }

  del<P extends StoragePlace = 'DEVICE'>(key: AccountKeys[P], place?: P): void {
    if (!this.isOver()) this.storage.del<StoragePlace>(key, this.placeFor(place));
  }

  /**
   * A visitor without an account sees what was entered before this tab was opened, or before another address was opened in it: by themselves, or
   * by whoever has used the device before.
   */
  get isVisitUnsure(): boolean {
    return !this.accountId() && !this.isTabOfVisit;
  }

  /** Nobody has ended the visit of this tab, or has logged in since. But the event may no longer let visitors in. */
  get isVisitOpen(): boolean {
    const visit = this.visit();
    return !!visit && !visit.accountId && this.isTabOfVisit;
  }

  /** A visitor has left favourites, notes or chats, which all tabs share. */
  get isAnyShared(): boolean {
    return this.entered('DEVICE').some(isShared);
  }

  /** To be called when the user says whether what is here is theirs. If it is not, load the page anew. */
  settleVisit(isOwn: boolean): void {
    if (isOwn) {
      this.settleChanges(true);
      for (const key of this.entered('TAB')) this.trust(key);
    } else for (const place of places) for (const key of this.entered(place)) this.storage.del<StoragePlace>(key, place);
    this.join();
    this.isDeleted = !isOwn;
  }

  /** Favourites or notes were changed in an unsure tab: by the visitor who has the others, or by somebody else. */
  get hasUnsureChanges(): boolean {
    const isChanged = ({ value, earlier }: AccountEntry) => earlier !== undefined && JSON.stringify(earlier) !== JSON.stringify(value);
    return !this.accountId() && this.favorites().some(([, entry]) => isChanged(entry));
  }

  /** To be called when the visitor who has the others says whether these changes are theirs. */
  settleChanges(isOwn: boolean): void {
    for (const [key, { value, earlier }] of this.favorites()) {
      if (earlier === undefined) continue;
      if (!isOwn && earlier === null) this.storage.del(key);
      else this.storage.set(key, JSON.stringify({ value: isOwn ? value : earlier }));
    }
  }

  /** To be called when an address is opened in this tab. */
  doubtVisit(): void {
    if (this.isPhoneApp) return;
    this.storage.del(VISIT, 'TAB');
    for (const key of this.entered('TAB')) this.mark(key, true);
  }

  /** Somebody has entered this in the tab before its address was opened, and nobody has said since that it is theirs. */
  isDoubted(key: AccountKeys['TAB']): boolean {
    return !this.accountId() && !!readEntry(this.storage.get(key, 'TAB'))?.isDoubted;
  }

  /** To be called when a visitor sees this, and goes on with it. */
  trust(key: AccountKeys[StoragePlace]): void {
    if (this.isDoubted(key as AccountKeys['TAB'])) this.mark(key, undefined);
  }

  /** For another tab, in which the visitor may log in. `tidyTab` then deletes here what that has taken. */
  copyTab(): TabEntries {
    const copy = Math.random();
    const copied = this.entered('TAB').map((key) => {
      const text = JSON.stringify({ ...readEntry(this.storage.get<StoragePlace>(key, 'TAB')), copy });
      this.storage.set<StoragePlace>(key, text, 'TAB');
      return [key, text] as const;
    });
    return Object.fromEntries(copied);
  }

  /**
   * To be called right before somebody logs in: gives the account what was entered without one, in all tabs, or deletes it. Changes of which
   * nobody has said that they are theirs are undone. `entered` takes the place of what this tab has, which may be somebody else's.
   */
  endVisit(accountId: string, isOwn: boolean, entered?: TabEntries): void {
    this.settleChanges(false);
    const isForeign = (entry: AccountEntry) => entry.accountId !== accountId && !(isOwn && !entry.accountId);
    deleteEntries(this.storage, 'DEVICE', isForeign);
    deleteEntries(this.storage, 'TAB', (entry) => isForeign(entry) || (!!entered && !entry.accountId));
    let copy: number | undefined;
    for (const [key, text] of Object.entries(entered ?? {})) {
      const { value, copy: taken } = readEntry(text)!;
      copy = taken;
      this.storage.set(key as AccountKeys['TAB'], JSON.stringify({ value }), 'TAB');
    }
    const value = (isOwn && this.visit()?.value) || Math.random();
    this.storage.set<'TAB'>(VISIT, JSON.stringify({ value }), 'TAB');
    this.storage.set(VISIT, JSON.stringify({ accountId, value, copy }));
  }

  /**
   * Deletes what this tab still has of others: it may have been closed or asleep when they logged out, or somebody else logged in. Also what the
   * user has taken along into the tab in which they have logged in, and may have sent there.
   */
  tidyTab(): void {
    const accountId = this.accountId();
    const hasVisit = !!this.visit('TAB');
    if (!accountId && !hasVisit && this.visit() && this.auth.isTabOfApp) this.join();
    const isVisitOver = accountId ? !this.isTabTakenOver() : hasVisit && !this.isTabOfVisit;
    const taken = this.visit()?.copy;
    const isGone = ({ copy }: AccountEntry) => isVisitOver || (!!copy && copy === taken);
    deleteEntries(this.storage, 'TAB', (entry) => (entry.accountId ? entry.accountId !== accountId : isGone(entry)));
  }

  /** Deletes all that this tab has, after a logout in another one. */
  clearTab(): void {
    deleteEntries(this.storage, 'TAB');
  }

  /** The user of the account has visited the event in this tab before the login. */
  isTabTakenOver(): boolean {
    const visit = this.visit();
    return !!visit?.accountId && visit.accountId === this.accountId() && this.isTabOfVisit;
  }

  private get isTabOfVisit(): boolean {
    return this.visit('TAB')?.value === this.visit()?.value;
  }

  /**
   * Makes this tab part of the visit, unless something is here already, which may be somebody else's, or somebody waits for the link to their login.
   */
  private joinVisit(): void {
    if (!this.visit()) this.storage.set(VISIT, JSON.stringify({ value: Math.random() }));
    const isEmpty = !this.isAnyShared && !this.entered('DEVICE').includes('Mivora-wanted-place') && !this.entered('TAB').length;
    if (!this.visit('TAB') && this.visit() && isEmpty) this.join();
  }

  private join(): void {
    this.storage.set<StoragePlace>(VISIT, JSON.stringify(this.visit() ?? null), this.placeFor('TAB'));
  }

  private favorites(): readonly (readonly [key: AccountKeys['DEVICE'], entry: AccountEntry])[] {
    const keys = this.entered('DEVICE').filter(isFavorite) as readonly AccountKeys['DEVICE'][];
    return keys.map((key) => [key, readEntry(this.storage.get(key))!]);
  }

  /** What a favourite goes back to if its change was somebody else's. Null if there was nothing, undefined if the change is surely the visitor's. */
  private earlier(key: AccountKeys[StoragePlace]): unknown {
    const last = readEntry(this.storage.get<StoragePlace>(key));
    if (last?.earlier !== undefined) return last.earlier;
    return this.isVisitUnsure ? (last?.value ?? null) : undefined;
  }

  private mark(key: AccountKeys[StoragePlace], isDoubted: true | undefined): void {
    const entry: AccountEntry = { ...readEntry(this.storage.get<StoragePlace>(key, 'TAB'))!, isDoubted };
    this.storage.set<StoragePlace>(key, JSON.stringify(entry), 'TAB');
  }

  private visit(place?: StoragePlace): AccountEntry<number> | undefined {
    return readEntry(this.storage.get<StoragePlace>(VISIT, this.placeFor(place)));
  }

  /** The keys of what a visitor has here, apart from the way to the login on which they are. */
  private entered(place: StoragePlace): readonly AccountKeys[StoragePlace][] {
    const isOfVisitor = (key: AccountKeys[StoragePlace]) => {
      const entry = readEntry(this.storage.get(key, place));
      return !!entry && !entry.accountId && key !== VISIT && !(place === 'TAB' && key === 'Mivora-wanted-place');
    };
    return this.storage.keys(place).filter(isOfVisitor);
  }

  private placeFor(place?: StoragePlace): StoragePlace | undefined {
    return this.isPhoneApp ? 'DEVICE' : place;
  }

  private isOver(): boolean {
    return this.isDeleted || (!!this.pageAccountId && this.accountId() !== this.pageAccountId);
  }

  private accountId(): string | undefined {
    return this.auth.getAuth()?.decoded.accountId;
  }
}
