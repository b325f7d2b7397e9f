import { inject, Injectable } from '@angular/core';
import { NativeReadyService } from '../phone-shell/native-ready.service';
import type { AccountKeys } from '../storage/storage-keys';
import { type StoragePlace, StorageService } from '../storage/storage.service';
import { type AccountEntry, deleteEntries, readEntry } from './account-entries';
import { AuthPersistenceService } from './auth-persistence.service';
import { isOpenedByApp } from './opened-by-app';

/** The visit of somebody without an account: that of the device, with the account that has taken it over, and that to which a tab belongs. */
const VISIT = 'Mivora-visit';

const places = ['DEVICE', 'TAB'] as const;

const isFavorite = (key: string) => key.startsWith('Mivora-favorite');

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

  get<T>(key: AccountKeys['DEVICE'], place?: 'DEVICE'): T | undefined;
  get<T>(key: AccountKeys['TAB'], place: 'TAB'): T | undefined;
  get<T>(key: AccountKeys[StoragePlace], place?: StoragePlace): T | undefined {
    const entry = this.isOver() ? undefined : readEntry<T>(this.storage.get(key, this.placeFor(place)));
    const isOwn = entry?.accountId === this.accountId() || (place === 'TAB' && !entry?.accountId && this.isTabTakenOver());
    return isOwn ? entry?.value : undefined;
  }

  /** The user's values under all keys that begin so, such as one for each event. */
  getAll<T>(start: string): readonly T[] {
    const begins = (key: string) => key.startsWith(start);
    const ofDevice = this.storage.keys('DEVICE').filter(begins);
    const ofTab = this.storage.keys('TAB').filter(begins);
    return [...ofDevice.map((key) => this.get<T>(key)), ...ofTab.map((key) => this.get<T>(key, 'TAB'))].filter((it) => it !== undefined);
  }

  /**
   * What the device has of the account's user from before the login. Take it over once the session is `confirmed`, as in `FavoriteService`:
   * before that, the page may load anew.
   */
  getOfVisitor<T>(key: AccountKeys['DEVICE']): T | undefined {
    const entry = this.isOver() ? undefined : readEntry<T>(this.storage.get(key));
    return entry && !entry.accountId && this.visit()?.accountId === this.accountId() ? entry.value : undefined;
  }

  set<P extends StoragePlace = 'DEVICE'>(key: AccountKeys[P], value: unknown, place?: P): void {
    if (this.isOver()) return;
    const entry: AccountEntry = { accountId: this.accountId(), value };
    if (!entry.accountId) this.joinVisit();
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
    return !this.accountId() && this.visit('TAB')?.value !== this.visit()?.value;
  }

  /** Nobody has ended the visit of this tab, or has logged in since. But the event may no longer let visitors in. */
  get isVisitOpen(): boolean {
    const visit = this.visit();
    return !!visit && !visit.accountId && visit.value === this.visit('TAB')?.value;
  }

  get hasUnsureFavorites(): boolean {
    return this.isVisitUnsure && this.entered('DEVICE').some(isFavorite);
  }

  /** To be called when the user says whether that is theirs. */
  settleVisit(isOwn: boolean): void {
    if (!isOwn) for (const place of places) for (const key of this.entered(place)) this.storage.del<StoragePlace>(key, place);
    this.storage.set<StoragePlace>(VISIT, JSON.stringify(this.visit() ?? null), this.placeFor('TAB'));
  }

  /** To be called when an address is opened in this tab. */
  doubtVisit(): void {
    if (!this.isPhoneApp) this.storage.del(VISIT, 'TAB');
  }

  /** To be called right before somebody logs in: gives the account what was entered without one, in all tabs, or deletes it. */
  endVisit(accountId: string, isOwn: boolean): void {
    const isForeign = (entry: AccountEntry) => entry.accountId !== accountId && !(isOwn && !entry.accountId);
    for (const place of places) deleteEntries(this.storage, place, isForeign);
    const value = (isOwn && this.visit()?.value) || Math.random();
    this.storage.set<'TAB'>(VISIT, JSON.stringify({ value }), 'TAB');
    this.storage.set(VISIT, JSON.stringify({ accountId, value }));
  }

  /** Deletes what this tab still has of others: it may have been closed or asleep when they logged out, or somebody else logged in. */
  tidyTab(): void {
    const accountId = this.accountId();
    const visit = this.visit('TAB');
    if (!accountId && !visit && this.visit() && isOpenedByApp()) this.settleVisit(true);
    const isVisitOver = accountId ? !this.isTabTakenOver() : !!visit && visit.value !== this.visit()?.value;
    deleteEntries(this.storage, 'TAB', (entry) => (entry.accountId ? entry.accountId !== accountId : isVisitOver));
  }

  /** Deletes all that this tab has, after a logout in another one. */
  clearTab(): void {
    deleteEntries(this.storage, 'TAB');
  }

  /** The user of the account has visited the event in this tab before the login. */
  isTabTakenOver(): boolean {
    const visit = this.visit();
    return !!visit?.accountId && visit.accountId === this.accountId() && visit.value === this.visit('TAB')?.value;
  }

  /** Unless something is there already, which may be somebody else's. */
  private joinVisit(): void {
    if (!this.visit()) this.storage.set(VISIT, JSON.stringify({ value: Math.random() }));
    const isEmpty = !this.entered('DEVICE').some(isFavorite) && !this.entered('TAB').length;
    if (!this.visit('TAB') && this.visit() && isEmpty) this.settleVisit(true);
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
    return !!this.pageAccountId && this.accountId() !== this.pageAccountId;
  }

  private accountId(): string | undefined {
    return this.auth.getAuth()?.decoded.accountId;
  }
}
