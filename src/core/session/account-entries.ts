import type { StoragePlace, StorageService } from '../storage/storage.service';

/** The form in which `AccountStorageService` stores a value. That of a visitor has no `accountId`. */
export interface AccountEntry<T = unknown> {
  readonly accountId?: string;
  readonly value: T;
}

/** Undefined for what was stored otherwise. */
export function readEntry<T>(text: string | undefined): AccountEntry<T> | undefined {
  try {
    const json = JSON.parse(text ?? 'null');
    return typeof json === 'object' && json && 'value' in json ? json : undefined;
  } catch {
    return undefined;
  }
}

export function deleteEntries(
  storage: StorageService<Record<StoragePlace, string>>,
  place: StoragePlace,
  isGone: (entry: AccountEntry, key: string) => boolean = () => true,
): void {
  for (const key of storage.keys(place)) {
    const entry = readEntry(storage.get(key, place));
    if (entry && isGone(entry, key)) storage.del(key, place);
  }
}
