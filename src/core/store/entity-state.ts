import { createEnvironmentInjector, EnvironmentInjector, inject, InjectionToken } from '@angular/core';
import { Action, provideStore, Store } from '@ngrx/store';
import { EntityModel } from './model';

export interface Read {
  /** Its place in the order of reads and connections, which the store counts: the clock of the device can go back. */
  readonly since: number;
  /** It asks for what organisers edit. */
  readonly asksSource: boolean;
}

/** How much of a record there is: what lists bring, what everybody reads, or also what organisers edit. */
export type Level = 'projection' | 'model' | 'source';

/** The newest models of one id, or placeholders. */
export interface Levels {
  /** What a list brought, while `model` is missing or older. */
  readonly projection?: EntityModel;
  readonly model?: EntityModel;
  /** The one with what organisers edit. */
  readonly source?: EntityModel;
  /** What the last answer has not brought up to date. */
  readonly outdated?: 'model' | 'source' | 'both';
}

/** What the store holds of one id, and how it was last read. A model stays while it is read again. */
export interface Item extends Read, Levels {
  /** SUCCESS: the backend has answered, if only with a refusal. ERROR: it has not, and is asked again. */
  readonly status: 'LOADING' | 'SUCCESS' | 'ERROR';
}

/** What lists show of a record. */
export function newestOf(item?: Levels): EntityModel | undefined {
  return item?.projection ?? item?.model;
}

export interface ListState {
  readonly status: 'LOADING' | 'COMPLETE' | 'ERROR';
  readonly since: number;
  /** The backend said no, and is not asked again. */
  readonly isRefused?: boolean;
}

/**
 * All records of one kind. Only `entitiesReducer` writes the maps, and in place: a copy of 10,000 entries for each change
 * would cost milliseconds. Each change makes a new table around them.
 */
export interface EntityTable {
  readonly items: ReadonlyMap<unknown, Item>;
  /** Whole lists by organisation. */
  readonly lists: ReadonlyMap<string, ListState>;
  /** The changes on their way to the backend. */
  readonly running: ReadonlySet<Running>;
}

export interface Running {
  readonly orgId: string;
  /** The records that are changed; none while one is created. */
  readonly ids: readonly unknown[];
}

export type EntityTables = Readonly<Record<string, EntityTable>>;

/** A change of one table, as data. */
export interface EntityChange {
  readonly items?: Iterable<readonly [id: unknown, item: Item]>;
  readonly list?: readonly [orgId: string, state: ListState];
  readonly started?: Running;
  readonly ended?: Running;
}

export interface EntityAction extends Action, EntityChange {
  readonly entity: string;
}

interface WritableTable {
  readonly items: Map<unknown, Item>;
  readonly lists: Map<string, ListState>;
  readonly running: Set<Running>;
}

const makeTable = (): WritableTable => ({ items: new Map(), lists: new Map(), running: new Set() });
export const emptyTable: EntityTable = makeTable();

export function entitiesReducer(tables: EntityTables = {}, action: Action | EntityAction): EntityTables {
  if (!('entity' in action)) return tables;
  const table = { ...((tables[action.entity] as WritableTable | undefined) ?? makeTable()) };
  for (const [id, item] of action.items ?? []) table.items.set(id, item);
  if (action.list) table.lists.set(...action.list);
  if (action.started) table.running.add(action.started);
  if (action.ended) table.running.delete(action.ended);
  return { ...tables, [action.entity]: table };
}

/**
 * The central store, which begins with the first entity: nobody needs it before the login. Its checks are off: they would
 * freeze the maps, and models that compute a field on first use.
 */
export const CENTRAL_STORE = new InjectionToken<Store<{ entities: EntityTables }>>('central store', {
  factory: () => {
    const store = provideStore(
      { entities: entitiesReducer },
      { runtimeChecks: { strictActionImmutability: false, strictStateImmutability: false } },
    );
    return createEnvironmentInjector([store], inject(EnvironmentInjector)).get(Store);
  },
});
