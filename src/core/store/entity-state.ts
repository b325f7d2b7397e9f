import { BehaviorSubject, type Observable, queueScheduler } from 'rxjs';
import type { EntityModel } from './model';

export interface Read {
  /** The sequence number of the read among all reads and reconnections. Not a time, because the device's clock can go back. */
  readonly since: number;
  /** The read asks for the fields that organisers edit. */
  readonly asksSource: boolean;
}

/** How much of a record there is: what lists bring, what everybody reads, or also what organisers edit. */
export type Level = 'projection' | 'model' | 'source';

/** The newest models of one id, or placeholders. */
export interface Levels {
  /** What a list brought, while `model` is missing or older. */
  readonly projection?: EntityModel;
  readonly model?: EntityModel;
  /** The model with the fields that organisers edit. */
  readonly source?: EntityModel;
  /** The levels that the last response did not bring up to date. */
  readonly outdated?: 'model' | 'source' | 'both';
}

/** What the store holds of one id, and how it was last read. A model stays while it is read again. */
export interface Item extends Read, Levels {
  /** SUCCESS: the backend has responded, possibly with a refusal. ERROR: it has not, and the read will be retried. */
  readonly status: 'LOADING' | 'SUCCESS' | 'ERROR';
}

/** What lists show of a record. */
export function newestOf(item?: Levels): EntityModel | undefined {
  return item?.projection ?? item?.model;
}

export interface ListState {
  readonly status: 'LOADING' | 'COMPLETE' | 'ERROR';
  readonly since: number;
  /** The backend refused the request, so it is not retried automatically. */
  readonly isRefused?: boolean;
}

/**
 * All records of one kind. Only `EntityState` writes the maps, and in place: copying 10,000 entries for each change would cost
 * milliseconds. Each change creates a new table object with the same maps.
 */
export interface EntityTable {
  readonly items: ReadonlyMap<unknown, Item>;
  /** Whole lists by organisation. */
  readonly lists: ReadonlyMap<string, ListState>;
  /** The changes that wait for the backend's response. */
  readonly running: ReadonlySet<Running>;
}

export interface Running {
  readonly orgId: string;
  /** The ids of the records being changed; empty for a creation. */
  readonly ids: readonly unknown[];
}

/** A change of one table, as data. */
export interface EntityChange {
  readonly items?: Iterable<readonly [id: unknown, item: Item]>;
  readonly list?: readonly [orgId: string, state: ListState];
  readonly started?: Running;
  readonly ended?: Running;
}

/** Holds the table of one kind of entity. */
export class EntityState {
  private readonly maps = { items: new Map<unknown, Item>(), lists: new Map<string, ListState>(), running: new Set<Running>() };
  private readonly current = new BehaviorSubject<EntityTable>(this.maps);

  readonly tables: Observable<EntityTable> = this.current.asObservable();

  get table(): EntityTable {
    return this.current.value;
  }

  /** A change made in reaction to another one, of any entity, waits until all subscribers have seen the first. */
  change({ items = [], list, started, ended }: EntityChange): void {
    queueScheduler.schedule(() => {
      for (const [id, item] of items) this.maps.items.set(id, item);
      if (list) this.maps.lists.set(...list);
      if (started) this.maps.running.add(started);
      if (ended) this.maps.running.delete(ended);
      this.current.next({ ...this.maps });
    });
  }
}
