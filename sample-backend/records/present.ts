import { Locale } from '../../src/core/locale/locale.api';
import { TranslatedText, type TranslatedTextJson } from '../../src/core/locale/translated-text.api';
import { Clock } from '../../src/core/time/clock';
import { Period, type PeriodJson } from '../../src/core/time/period.api';
import { renderMarkdown } from './markdown';
import type { World } from '../world';
import type { Caller } from '../server/protocol';
import { clock } from '../server/clock';

/** Whoever gets texts: a caller, or the receiver of a message, whose `language` is that of the account. */
export type Reader = Pick<Caller, 'claims' | 'language' | 'world'>;

/** The language in which the reader gets texts, unless the request names one: that of the page, else that of the account. */
export function localeOf({ claims, language, world }: Reader): string {
  const ofPage = language?.slice(0, 2).toUpperCase();
  const names = Locale.values.map((it) => Locale.getName(it));
  // An edit link stands for no account.
  const account = claims?.sub === 'edit' ? undefined : world.account.get(claims?.accountId ?? '');
  return (ofPage && names.find((name) => name.startsWith(ofPage))) || (account?.locale ?? 'EN_US');
}

/** A record without the fields that the caller does not get. */
export function only<R extends object>(record: R, isWanted: (field: string) => boolean): R {
  return Object.fromEntries(Object.entries(record).filter(([field]) => isWanted(field))) as R;
}

type Json = Readonly<Record<string, unknown>>;

export type Translate = (text?: TranslatedTextJson | null) => string;

/** How a reader gets the texts of an event or an agency. Others, as those of this program, are in no event. */
export function translate(reader: Reader, ownerId?: string | null): Translate {
  const locale = Locale.fromJson(localeOf(reader));
  const owner = reader.world.event.get(ownerId ?? '') ?? reader.world.agency.get(ownerId ?? '');
  const locales = owner?.locales?.map((it) => Locale.fromJson(it)) ?? [locale];
  return (text) => TranslatedText.fromJson(text ?? {}).forReader(locale, locales);
}

/** A time in the time zone of its event, which it names, or in that of the reader if it is in no event. */
export function timeIn({ event }: World, orgId: string, locale: string, json: PeriodJson, zoneOfReader = 'UTC'): string {
  const there = new Clock(event.get(orgId)?.timezone ?? zoneOfReader, locale.toLowerCase().replace('_', '-'));
  const period = Period.fromJson(json);
  if (!period.isTimed) return there.period(period);
  // Two if the clocks change in between. `zone(period)` has words for that, but only in the client's language.
  const zones = [...new Set([period.start, period.end].map((it) => there.zone(it)))];
  const text = there.period(period);
  // Times that come twice in a night name theirs already.
  return zones.every((it) => text.includes(it)) ? text : `${text} (${zones.join(' – ')})`;
}

/**
 * A record as a reader gets it: texts in one language, and with `source` in all of them as well. `ownerId` names the event, or the agency, of
 * what does not name it itself.
 */
export function present<R extends object>(record: R, reader: Reader, source: boolean, ownerId = ownerOf(record)): R {
  return presentIn(record, translate(reader, ownerId), source);
}

function ownerOf(record: { readonly orgId?: string | null; readonly id?: string }): string | undefined {
  const ownerId = record.orgId ?? record.id;
  if (ownerId === undefined && Object.keys(record).some((field) => field.endsWith('Source')))
    throw new Error('the owner of these texts is unknown');
  return ownerId;
}

function presentIn<R extends object>(record: R, say: Translate, source: boolean): R {
  const isVideo = 'kind' in record && record.kind === 'EMBED'; // readers choose its language
  const fields = Object.entries(record).flatMap(([key, value]) => {
    if (value === undefined) return [];
    if (!key.endsWith('Source')) return [[key, presentValue(value, say, source)]];
    const translated = [key.slice(0, -'Source'.length), presentText(value as Texts, say)];
    return source || isVideo ? [translated, [key, value]] : [translated];
  });
  const shown = Object.fromEntries(fields);
  return shown.descriptionIsMarkdown ? { ...shown, description: renderMarkdown(shown.description) } : shown;
}

function presentValue(value: unknown, say: Translate, source: boolean): unknown {
  if (Array.isArray(value)) return value.map((it) => presentValue(it, say, source));
  return isObject(value) ? presentIn(value, say, source) : value;
}

/** A text, or the labels of several tags. */
type Texts = TranslatedTextJson | Readonly<Record<string, TranslatedTextJson>>;

function presentText(texts: Texts, say: Translate): unknown {
  if (!Object.values(texts).some(isObject)) return say(texts as TranslatedTextJson);
  return Object.fromEntries(Object.entries(texts).map(([tag, label]) => [tag, say(label as TranslatedTextJson)]));
}

/**
 * Merges an update into a record, also inside nested objects; the record keeps its id and event. Texts in all their languages are sent as
 * `name` and stored as `nameSource`; tests may send a plain text for all languages.
 */
export function changed<R extends object>(record: R, fields: object): R {
  const identity = only(record, (field) => field === 'id' || field === 'orgId');
  return { ...merge(record as Json, fields), ...identity, mtime: clock.now() } as unknown as R;
}

function merge(record: Json, fields: object): Json {
  const entries = Object.entries(fields).map(([key, value]) => {
    if (typeof value === 'string' && record[`${key}Source`]) return [`${key}Source`, { EN_US: value }];
    if (Array.isArray(value)) return [key, value.map((it) => (isObject(it) ? merge({}, it) : it))];
    if (!isObject(value)) return [key, value];
    const held = record[key];
    if (isObject(held) && !key.endsWith('Source')) return [key, merge(held, value)];
    const [first] = Object.keys(value);
    const isText = !first || /Labels(Source)?$/.test(key) || !!Locale.getValueOrUndefined(first);
    if (!isText) return [key, merge({}, value)];
    return [key.endsWith('Source') ? key : `${key}Source`, value];
  });
  return { ...record, ...Object.fromEntries(entries) };
}

function isObject(value: unknown): value is Json {
  return typeof value === 'object' && !!value && !Array.isArray(value);
}
