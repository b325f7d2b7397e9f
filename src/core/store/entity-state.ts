import { BehaviorSubject, type Observable, queueScheduler } from 'rxjs';
import { idOf, type Declaration } from './declaration';
import { type Answer, type Built, EntityBuilder, type Item, type Read } from './entity-builder';
import { metaOf, type ModelMeta, type ReadAnew } from './model';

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

/** Holds the table of one kind of entity, and turns answers into its items. */
export class EntityState<Id> {
  private readonly maps = { items: new Map<unknown, Item>(), lists: new Map<string, ListState>(), running: new Set<Running>() };
  private readonly current = new BehaviorSubject<EntityTable>(this.maps);
  private readonly builder: EntityBuilder;

  readonly tables: Observable<EntityTable> = this.current.asObservable();

  constructor(
    private readonly declaration: Declaration,
    readAnew: ReadAnew,
  ) {
    this.builder = new EntityBuilder(declaration, readAnew);
  }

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

  /** What an answer brings. */
  built(id: Id, answer: Answer, meta: ModelMeta): Built {
    return this.builder.build(id, answer, meta);
  }

  /** The item of an id after a read has ended; `built` is undefined when the backend could not be reached. */
  settled(id: Id, read: Read, built: Built | undefined, meta: ModelMeta): Item {
    return this.builder.settle(id, this.maps.items.get(id), read, built, meta);
  }

  /** The items of whole records, as lists and changes bring them. */
  received(orgId: string, records: readonly object[], since: number, meta: ModelMeta): Map<Id, Item> {
    return new Map(
      records.map((json) => {
        const id = idOf(orgId, json, this.declaration) as Id;
        return [id, this.settled(id, { since, asksSource: false }, this.built(id, { success: true, model: json }, meta), meta)];
      }),
    );
  }

  /** The item of a record that is known not to exist. */
  missing(id: Id, since: number): Item {
    const meta = metaOf({});
    const built = this.built(id, { success: false, reason: 'NOT_FOUND' }, meta);
    return this.builder.settle(id, undefined, { since, asksSource: true }, built, meta);
  }
}
