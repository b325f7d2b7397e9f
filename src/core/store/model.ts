import { type Observable, of } from 'rxjs';

/** Where a model comes from. */
export interface ModelMeta {
  /** The server's time of the answer, in milliseconds. */
  readonly atime: number;
  /** The model comes from the device's cache, not from a new response. */
  readonly isFromCache: boolean;
}

/** For what has just been answered. */
export function metaOf({ atime = Date.now() }: { readonly atime?: number }): ModelMeta {
  return { atime, isFromCache: false };
}

/** Why there is a placeholder instead of a record. */
export type Special = 'EXISTS' | 'NETWORK' | 'OUTAGE' | 'PERMISSION';

/** How the store reads one of its records anew. */
export type ReadAnew = (id: never) => Observable<EntityModel | undefined>;

/** The members that every record of the store has. Each kind of entity adds its own fields. */
export class EntityModel<Id = unknown> {
  readonly #readAnew?: ReadAnew;

  constructor(
    private readonly id: Id,
    readonly mtime: Date,
    readonly meta: ModelMeta,
    private readonly special?: Special,
    readAnew?: ReadAnew,
  ) {
    this.#readAnew = readAnew;
  }

  /**
   * Reads the record anew, also for all others who watch it. Emits once; undefined if it could not be read in time. If no message tells of others'
   * changes, it fails with a `UserError` then: what could not be read is not overwritten.
   */
  readAnew(): Observable<this | undefined> {
    return (this.#readAnew?.(this.id as never) ?? of(undefined)) as Observable<this | undefined>;
  }

  getId(): Id {
    return this.id;
  }

  /** False for the placeholder of a record that could not be read; `isSpecial…` then says why. */
  isNormal(): boolean {
    return !this.special;
  }

  isSpecialExists(): boolean {
    return this.special === 'EXISTS';
  }

  isSpecialNetwork(): boolean {
    return this.special === 'NETWORK' || this.isSpecialOutage();
  }

  /** The case of `isSpecialNetwork` in which no response came; the store retries the read automatically. */
  isSpecialOutage(): boolean {
    return this.special === 'OUTAGE';
  }

  isSpecialPermission(): boolean {
    return this.special === 'PERMISSION';
  }

  /** Negative when this one is older. */
  compareTo(other: { readonly mtime: Date }): number {
    return this.mtime.getTime() - other.mtime.getTime();
  }
}

export type Model<Id, F> = EntityModel<Id> & Readonly<F>;
