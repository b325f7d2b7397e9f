import { randomUUID } from 'node:crypto';
import { Locale } from '../src/core/locale/locale.api';
import { TranslatedText, TranslatedTextJson } from '../src/core/locale/translated-text.api';
import type { ById } from '../src/core/requests/call';
import type { EntityApi } from '../src/core/store/entity.api';
import { renderMarkdown } from './markdown';
import { personId } from './people';
import { Caller, on, refuse, Refusal } from './protocol';
import type { World } from './world';

/** A record as organisers edit it; where `nameSource` stands, readers get `name` in their language. */
export type EntityRecord<J> = Omit<J, 'mtime'> & { readonly id: string; readonly orgId: string; readonly mtime: number };

/** Whether the caller may read an event's records, or change them. */
export function rightsOf({ claims, world }: Caller, orgId: string) {
  const accountId = claims?.accountId;
  const isOrganiser = !!accountId && !!world.event.get(orgId)?.admins?.includes(accountId);
  const isMember = isOrganiser || world.person.has(personId(orgId, accountId ?? ''));
  return { isOrganiser, isMember: !!accountId && isMember };
}

interface Options<J> {
  /** Everybody reads all of it, also before the login. */
  readonly isOpen?: boolean;
  /** What a new record has besides the fields that it was created with. */
  readonly added?: (id: string, orgId: string) => Partial<J>;
}

/**
 * Answers the calls of one kind of entity of an event: its members read, its organisers also change.
 * `records` says where the world keeps them.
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
  { isOpen, added }: Options<J> = {},
): void {
  // The names of the fields are known to the compiler where an entity is declared, but not in here.
  /* eslint-disable @typescript-eslint/no-explicit-any */
  const { id: idName, byId, one, many } = api.names;
  const calls = api as any;

  on<any, any, any, any>(calls.read, [isOpen ? 'NONE' : 'LOGIN'], (request, caller) => {
    const { isMember, isOrganiser } = rightsOf(caller, request.orgId);
    const read = (id: string) => {
      const record = records(caller.world).get(id);
      if (record?.orgId !== request.orgId) throw refuse('NOT_FOUND');
      if (!isOpen && !(request.source ? isOrganiser : isMember)) throw refuse('FORBIDDEN');
      return present(record!, localeOf(caller), request.source);
    };
    return { [byId]: readEach(request[`${idName}List`], read) };
  });

  on<any, any, any, any>(calls.list, ['LOGIN'], ({ orgId }, caller) => {
    if (!rightsOf(caller, orgId).isMember) return refuse('FORBIDDEN');
    const held = [...records(caller.world).values()].filter((it) => it.orgId === orgId);
    return { [many]: held.map((record) => present(record, localeOf(caller), false)) };
  });

  on<any, any, any, any>(calls.create, ['LOGIN'], ({ orgId, ...fields }, caller) => {
    if (!rightsOf(caller, orgId).isOrganiser) return refuse('FORBIDDEN');
    const id = randomUUID().replaceAll('-', '');
    const order = [...records(caller.world).values()].filter((it) => it.orgId === orgId).length;
    return put(caller, { id, orgId, [idName]: id, order, ctime: Date.now(), ...added?.(id, orgId) }, fields);
  });

  on<any, any, any, any>(calls.update, ['LOGIN'], ({ orgId, [idName]: id, ...fields }, caller) =>
    put(caller, find(caller, orgId, id), fields),
  );

  on<any, any, any, any>(calls.remove, ['LOGIN'], ({ orgId, [idName]: id }, caller) => {
    records(caller.world).delete(find(caller, orgId, id).id);
    return {};
  });

  function find(caller: Caller, orgId: string, id: string) {
    if (!rightsOf(caller, orgId).isOrganiser) throw refuse('FORBIDDEN');
    const record = records(caller.world).get(id);
    if (record?.orgId !== orgId) throw refuse('NOT_FOUND');
    return record;
  }

  function put(caller: Caller, record: { readonly id: string; readonly [field: string]: unknown }, fields: object) {
    const updated = changed(record, fields) as EntityRecord<J>;
    records(caller.world).set(record.id, updated);
    return { [one]: present(updated, localeOf(caller), true) };
  }
  /* eslint-enable @typescript-eslint/no-explicit-any */
}

/** Answers each id for itself; `read` throws a refusal for those that the caller does not get. */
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

/** The language in which the caller gets texts, unless the request names one. */
export function localeOf({ claims, world }: Caller): string {
  return world.account.get(claims?.accountId ?? '')?.locale ?? 'EN_US';
}

/** A record without the fields that the caller does not get. */
export function only<R extends object>(record: R, isWanted: (field: string) => boolean): R {
  return Object.fromEntries(Object.entries(record).filter(([field]) => isWanted(field))) as R;
}

type Json = Readonly<Record<string, unknown>>;

/** A record as a reader gets it: texts in one language, and with `source` in all of them as well. */
export function present<R extends object>(record: R, locale: string, source: boolean): R {
  const fields = Object.entries(record).flatMap(([key, value]) => {
    if (!key.endsWith('Source')) return [[key, presentValue(value, locale, source)]];
    const translated = [key.slice(0, -'Source'.length), translate(value as Texts, locale)];
    return source ? [translated, [key, value]] : [translated];
  });
  const shown = Object.fromEntries(fields);
  return shown.descriptionIsMarkdown ? { ...shown, description: renderMarkdown(shown.description) } : shown;
}

function presentValue(value: unknown, locale: string, source: boolean): unknown {
  if (Array.isArray(value)) return value.map((it) => presentValue(it, locale, source));
  return isObject(value) ? present(value, locale, source) : value;
}

/** A text, or the labels of several tags. */
type Texts = TranslatedTextJson | Readonly<Record<string, TranslatedTextJson>>;

function translate(texts: Texts, locale: string): unknown {
  if (Object.values(texts).some(isObject))
    return Object.fromEntries(Object.entries(texts).map(([tag, label]) => [tag, translate(label as TranslatedTextJson, locale)]));
  return TranslatedText.fromJson(texts as TranslatedTextJson).getTranslation(Locale.fromJson(locale));
}

/**
 * A record after an update, which sends only what changes, also inside of objects. Texts in all their languages are sent as
 * `name` and kept as `nameSource`; tests may send a plain text for all languages.
 */
export function changed<R extends object>(record: R, fields: object): R {
  return { ...merge(record as Json, fields), mtime: Date.now() } as unknown as R;
}

function merge(record: Json, fields: object): Json {
  const entries = Object.entries(fields).map(([key, value]) => {
    if (typeof value === 'string' && record[`${key}Source`]) return [`${key}Source`, { EN_US: value }];
    if (Array.isArray(value)) return [key, value.map((it) => (isObject(it) ? merge({}, it) : it))];
    if (!isObject(value)) return [key, value];
    const held = record[key];
    if (isObject(held)) return [key, merge(held, value)];
    const [first] = Object.keys(value);
    const isText = !first || key.endsWith('Labels') || !!Locale.getValueOrUndefined(first);
    if (!isText) return [key, merge({}, value)];
    return [key.endsWith('Source') ? key : `${key}Source`, value];
  });
  return { ...record, ...Object.fromEntries(entries) };
}

function isObject(value: unknown): value is Json {
  return typeof value === 'object' && !!value && !Array.isArray(value);
}
