import type { TranslatedTextJson } from '../../src/core/locale/translated-text.api';
import { searchText } from '../../src/core/values/search-text';
import { hasSome, textScore } from '../../src/repositories/search/matching';
import type { ProductSearchQuery, SearchConfigJson } from '../../src/repositories/search/search.api';
import { pageOf } from './entities';
import { translate } from './present';
import type { Caller } from '../server/protocol';

type Text = TranslatedTextJson | string | null | undefined;

interface Searchable {
  readonly orgId: string;
  readonly ctime?: number | null;
  readonly marks?: readonly string[] | null;
}

/** All texts of a record, and whatever else a search looks in. It does not look in those that are `null`. */
type Searched<R> = Readonly<Record<Extract<keyof R, `${string}Source`>, Text> & Record<string, Text | readonly Text[]>>;

/** One page of the records that match, best first. `textsOf` gives the texts to look in, the most important ones first. */
export function search<R extends Searchable>(
  caller: Caller,
  records: readonly R[],
  query: Required<Pick<ProductSearchQuery, 'text' | 'trivialOrder' | 'limit'>> &
    ProductSearchQuery & { readonly cursor: string | null; readonly config?: SearchConfigJson },
  textsOf: (record: R) => Searched<R>,
) {
  const { text, trivialOrder, limit, cursor, config } = query;
  // The search for people sends neither field.
  const { initial = 'ALL', optionalMarks = [] } = query;

  const hits = records.flatMap((record) => {
    const say = translate(caller, record.orgId);
    const texts = Object.values(textsOf(record))
      .flat()
      .map((it) => (typeof it === 'string' ? it : say(it)));
    const name = searchText(texts[0] ?? '');
    if (initial !== 'ALL' && !name.startsWith(searchText(initial))) return [];
    const score = textScore(texts, text) + Number(hasSome(record.marks, optionalMarks)) * (config?.mark.optional ?? 1);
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
