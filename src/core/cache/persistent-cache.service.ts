import { inject, Injectable } from '@angular/core';
import type { IDBPObjectStore, StoreNames } from 'idb';
import { defer, type Observable } from 'rxjs';
import { LocaleService } from '../locale/locale.service';
import { log } from '../log/logger';
import { AuthPersistenceService } from '../session/auth-persistence.service';
import { LoginService } from '../session/login.service';
import { type CachedAnswer, type CacheDatabase, type CacheKey, type CacheSchema, openCache } from './cache-database';

/**
 * Caches backend responses on the device, so that a later start can show them at once. The cache belongs to one account and holds no
 * organiser-only data. Where storage is unavailable, it is always empty.
 */
@Injectable({ providedIn: 'root' })
export class PersistentCacheService {
  private readonly login = inject(LoginService);
  private readonly auth = inject(AuthPersistenceService);
  private readonly locale = inject(LocaleService);
  /** Every session change reloads the page, so the account stays the same while the page lives. */
  readonly accountId = this.currentAccountId();
  private database?: Promise<CacheDatabase>;

  /** What is stored for each of the ids, in their order. */
  getMulti(type: string, ids: readonly unknown[]): Observable<readonly (CachedAnswer | undefined)[]> {
    return defer(async () => {
      const found = await this.use('answers', 'readonly', (store) => Promise.all(ids.map((id) => store.get(this.key(type, id)))));
      return found ?? ids.map(() => undefined);
    });
  }

  /** Everything of one kind in one organisation, to search it without the backend. */
  all(type: string, orgId: string): Observable<readonly CachedAnswer[]> {
    return defer(async () => {
      const found = await this.use('answers', 'readonly', (store) =>
        store.getAll(IDBKeyRange.bound(this.key(type, `${orgId}-`), this.key(type, `${orgId}-\uffff`))),
      );
      return found ?? [];
    });
  }

  /** Stores in the background. */
  putMulti(type: string, answers: readonly (CachedAnswer & { readonly id: unknown })[]): void {
    void this.use('answers', 'readwrite', (store) =>
      Promise.all(answers.map(({ id, answer, atime }) => store.put({ answer, atime }, this.key(type, id)))),
    );
  }

  /** Returns undefined when IndexedDB fails, or when the account is no longer logged in. */
  async use<Name extends StoreNames<CacheSchema>, Mode extends IDBTransactionMode, T>(
    name: Name,
    mode: Mode,
    work: (store: IDBPObjectStore<CacheSchema, [Name], Name, Mode>) => Promise<T>,
  ): Promise<T | undefined> {
    if (!this.accountId) return undefined;
    try {
      const database = await (this.database ??= openCache(this.accountId));
      if (this.currentAccountId() !== this.accountId) return undefined;
      const transaction = database.transaction(name, mode);
      const [result] = await Promise.all([work(transaction.store), transaction.done]);
      return result;
    } catch (error) {
      log.debug('the cache is not available:', error);
      if (error instanceof DOMException && error.name === 'InvalidStateError') this.database = undefined; // deleted meanwhile
      return undefined;
    }
  }

  /** None for an edit link beside a login, whose files may wait there to be sent. */
  private currentAccountId(): string | undefined {
    return this.login.jwt && !this.auth.isLoginWaiting ? this.login.accountId() : undefined;
  }

  private key(type: string, id: unknown): CacheKey {
    return [this.accountId ?? '', this.locale.locale, type, String(id)];
  }
}
