import { VendorRatingSystem } from '@repositories/organization/organization-model';
import { exhibitorsTable } from './exhibitors.table';

const [stars, coins] = [{ ratingSystem: VendorRatingSystem.STAR }, { ratingSystem: VendorRatingSystem.SCORE, limit: 10 }];
const pub = { score: 0.45, count: 4 };

it.each([
  ['all that participants have given', coins, pub, '18'],
  ['the average of their stars', stars, pub, '2.3 (4)'],
  ['nothing of coins that the backend does not tell of', coins, undefined, ''],
  ['nothing of stars that the backend does not tell of', stars, undefined, ''],
])('the column for ratings shows %s', (_, vendorRating, pub, shown) => {
  const column = exhibitorsTable({ vendorRating } as never, true, () => new Date()).columns.find(({ id }) => id === 'rating')!;
  const vendor = { rating: { pub } } as never;
  expect(column.text?.(vendor, 0) ?? `${column.value(vendor) ?? ''}`).toBe(shown);
});
