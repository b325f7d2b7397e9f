export type ListStatus = 'INITIAL' | 'PARTIAL' | 'COMPLETE' | 'ERROR';

/** A list with its loading status. */
export class StatusArray<T> {
  constructor(
    readonly array: readonly T[],
    readonly status: ListStatus,
  ) {}

  static makeInitial<T>(): StatusArray<T> {
    return new StatusArray<T>([], 'INITIAL');
  }

  filter(isWanted: (it: T) => boolean): StatusArray<T> {
    return new StatusArray(this.array.filter(isWanted), this.status);
  }

  get isStatusInitial(): boolean {
    return this.status === 'INITIAL';
  }

  get isStatusPartial(): boolean {
    return this.status === 'PARTIAL';
  }

  /** More is to come. */
  get isLoading(): boolean {
    return this.isStatusInitial || this.isStatusPartial;
  }
}

/** The status of a list that is made from two lists. */
export function combinedStatus(a: ListStatus, b: ListStatus): ListStatus {
  if (a === b) return a;
  return a === 'ERROR' || b === 'ERROR' ? 'ERROR' : 'PARTIAL';
}
