import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Subscription } from 'rxjs';
import { heldLock } from '../push/held-lock';
import type { KeptFile } from './cache-database';
import { PersistentCacheService } from './persistent-cache.service';

/** All files together. More would take the room of other pages, and long to write. */
const MOST_BYTES = 100 * 1024 * 1024;

/**
 * Keeps files on the device until they are sent: a phone closes its apps unasked. Like the cache beside them, they belong to the account, and a
 * logout deletes them. One tab at a time has them in hand.
 */
@Injectable({ providedIn: 'root' })
export class KeptFilesService {
  private readonly cache = inject(PersistentCacheService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly locks = new Map<string, Subscription>();

  /** Resolves to whether they are kept: there may be no room. */
  async keep(id: string, files: readonly KeptFile[]): Promise<boolean> {
    void this.lock(id);
    const isKept = await this.cache.use('files', 'readwrite', async (store) => {
      const all = [...(await store.getAll()), files].flat();
      if (all.reduce((sum, { blob }) => sum + blob.size, 0) > MOST_BYTES) return false;
      await store.put(files, this.key(id));
      return true;
    });
    return !!isKept;
  }

  /** Waits while another tab has them in hand. Undefined if they are not kept. */
  async take(id: string): Promise<readonly KeptFile[] | undefined> {
    await this.lock(id);
    return this.cache.use('files', 'readonly', (store) => store.get(this.key(id)));
  }

  drop(id: string): void {
    this.locks.get(id)?.unsubscribe();
    this.locks.delete(id);
    void this.cache.use('files', 'readwrite', (store) => store.delete(this.key(id)));
  }

  /** Deletes what nobody needs any more: the page may have ended before it could. */
  tidyUp(ids: () => readonly string[]): void {
    void this.cache.use('files', 'readwrite', async (store) => {
      const keys = await store.getAllKeys();
      const needed = ids();
      await Promise.all(keys.filter(([, id]) => !needed.includes(id)).map((key) => store.delete(key)));
    });
  }

  /** Resolves once this tab has the lock, and where there are none. */
  private lock(id: string): Promise<void> {
    return new Promise((resolve) => {
      if (!navigator.locks) return resolve();
      const lock = heldLock(`Mivora-files/${id}`).pipe(takeUntilDestroyed(this.destroyRef));
      this.locks.set(id, lock.subscribe({ next: resolve, error: () => resolve() }));
    });
  }

  private key(id: string): [string, string] {
    return [this.cache.accountId ?? '', id];
  }
}
