import { randomUUID } from 'node:crypto';
import { Locale } from '../src/core/locale/locale.api';
import { TranslatedText, TranslatedTextJson } from '../src/core/locale/translated-text.api';
import type { ById } from '../src/core/requests/call';
import type { EntityApi } from '../src/core/store/entity.api';
import { Caller, on, refuse } from './protocol';
import type { World } from './world';

/** A record as organisers edit it; where `nameSource` stands, readers get `name` in their language. */
export type EntityRecord<J> = Omit<J, 'mtime'> & { readonly id: string; readonly eventId: string; readonly mtime: number };

/** Whether the caller may read an event's records, or change them. */
export function rightsOf({ account, world }: Pick<Caller, 'account' | 'world'>, eventId: string) {
  const event = world.event.get(eventId);
  const isOrganiser = !!event?.adminIds.includes(account.id);
  const isMember = isOrganiser || [...world.person.values()].some((it) => it.accountId === account.id && it.eventId === eventId);
  return { isOrganiser, isMember };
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
>(api: EntityApi<J, F, R, I, B, O, M>, records: (world: World) => Map<string, EntityRecord<J>>): void {
  // The names of the fields are known to the compiler where an entity is declared, but not in here.
  /* eslint-disable @typescript-eslint/no-explicit-any */
  const { id: idName, byId, one, many } = api.names;
  const calls = api as any;

  on<any, any, any, any>(calls.read, ['LOGIN'], (request, caller) => {
    const { isMember, isOrganiser } = rightsOf(caller, request.orgId);
    const answers = (request[`${idName}List`] as string[]).map((id): [string, ById<object>[string]] => {
      const record = records(caller.world).get(id);
      if (!record || record.eventId !== request.orgId) return [id, { success: false, reason: 'NOT_FOUND' }];
      if (!isMember || (request.source && !isOrganiser)) return [id, { success: false, reason: 'FORBIDDEN' }];
      return [id, { success: true, model: present(record, caller.account.locale, request.source) }];
    });
    return { [byId]: Object.fromEntries(answers) };
  });

  on<any, any, any, any>(calls.list, ['LOGIN'], ({ orgId }, caller) => {
    if (!rightsOf(caller, orgId).isMember) return refuse('FORBIDDEN');
    const held = [...records(caller.world).values()].filter(({ eventId }) => eventId === orgId);
    return { [many]: held.map((record) => present(record, caller.account.locale, false)) };
  });

  on<any, any, any, any>(calls.create, ['LOGIN'], ({ orgId, ...fields }, caller) => {
    if (!rightsOf(caller, orgId).isOrganiser) return refuse('FORBIDDEN');
    const id = randomUUID().replaceAll('-', '');
    const order = [...records(caller.world).values()].filter(({ eventId }) => eventId === orgId).length;
    return put(caller, { id, eventId: orgId, [idName]: id, order }, fields);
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
    if (record?.eventId !== orgId) throw refuse('NOT_FOUND');
    return record;
  }

  function put(
    { world, account }: Caller,
    record: { readonly id: string; readonly eventId: string; readonly [field: string]: unknown },
    fields: object,
  ) {
    const changed = { ...record, ...toRecord(fields), mtime: Date.now() } as EntityRecord<J>;
    records(world).set(record.id, changed);
    return { [one]: present(changed, account.locale, true) };
  }
  /* eslint-enable @typescript-eslint/no-explicit-any */
}

/** A record as a reader gets it: texts in one language, and with `source` in all of them as well. */
export function present(record: object, locale: string, source: boolean): object {
  const fields = Object.entries(record).flatMap(([key, value]) => {
    if (!key.endsWith('Source')) return [[key, value]];
    const translated = [
      key.slice(0, -'Source'.length),
      translate(value as TranslatedTextJson | Record<string, TranslatedTextJson>, locale),
    ];
    return source ? [translated, [key, value]] : [translated];
  });
  return Object.fromEntries(fields);
}

/** Of a text, or of the labels of several tags. */
function translate(texts: TranslatedTextJson | Record<string, TranslatedTextJson>, locale: string): unknown {
  const isLabels = Object.values(texts).some((it) => typeof it === 'object');
  if (isLabels)
    return Object.fromEntries(Object.entries(texts).map(([tag, label]) => [tag, translate(label as TranslatedTextJson, locale)]));
  return TranslatedText.fromJson(texts as TranslatedTextJson).getTranslation(Locale.fromJson(locale));
}

/** Texts in several languages are sent as `name` and kept as `nameSource`. */
export function toRecord(fields: object): object {
  return Object.fromEntries(Object.entries(fields).map(([key, value]) => [isTexts(value) ? `${key}Source` : key, value]));
}

function isTexts(value: unknown): boolean {
  if (typeof value !== 'object' || !value || Array.isArray(value)) return false;
  const [first] = Object.entries(value);
  return !first || !!Locale.getValueOrUndefined(first[0]) || isTexts(first[1]);
}
