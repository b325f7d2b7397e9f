/*
 * Checks the columns that depend on the event's rating system and on the languages of names. The
 * columns are built by the real `exhibitorsTable` from partial objects, cast with `as never`, that
 * hold just the fields these cases read.
 */
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { VendorRatingSystem } from '@repositories/organization/organization-model';
import { drawnColumns, isForeign } from '../../table/table-columns';
import { exhibitorsTable } from './exhibitors.table';

const [stars, coins] = [{ ratingSystem: VendorRatingSystem.STAR }, { ratingSystem: VendorRatingSystem.SCORE, limit: 10 }];
const pub = { score: 0.45, count: 4 };

it.each([
  ['all that participants have given', coins, pub, '18'],
  ['the average of their stars', stars, pub, '2.3 (4)'],
  ['nothing of coins that the backend does not tell of', coins, undefined, ''],
  ['nothing of stars that the backend does not tell of', stars, undefined, ''],
])('the column for ratings shows %s', (_, vendorRating, pub, shown) => {
  // `isRated` has to be true here, or there would be no rating column to find.
  const column = exhibitorsTable({ vendorRating } as never, true, () => new Date()).columns.find(({ id }) => id === 'rating')!;
  const vendor = { rating: { pub } } as never;
  // Stars have a `text`, coins only a `value`. For coins, 0.45 × 4 ratings × limit 10 gives 18; an
  // undefined value becomes the empty string.
  expect(column.text?.(vendor, 0) ?? `${column.value(vendor) ?? ''}`).toBe(shown);
});

it('marks both names of an exhibitor that has them only in another language than the main one', () => {
  const names = { adminNameSource: TranslatedText.fromJson({ DE_DE: 'Kai AG' }), nameSource: TranslatedText.fromJson({ DE_DE: 'Kai' }) };
  const table = exhibitorsTable({ vendorRating: stars } as never, false, () => new Date());
  const columns = drawnColumns(table, [Locale.EN_US, Locale.DE_DE], () => '');
  // Each name column is drawn once per language, with the language appended to its id. Only the
  // English ones lack a text of their own.
  const marked = columns.filter((column) => isForeign(column, names as never));
  expect(marked.map(({ id }) => id)).toEqual(['adminName:EN_US', 'displayName:EN_US']);
});
