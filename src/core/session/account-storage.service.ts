import { inject, Injectable } from '@angular/core';
import { NativeReadyService } from '../phone-shell/native-ready.service';
import type { AccountKeys } from '../storage/storage-keys';
import { type StoragePlace, StorageService } from '../storage/storage.service';
import { readEntry } from './account-entries';
import { AuthPersistenceService } from './auth-persistence.service';
import { VisitService } from './visit.service';

const places = ['DEVICE', 'TAB'] as const;

/**
 * Stores on the device what belongs to the account. Others on the same device do not see it, and a logout deletes it. What somebody has entered
 * before the login goes to their account, or is deleted: `VisitService` knows whose it is. A phone closes its apps unasked, also while somebody
 * writes, or pays in the app of a bank: there, what a tab would have stays.
 */
@Injectable({ providedIn: 'root' })
export class AccountStorageService {
  private readonly storage: StorageService<AccountKeys> = inject(StorageService);
  private readonly auth = inject(AuthPersistenceService);
  private readonly visits = inject(VisitService);
  readonly isPhoneApp = inject(NativeReadyService).isAvailable;

  /** Another session comes with a page load, so what still runs before that must neither read nor write. */
  private readonly pageAccountId = this.accountId();

  get<T>(key: AccountKeys['DEVICE'], place?: 'DEVICE'): T | undefined;
  get<T>(key: AccountKeys['TAB'], place: 'TAB'): T | undefined;
  get<T>(key: AccountKeys[StoragePlace], place?: StoragePlace): T | undefined {
    const entry = this.isOver() ? undefined : readEntry<T>(this.storage.get(key, this.placeFor(place)));
    const isOwn = entry?.accountId === this.accountId() || (place === 'TAB' && !entry?.accountId && this.visits.isOwn('TAB'));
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
   * Only what was entered without an account: by the visitor, or by the account's user before the login. Give it to the account once the session is
   * `confirmed`, as in `FavoriteService`: before that, the page may load anew.
   */
  getOfVisitor<P extends StoragePlace = 'DEVICE', T = unknown>(key: AccountKeys[P], place?: P): T | undefined {
    const entry = this.isOver() ? undefined : readEntry<T>(this.storage.get<StoragePlace>(key, this.placeFor(place)));
    return entry && !entry.accountId && this.visits.isOwn(place) ? entry.value : undefined;
  }

  set<P extends StoragePlace = 'DEVICE'>(key: AccountKeys[P], value: unknown, place?: P): void {
    if (this.isOver()) return;
    const accountId = this.accountId();
    if (!accountId) this.visits.prepare(key);
    this.storage.set<StoragePlace>(key, JSON.stringify({ accountId, value }), this.placeFor(place));
  }

  del<P extends StoragePlace = 'DEVICE'>(key: AccountKeys[P], place?: P): void {
    if (!this.isOver()) this.storage.del<StoragePlace>(key, this.placeFor(place));
  }

  private placeFor(place?: StoragePlace): StoragePlace | undefined {
    return this.isPhoneApp ? 'DEVICE' : place;
  }

  private isOver(): boolean {
    return this.visits.isDeleted || (!!this.pageAccountId && this.accountId() !== this.pageAccountId);
  }

  private accountId(): string | undefined {
    return this.auth.getAuth()?.decoded.accountId;
  }
}
