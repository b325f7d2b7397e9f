import type { DBSchema, IDBPDatabase } from 'idb';
import type { ById } from '../requests/call';

const NAME = 'Mivora-cache';
const LONGEST_MS = 30 * 24 * 60 * 60 * 1000;

/** What the backend answered for one id, and when. */
export interface CachedAnswer {
  readonly answer: ById<unknown>[string];
  /** The server's time of the answer, in milliseconds. */
  readonly atime: number;
}

export type CacheKey = [accountId: string, locale: string, type: string, id: string];

/** A file that the user wants to send. */
export interface KeptFile {
  readonly caption: string;
  readonly filename: string;
  readonly blob: Blob;
  /** Send the picture as it is. */
  readonly isOriginal: boolean;
}

export interface CacheSchema extends DBSchema {
  answers: { key: CacheKey; value: CachedAnswer; indexes: { atime: number } };
  files: { key: [accountId: string, id: string]; value: readonly KeptFile[] };
}
export type CacheDatabase = IDBPDatabase<CacheSchema>;

/** Opens the cache for one account, and deletes old entries and those of other accounts. */
export async function openCache(accountId: string): Promise<CacheDatabase> {
  const { openDB } = await import('idb');
  const database = await openDB<CacheSchema>(NAME, 2, {
    upgrade: (db, before) => {
      if (!before) db.createObjectStore('answers').createIndex('atime', 'atime');
      db.createObjectStore('files');
    },
    // Another tab logs out, or runs a newer version of the app.
    blocking: (_, __, event) => (event.target as IDBDatabase).close(),
  });
  const transaction = database.transaction(['answers', 'files'], 'readwrite');
  const { done } = transaction;
  const tidyUp = async () => {
    for (const name of ['answers', 'files'] as const) {
      const store = transaction.objectStore(name);
      // Arrays sort after all strings, so these ranges are all keys before and after those of the account.
      await store.delete(IDBKeyRange.upperBound([accountId]));
      await store.delete(IDBKeyRange.lowerBound([accountId, []]));
    }
    const answers = transaction.objectStore('answers');
    const old = await answers.index('atime').getAllKeys(IDBKeyRange.upperBound(Date.now() - LONGEST_MS));
    await Promise.all(old.map((key) => answers.delete(key)));
  };
  await Promise.all([tidyUp(), done]);
  return database;
}

export function deleteCache(): void {
  try {
    indexedDB.deleteDatabase(NAME);
  } catch {
    // storage is switched off: there is nothing to delete
  }
}
