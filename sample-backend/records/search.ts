import type { TranslatedTextJson } from '../../src/core/locale/translated-text.api';
import { searchText } from '../../src/core/values/search-text';
import type { ProductSearchQuery } from '../../src/repositories/search/search.api';
import { pageOf } from './entities';
import { localeOf } from './present';
import type { Caller } from '../server/protocol';

type Text = TranslatedTextJson | string | null | undefined;

interface Searchable {
  readonly ctime?: number | null;
  readonly marks?: readonly string[] | null;
}

/** One page of the records that match, best first. `textsOf` gives the texts to look in, the most important ones first. */
export function search<R extends Searchable>(
  caller: Caller,
  records: readonly R[],
  query: Required<Pick<ProductSearchQuery, 'text' | 'trivialOrder' | 'limit'>> & ProductSearchQuery & { readonly cursor: string | null },
  textsOf: (record: R) => readonly Text[],
) {
  const { text, trivialOrder, limit, cursor } = query;
  // The search for people sends neither field.
  const { initial = 'ALL', optionalMarks = [] } = query;
  const locale = localeOf(caller);
  const read = (it: Text) => searchText(typeof it === 'string' ? it : (it?.[locale] ?? Object.values(it ?? {})[0] ?? ''));
  const words = searchText(text).split(/\s+/);
  /** The first text counts most, the second one more than the others. Words can be in different texts. */
  const scoreOf = (texts: readonly string[]) => {
    const last = Math.max(...words.map((word) => texts.findIndex((it) => it.includes(word)) + 1 || Infinity));
    return last === Infinity ? 0 : Math.max(1, 4 - last);
  };

  const hits = records.flatMap((record) => {
    const texts = textsOf(record).map(read);
    const name = texts[0] ?? '';
    if (initial !== 'ALL' && !name.startsWith(searchText(initial))) return [];
    const score = scoreOf(texts) + Number(hasSome(record.marks, optionalMarks));
    return score ? [{ record, name, score }] : [];
  });
  const isNewestFirst = trivialOrder === 'CTIME';
  hits.sort(
    (a, b) =>
      b.score - a.score ||
      (isNewestFirst && (b.record.ctime ?? 0) - (a.record.ctime ?? 0)) ||
      Number(a.name > b.name) - Number(a.name < b.name),
  );

  return pageOf(hits, { limit, cursor });
}

type Values = readonly (string | null | undefined)[] | null | undefined;

export function hasSome(held: Values, wanted: readonly string[]): boolean {
  return !!held?.some((it) => it && wanted.includes(it));
}

/** Whether a record has one of the wanted values, if there are any. */
export function matches(held: Values, wanted: readonly string[] = []): boolean {
  return !wanted.length || hasSome(held, wanted);
}
