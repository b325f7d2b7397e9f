import { readBackendServer } from '@core/config/read-app-config';
import { TranslatedText, type TranslatedTextJson } from '@core/locale/translated-text.api';
import { log } from '@core/log/logger';
import { FlagSet } from '@core/values/flag-set';
import { FormattedText } from '@core/values/formatted-text';
import type { StringEnumOperations } from '@core/values/string-enum';
import type { EmbeddedVideoJson } from './media/video';

/**
 * An object with many fields is described by a table that names for each field the function that reads it:
 *
 *     const postConfig = object({ isEnabled: flag, ...translated({ tab: text }) });
 *     postConfig({ isEnabled: true }, orgId).tab; // ''
 *     postConfig.source({ tabSource: { DE_DE: 'Neues' } }, orgId).tabSource; // a TranslatedText
 *
 * The types of the JSON, of what is read and of an update follow from the table. Absent and `null` read as the default.
 */
export type Reader<J, V> = (json: J | undefined, orgId: string) => V;

/** Organisers read the field with `source`, in the form that they edit. */
export interface SourceReader<J, V, S> extends Reader<J, V> {
  readonly source: Reader<J, S>;
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- a pattern that types are inferred from
type AnyReader = Reader<any, unknown>;
type Fields = Readonly<Record<string, AnyReader>>;

export type JsonOf<R extends AnyReader> = NonNullable<Parameters<R>[0]>;
export type ValueOf<R extends AnyReader> = ReturnType<R>;
export type SourceOf<R extends AnyReader> = R extends { readonly source: AnyReader } ? ReturnType<R['source']> : ReturnType<R>;

type ObjectJson<F extends Fields> = { readonly [K in keyof F]?: JsonOf<F[K]> | null };
type ObjectValue<F extends Fields> = { readonly [K in keyof F]: ValueOf<F[K]> };
type ObjectSource<F extends Fields> = { readonly [K in keyof F]: SourceOf<F[K]> };

/**
 * What an update sends of an object: the changed fields. A text is sent with all its translations, under its plain name. A video is sent as it
 * is read.
 */
export type Changes<J> = J extends readonly unknown[]
  ? { readonly [I in keyof J]: Changes<J[I]> }
  : J extends EmbeddedVideoJson
    ? J
    : J extends object
      ? string extends keyof J
        ? J
        : {
            readonly [K in keyof J as `${K & string}Source` extends keyof J ? never : K extends `${infer N}Source` ? N : K]?: Changes<J[K]>;
          }
      : J;

/** `more` adds derived fields; `missing` is read in place of an absent object. */
export function object<F extends Fields, M = unknown>(
  fields: F,
  more?: (value: ObjectValue<F>, orgId: string) => M,
  missing: ObjectJson<F> = {},
): SourceReader<ObjectJson<F>, ObjectValue<F> & M, ObjectSource<F> & M> {
  const reader = (readerOf: (field: AnyReader) => AnyReader) => {
    const readers = Object.entries(fields).map(([name, field]) => [name, readerOf(field)] as const);
    return (json = missing, orgId: string) => {
      const value: Record<string, unknown> = {};
      for (const [name, read] of readers) value[name] = read(json[name] ?? undefined, orgId);
      return Object.assign(value, more?.(value as ObjectValue<F>, orgId)) as never;
    };
  };
  return withSource(
    reader((field) => field),
    reader(sourceOf),
  );
}

type List<T> = readonly NonNullable<T>[];

/** Leaves out entries that read as undefined, and logs that if it is given a name for them. */
export function list<R extends AnyReader>(
  entry: R,
  name?: string,
): SourceReader<readonly JsonOf<R>[], List<ValueOf<R>>, List<SourceOf<R>>> {
  const readAll = <V>(json: readonly JsonOf<R>[], orgId: string, reader: Reader<JsonOf<R>, V>): List<V> =>
    json.flatMap((it, index) => {
      const value = reader(it, orgId) ?? undefined;
      if (value === undefined && name) log.error(`ignoring ${name} ${index} of`, orgId);
      return value === undefined ? [] : [value];
    });
  return withSource(
    (json = [], orgId) => readAll(json, orgId, entry as Reader<JsonOf<R>, ValueOf<R>>),
    (json = [], orgId) => readAll(json, orgId, sourceOf(entry)),
  );
}

export function withSource<J, V, S>(read: Reader<J, V>, source: Reader<J, S>): SourceReader<J, V, S> {
  // Wraps `read` instead of modifying it, since other fields may use it too.
  return Object.assign((json: J | undefined, orgId: string) => read(json, orgId), { source });
}

function sourceOf<R extends AnyReader>(reader: R): Reader<JsonOf<R>, SourceOf<R>> {
  return ('source' in reader ? reader.source : reader) as Reader<JsonOf<R>, SourceOf<R>>;
}

/** A field that the backend sends to organisers only. */
export function forOrganisers<R extends AnyReader>(reader: R): SourceReader<JsonOf<R>, SourceOf<R> | undefined, SourceOf<R>> {
  const source = sourceOf(reader);
  return withSource((json, orgId) => (json === undefined ? undefined : source(json, orgId)), source);
}

export const translatedText = forOrganisers((json: TranslatedTextJson = {}) => TranslatedText.fromJson(json));

/** Texts in the reader's language. Organisers have all translations beside them, as `<name>Source`. */
export function translated<F extends Fields>(fields: F) {
  return addSources(fields, translatedText);
}

/** Like `translated`, for labels by tag. */
export function translatedLabels<F extends Fields>(fields: F) {
  return addSources(fields, labelSources);
}

const labelSources = forOrganisers(
  (json: Readonly<Record<string, TranslatedTextJson>> = {}): ReadonlyMap<string, TranslatedText> =>
    new Map(Object.entries(json).map(([tag, label]) => [tag, TranslatedText.fromJson(label)])),
);

function addSources<F extends Fields, R>(fields: F, source: R): F & { readonly [K in keyof F & string as `${K}Source`]: R } {
  return Object.assign({}, fields, Object.fromEntries(Object.keys(fields).map((name) => [`${name}Source`, source])) as never);
}

export const flag = (json = false) => json;
export const count = (json = 0) => json;
export const date = (json = 0) => new Date(json);
export const text = (json = '') => json;
export const optionalText = (json?: string) => json || undefined;
/** The address of a picture or another file, which the backend may send as a path on its own server. */
export const fileAddress = (json?: string | null) => (/^\/(?!\/)/.test(json ?? '') ? readBackendServer() + json : json || undefined);
/** Of a speaker or an exhibitor: the user's own rating, and the average of all for those who may see it. Scores are from 0 to 1. */
export const rating = object({
  own: (json?: { readonly score: number }) => json,
  pub: (json?: { readonly score: number; readonly count: number }) => json,
});
export const html = (json = '') => FormattedText.fromHtml(json);
/** The same for what exhibitors write. */
export const personalHtml = (json = '') => FormattedText.fromPerson(undefined, json);
export const texts = (json: readonly string[] = []) => json;
export const tagSet = (json: readonly string[] = []) => FlagSet.fromArray(json);
export const labels = (json: Readonly<Record<string, string>> = {}): ReadonlyMap<string, string> => new Map(Object.entries(json));

/** A name that this version does not know reads as the fallback. */
export function oneOf<N extends string, K extends string, F extends `${N}.${K}` | undefined = undefined>(
  of: StringEnumOperations<N, K>,
  fallback?: F,
): Reader<K, `${N}.${K}` | F> {
  return (json) => of.fromJsonOr(json, fallback as F);
}

/** Like `oneOf`, for an enumeration that the backend writes as whole values, as in "WantEmail.NO_CHAT". */
export function oneValueOf<N extends string, K extends string, F extends `${N}.${K}`>(
  of: StringEnumOperations<N, K>,
  fallback: F,
): Reader<K | `${N}.${K}`, `${N}.${K}`> {
  return (json) => of.fromJsonOr(json, fallback);
}
