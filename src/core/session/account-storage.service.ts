import { inject, Injectable } from '@angular/core';
import { NativeReadyService } from '../phone-shell/native-ready.service';
import type { AccountKeys } from '../storage/storage-keys';
import { type StoragePlace, StorageService } from '../storage/storage.service';
import { type AccountEntry, deleteEntries, readEntry } from './account-entries';
import { AuthPersistenceService } from './auth-persistence.service';

/**
 * Stores on the device what belongs to the account. Others on the same device do not see it, and a logout deletes it. A phone closes its apps
 * unasked, also while somebody writes, or pays in the app of a bank: there, what a tab would have stays.
 */
@Injectable({ providedIn: 'root' })
export class AccountStorageService {
  private readonly storage: StorageService<AccountKeys> = inject(StorageService);
  private readonly auth = inject(AuthPersistenceService);
  private readonly isPhoneApp = inject(NativeReadyService).isAvailable;

  /** Another session comes with a page load, so what still runs before that must neither read nor write. */
  private readonly pageAccountId = this.accountId();

  get<T>(key: AccountKeys['DEVICE'], place?: 'DEVICE'): T | undefined;
  get<T>(key: AccountKeys['TAB'], place: 'TAB'): T | undefined;
  get<T>(key: AccountKeys[StoragePlace], place?: StoragePlace): T | undefined {
    const entry = this.isOver() ? undefined : readEntry<T>(this.storage.get(key, this.placeFor(place)));
    // What a visitor has entered in this tab is still theirs after the login.
    const isOwn = entry?.accountId === this.accountId() || (place === 'TAB' && !entry?.accountId);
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
   * What the device still has from before the login, as somebody who visited an event without an account. Take it over once the session is
   * `confirmed`, as in `FavoriteService`: before that, the page may load anew.
   */
  getOfVisitor<T>(key: AccountKeys['DEVICE']): T | undefined {
    const entry = this.isOver() ? undefined : readEntry<T>(this.storage.get(key));
    return entry?.accountId ? undefined : entry?.value;
  }

  set<P extends StoragePlace = 'DEVICE'>(key: AccountKeys[P], value: unknown, place?: P): void {
    const entry: AccountEntry = { accountId: this.accountId(), value };
    if (!this.isOver()) this.storage.set<StoragePlace>(key, JSON.stringify(entry), this.placeFor(place));
  }

  del<P extends StoragePlace = 'DEVICE'>(key: AccountKeys[P], place?: P): void {
    if (!this.isOver()) this.storage.del<StoragePlace>(key, this.placeFor(place));
  }

  /** Deletes what this tab still has of other accounts: it may have been closed or asleep when they logged out. */
  tidyTab(): void {
    deleteEntries(this.storage, 'TAB', ({ accountId }) => !!accountId && accountId !== this.accountId());
  }

  /** Deletes all that this tab has, after a logout in another one. */
  clearTab(): void {
    deleteEntries(this.storage, 'TAB');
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
