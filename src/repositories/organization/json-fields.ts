import { TranslatedText, TranslatedTextJson } from '@core/locale/translated-text.api';
import { FlagSet } from '@core/values/flag-set';
import { FormattedText } from '@core/values/formatted-text';
import { StringEnumOperations } from '@core/values/string-enum';

/**
 * A large JSON object is described by a table of its fields, each with the function that reads it:
 *
 *     const videoConfig = object({ isEnabled: flag(), ...translated({ title: text }) });
 *     videoConfig({ isEnabled: true }, orgId); // { isEnabled: true, title: '' }
 *
 * The types of the JSON, of the value and of an update follow from the table.
 */
export type Reader<J, V> = (json: J | undefined, orgId: string) => V;

/** Reads what organisers get in another form than participants. */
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
 * What an update sends of such JSON: the changed fields only, `null` to clear one, and of a translated text all translations
 * under its own name.
 */
export type Changes<J> = J extends readonly (infer I)[]
  ? readonly Changes<I>[]
  : J extends object
    ? string extends keyof J
      ? J
      : { readonly [K in keyof J as `${K & string}Source` extends keyof J ? never : K extends `${infer N}Source` ? N : K]?: Changes<J[K]> }
    : J;

/** Reads an object. `more` adds what follows from its fields; `missing` is read when there is no JSON. */
export function object<F extends Fields, M = unknown>(
  fields: F,
  more?: (value: ObjectValue<F>, orgId: string) => M,
  missing: ObjectJson<F> = {},
): SourceReader<ObjectJson<F>, ObjectValue<F> & M, ObjectSource<F> & M> {
  const reader =
    (readerOf: (field: AnyReader) => AnyReader) =>
    (json: ObjectJson<F> = missing, orgId: string) => {
      const entries = Object.entries(fields).map(([name, field]) => [name, readerOf(field)(json[name] ?? undefined, orgId)]);
      const value = Object.fromEntries(entries);
      return Object.assign(value, more?.(value, orgId));
    };
  return withSource(reader((field) => field), reader(sourceReader)); // prettier-ignore
}

/** Reads a list; entries that read as nothing are left out. */
export function list<R extends AnyReader>(
  entry: R,
): SourceReader<readonly JsonOf<R>[], readonly NonNullable<ValueOf<R>>[], readonly NonNullable<SourceOf<R>>[]> {
  const reader =
    (read: AnyReader) =>
    (json: readonly JsonOf<R>[] = [], orgId: string) =>
      json.map((it) => read(it, orgId)).filter((it) => it !== undefined);
  return withSource(reader(entry), reader(sourceReader(entry))) as never;
}

function sourceReader(reader: AnyReader): AnyReader {
  return (reader as Partial<SourceReader<unknown, unknown, unknown>>).source ?? reader;
}

export function withSource<J, V, S>(read: Reader<J, V>, source: Reader<J, S>): SourceReader<J, V, S> {
  return Object.assign((json: J | undefined, orgId: string) => read(json, orgId), { source });
}

/** Reads what the backend sends to organisers only. */
export function forOrganisers<R extends AnyReader>(reader: R): SourceReader<JsonOf<R>, SourceOf<R> | undefined, SourceOf<R>> {
  const source = sourceReader(reader) as Reader<JsonOf<R>, SourceOf<R>>;
  return withSource((json, orgId) => (json === undefined ? undefined : source(json, orgId)), source);
}

type Sources<F extends Fields, S> = F & { readonly [K in keyof F & string as `${K}Source`]: S };

function withSources<F extends Fields, S>(fields: F, source: S): Sources<F, S> {
  return { ...fields, ...Object.fromEntries(Object.keys(fields).map((name) => [`${name}Source`, source])) } as Sources<F, S>;
}

export const translatedText = forOrganisers((json: TranslatedTextJson = {}) => TranslatedText.fromJson(json));
const translationsByTag = forOrganisers(
  (json: Readonly<Record<string, TranslatedTextJson>> = {}): ReadonlyMap<string, TranslatedText> =>
    new Map(Object.entries(json).map(([tag, label]) => [tag, TranslatedText.fromJson(label)])),
);

/** Texts in the reader's language; organisers get all translations beside them, as `<name>Source`. */
export function translated<F extends Fields>(fields: F) {
  return withSources(fields, translatedText);
}

/** The same for labels of tags. */
export function translatedLabels<F extends Fields>(fields: F) {
  return withSources(fields, translationsByTag);
}

export const text = (json = '') => json;
export const optionalText = (json?: string) => json || undefined;
export const html = (json = '') => FormattedText.fromHtml(json);
export const texts = list(text);
export const tagSet = (json: readonly string[] = []) => FlagSet.fromArray(json);
/** By tag. */
export const labels = (json: Readonly<Record<string, string>> = {}): ReadonlyMap<string, string> => new Map(Object.entries(json));
export const flag = (json = false) => json;
export const count = (json = 0) => json;
export const date = (json = 0) => new Date(json);

/** A name that this version does not know reads as the fallback. */
export function oneOf<N extends string, K extends string, F extends `${N}.${K}` | undefined = undefined>(
  of: StringEnumOperations<N, K>,
  fallback?: F,
): Reader<K, `${N}.${K}` | F> {
  return (json) => of.getValueOr(json, fallback as F);
}
