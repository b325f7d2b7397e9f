import type { StoragePlace, StorageService } from '../storage/storage.service';

/** The form in which `AccountStorageService` stores a value. That of a visitor has no `accountId`. */
export interface AccountEntry<T = unknown> {
  readonly accountId?: string;
  readonly value: T;
  /** What it was before a change that may not be the same visitor's. Null if there was nothing. */
  readonly earlier?: T | null;
  /** A number for each time that this was copied for a login in another tab. A visit has that of the copy with which somebody has logged in. */
  readonly copy?: number;
  /** An address was opened in this tab since somebody has entered this, perhaps by somebody else. */
  readonly isDoubted?: true;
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
  isGone: (entry: AccountEntry) => boolean = () => true,
): void {
  for (const key of storage.keys(place)) {
    const entry = readEntry(storage.get(key, place));
    if (entry && isGone(entry)) storage.del(key, place);
  }
}
