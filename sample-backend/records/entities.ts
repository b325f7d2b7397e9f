import { randomUUID } from 'node:crypto';
import type { ById } from '../../src/core/requests/call';
import type { EntityApi } from '../../src/core/store/entity.api';
import { checkOrganiser, mayEnter } from './event-access';
import { changed, only, present } from './present';
import { type Caller, on, Refusal, refuse } from '../server/protocol';
import type { World } from '../world';
import { clock } from '../server/clock';

/** A record as organisers edit it. If it has `nameSource`, readers get `name` in their language. */
export type EntityRecord<J> = Omit<J, 'mtime'> & { readonly id: string; readonly orgId: string; readonly mtime: number };

interface Options<J> {
  /** Everybody may read all fields, also before the login. */
  readonly isOpen?: boolean;
  /** Only organisers get the list. */
  readonly isListInternal?: boolean;
  /** What a new record has besides the fields that it was created with. */
  readonly added?: (id: string, orgId: string) => Partial<J>;
  /** What follows from a change. */
  readonly updated?: (caller: Caller, orgId: string, id: string) => void;
  /** What goes with a record that is deleted. */
  readonly removed?: (caller: Caller, orgId: string, id: string) => void;
}

/**
 * Handles the calls of one kind of entity of an event: members may read, organisers may also change. `records` selects the collection in
 * the world.
 */
export function onEntity<
  J extends object,
  F extends object,
  R extends string,
  I extends string,
  B extends string,
  O extends string,
  M extends string,
  C extends object,
>(
  api: EntityApi<J, F, R, I, B, O, M, C>,
  records: (world: World) => Map<string, EntityRecord<J>>,
  { isOpen, isListInternal, added, updated, removed }: Options<J> = {},
): void {
  // The names of the fields are known to the compiler where an entity is declared, but not in here.
  /* eslint-disable @typescript-eslint/no-explicit-any */
  const { id: idName, recordId = idName, byId, one, many } = api.names;
  const calls = api as any;

  on<any, any, any, any>(calls.read, isOpen ? ['NONE'] : ['LOGIN', 'ORG_ANON'], ({ orgId, source, ...request }, caller) => ({
    [byId]: readEach(request[`${idName}List`], (id) => {
      const record = recordIn(records(caller.world), orgId, id);
      if (!isOpen && source) checkOrganiser(caller, orgId);
      if (!isOpen && !mayEnter(caller, orgId)) throw refuse('FORBIDDEN');
      return present(record, caller, source);
    }),
  }));

  on<any, any, any, any>(calls.list, ['LOGIN', 'ORG_ANON'], ({ orgId }, caller) => {
    if (isListInternal) checkOrganiser(caller, orgId);
    if (!mayEnter(caller, orgId)) return refuse('FORBIDDEN');
    return { [many]: recordsIn(records(caller.world), orgId).map((record) => present(record, caller, false)) };
  });

  on<any, any, any, any>(calls.create, ['LOGIN'], ({ orgId, ...fields }, caller) => {
    checkOrganiser(caller, orgId);
    const id = newId();
    const order = recordsIn(records(caller.world), orgId).length;
    const given = only(fields, (field) => fields[field] !== null);
    return put(caller, { id, orgId, order, ctime: clock.now(), ...added?.(id, orgId) }, given);
  });

  on<any, any, any, any>(calls.update, ['LOGIN'], ({ orgId, [idName]: id, ...fields }, caller) => {
    checkOrganiser(caller, orgId);
    const answer = put(caller, recordIn(records(caller.world), orgId, id), fields);
    updated?.(caller, orgId, id);
    return answer;
  });

  on<any, any, any, any>(calls.remove, ['LOGIN'], ({ orgId, [idName]: id }, caller) => {
    checkOrganiser(caller, orgId);
    records(caller.world).delete(recordIn(records(caller.world), orgId, id).id);
    removed?.(caller, orgId, id);
    return {};
  });

  function put(caller: Caller, record: { readonly id: string; readonly [field: string]: unknown }, fields: object) {
    const updated = changed(record, { ...fields, [recordId]: record.id }) as EntityRecord<J>;
    records(caller.world).set(record.id, updated);
    return { [one]: present(updated, caller, true) };
  }
  /* eslint-enable @typescript-eslint/no-explicit-any */
}

type InEvent = { readonly orgId: string };

export function recordsIn<R extends InEvent>(records: ReadonlyMap<string, R>, orgId: string): R[] {
  return [...records.values()].filter((it) => it.orgId === orgId);
}

export function recordIn<R extends InEvent>(records: ReadonlyMap<string, R>, orgId: string, id: string): R {
  const record = records.get(id);
  if (record?.orgId !== orgId) throw refuse('NOT_FOUND');
  return record;
}

/** Without the "-" that separates the parts of longer ids. */
export function newId(): string {
  return randomUUID().replaceAll('-', '');
}

/** One page of a list: up to `limit` items from the cursor on, and the reply's paging fields. */
export function pageOf<T>(all: readonly T[], { limit, cursor }: { readonly limit: number; readonly cursor?: string | null }) {
  const start = Number(cursor ?? 0);
  const end = start + limit;
  return { page: all.slice(start, end), rest: { more: end < all.length, cursor: String(end) } };
}

/** Returns a separate result for each id; `read` throws a refusal for those that the caller may not see. */
export function readEach<M extends object>(ids: readonly string[], read: (id: string) => M): ById<M> {
  const answer = (id: string): ById<M>[string] => {
    try {
      return { success: true, model: read(id) };
    } catch (error) {
      if (error instanceof Refusal) return { success: false, reason: error.reason };
      throw error;
    }
  };
  return Object.fromEntries(ids.map((id) => [id, answer(id)]));
}
