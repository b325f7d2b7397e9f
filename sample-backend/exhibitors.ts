/*
 * Generates the sample exhibitors of one event from their index alone, so the same index gives the
 * same id, name and role; every tenth is a gold sponsor.
 */
import type { VendorJson } from '../src/repositories/vendor/vendor.api';
import type { EntityRecord } from './entities';
import * as words from './words';
import { list, pick } from './words';

export type Exhibitor = EntityRecord<VendorJson>;

export function makeExhibitors(count: number): readonly Exhibitor[] {
  return list(count, (i) => {
    const vendorId = `exhibitor${i}`;
    return {
      id: vendorId,
      orgId: 'expo',
      vendorId,
      mtime: 0,
      nameSource: { EN_US: company(i) },
      country: pick(['DE', 'NL', 'DK', 'FI', 'PL', 'PT'], i),
      ...(i % 10 === 0 ? { sponsor: 'gold' } : { vendor: 'standard' }),
      admins: i === 0 ? ['vera'] : [],
    };
  });
}

/** "Quayline", then "Quayline Systems", then "Quayline Systems Nordic". */
export function company(i: number): string {
  // The `+ 1` counts the empty branch. With 10 companies and 3 branches, index 47 gives branch 4
  // and country 1.
  const branch = Math.floor(i / words.companies.length);
  const country = Math.floor(branch / (words.branches.length + 1));
  return [pick(words.companies, i), pick(['', ...words.branches], branch), pick(['', ...words.countries], country)]
    .filter(Boolean)
    .join(' ');
}
