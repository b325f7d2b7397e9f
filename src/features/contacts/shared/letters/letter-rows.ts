/** What can be filed under a letter. Contacts and groups can be passed as they are. */
export interface Filed {
  /** The letter, from `filingLetter`. */
  readonly label: string;
}

export interface LetterRow<T> {
  readonly entry: T;
  /** Only at the first entry of its letter. */
  readonly letter?: string;
}

export function letterRows<T extends Filed>(entries: readonly T[]): readonly LetterRow<T>[] {
  return entries.map((entry, i) => ({ entry, letter: entries[i - 1]?.label === entry.label ? undefined : entry.label }));
}
