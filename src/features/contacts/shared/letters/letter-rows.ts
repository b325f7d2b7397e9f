/** What can be filed under a letter. Contacts and groups can be passed as they are. */
export interface Filed {
  /** The letter, from `filingLetter`. */
  readonly label: string;
}

/** A row of a list by letter: the heading of a letter, or one of the entries below it. */
export type LetterRow<T> = { readonly letter: string } | { readonly letter?: undefined; readonly entry: T };

/** The entries in their order, with a heading before the first one of each letter. */
export function letterRows<T extends Filed>(entries: readonly T[]): readonly LetterRow<T>[] {
  const byLetter = new Map<string, T[]>();
  for (const entry of entries) {
    const filed = byLetter.get(entry.label);
    if (filed) filed.push(entry);
    else byLetter.set(entry.label, [entry]);
  }
  return [...byLetter].flatMap(([letter, filed]) => [{ letter }, ...filed.map((entry) => ({ entry }))]);
}
