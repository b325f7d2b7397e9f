/*
 * Checks that the directory falls back to exhibitors in a fake IndexedDB when the backend fails
 * without a reason, and that such a result never passes for complete. A test fills the cache with
 * `cache()`, then `found` condenses the first settled result into a string such as `ERROR bad`:
 * the status, then the ids in ranking order. A test that needs another backend reply sets `answer`
 * before it searches.
 */
import { TestBed } from '@angular/core/testing';
import { fakeIndexedDb } from '@core/cache/indexed-db.testing';
import { PersistentCacheService } from '@core/cache/persistent-cache.service';
import { OrgProductId, OrgVendorId } from '@core/ids/org-ids';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { encodeJwt } from '@core/session/jwt.testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { filter, firstValueFrom } from 'rxjs';
import type { VendorJson } from '../vendor/vendor.api';
import { VendorService } from '../vendor/vendor.service';
import { searchApi, type VendorSearchQuery } from './search.api';
import { VendorDirectorySearchService } from './vendor-directory-search.service';

const vendor = (vendorId: string, fields: Partial<VendorJson>) => ({ vendorId, mtime: 1, quota: {}, ...fields });
/**
 * The word `boat` is in the name of `b`, the subtitle of `a` and the description of `d`, and the
 * expected ranking `bad` follows the order of these fields in `textsOf`. The class `quay` in the
 * markup of `b` must not match, whereas the encoded link target of `d` must.
 */
const cached: readonly VendorJson[] = [
  vendor('a', { name: 'Ålesund Ferries', subtitle: 'Boats for islands', country: 'DK', city: 'Odense', marks: ['boats'], sponsor: 'gold' }),
  vendor('b', { name: 'Boatwright', description: '<p class="quay">Hulls of <b>steel</b></p>', country: 'NO', vendor: 'standard' }),
  vendor('c', { name: 'Quayline', subtitle: 'Vans', vendor: 'premium', hasVipSpot: true, subjects: ['vans'] }),
  vendor('d', {
    name: 'Yard',
    description: '<p>We repair boats: <a-link link="https%3A%2F%2Fslip.test"></a-link></p>',
    crafts: [{ vendorRoleId: 'r', craftConfigId: 'k', crafts: ['repair'] }],
  }),
];
const load = [{ catalogId: 'tools', subMarkConfigId: 'load', subMarks: ['light'] }];

describe('the directory of exhibitors', () => {
  // The provider reads this variable at each call, so a test can still change it after the module
  // is configured.
  let answer: { readonly success: boolean; readonly reason?: string };
  const found = async (query: VendorSearchQuery) => {
    const results = TestBed.inject(VendorDirectorySearchService).searchBuilder('org', 'main').start(query);
    // Initial states are skipped, as they would give an empty list before the search has settled.
    const { array, status } = await firstValueFrom(results.pipe(filter((it) => !it.isStatusInitial)));
    return `${status} ${array.map((hit) => hit.vendor.orgVendorId.vendorId).join('')}`;
  };

  fakeIndexedDb();
  beforeEach(() => {
    answer = { success: false };
    TestBed.configureTestingModule({
      providers: provideStoreWith(({ url }) => (url === searchApi.vendors.url ? answer : { success: false })),
    });
    TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId: 'ada', profileId: 'p' }));
  });

  function cache(): void {
    const answers = cached.map((model) => ({
      id: OrgVendorId.make('org', model.vendorId),
      answer: { success: true as const, model },
      atime: 1,
    }));
    // A cached failure, which must not turn up as a hit: the empty query expects `abcd` without
    // `e`.
    const gone = { id: OrgVendorId.make('org', 'e'), answer: { success: false as const, reason: 'NOT_FOUND' }, atime: 1 };
    TestBed.inject(PersistentCacheService).putMulti('vendor', [...answers, gone]);
    // Sub-marks belong to products, so `b` can be found by them only through this one.
    const saw = { vendors: ['b'], subMarks: load };
    const product = { id: OrgProductId.make('org', 'tools', 'saw'), answer: { success: true as const, model: saw }, atime: 1 };
    TestBed.inject(PersistentCacheService).putMulti('product', [product]);
  }

  // Case, accents, outer spaces and the order of words do not matter, but every word has to match:
  // `islands` is in `a` and `steel` in `b`, so together they find nothing. Sponsor and exhibitor
  // levels widen each other, hence `ab`, while countries and marks must both fit, hence only `a`.
  it.each<[VendorSearchQuery, string]>([
    [{}, 'abcd'],
    [{ text: 'boat' }, 'bad'],
    [{ text: ' islands ALESUND' }, 'a'],
    [{ text: 'islands steel' }, ''],
    [{ text: 'quay' }, 'c'],
    [{ text: 'slip.test' }, 'd'],
    [{ text: 'norway' }, 'b'],
    [{ text: 'lorries', optionalMarks: ['boats'] }, 'a'],
    [{ role: 'NETWORKING_TABLE' }, 'c'],
    [{ sponsors: ['gold'], exhibitors: ['standard'] }, 'ab'],
    [{ countries: ['DK', 'NO'], marks: ['boats'] }, 'a'],
    [{ subjects: ['vans'] }, 'c'],
    [{ crafts: [{ vendorRoleId: 'r', craftConfigId: 'k', crafts: ['repair'] }] }, 'd'],
    [{ subMarks: load }, 'b'],
    [{ initial: 'Q' }, 'c'],
  ])('is searched on the device while the backend is away, and does not pass for complete: %j', async (query, expected) => {
    cache();
    expect(await found(query)).toBe(`ERROR ${expected}`);
  });

  // The first search runs before the cache is filled. In the second, three cached exhibitors would
  // match `boat`, but the reason in the reply keeps them back.
  it('says so if the device has nothing, or the backend refuses', async () => {
    expect(await found({})).toBe('ERROR ');
    cache();
    answer = { success: false, reason: 'SearchVendorReason.FORBIDDEN' };
    expect(await found({ text: 'boat' })).toBe('ERROR ');
  });

  // The store gets `c` with a flag that its cached record lacks. The search finds `c` in the cache
  // as well and must not overwrite the flag.
  it('keeps what is known better than from the cache', async () => {
    cache();
    const vendors = TestBed.inject(VendorService);
    vendors.put('org', [{ ...cached[2]!, isInLeadList: true }], {});
    await found({});
    expect(await firstValueFrom(vendors.vendorModel(OrgVendorId.make('org', 'c'), false))).toMatchObject({ isInLeadList: true });
  });
});
