/*
 * Puts one record straight into the store and looks at the model that comes back: a country name
 * without a `Country` value is gone, and the others keep their order.
 */
import { TestBed } from '@angular/core/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { Country } from '@core/values/country';
import type { OrgCacheJson } from './org-cache.api';
import { OrgCacheService } from './org-cache.service';

it('OrgCacheService leaves out countries that it does not know', () => {
  TestBed.configureTestingModule({ providers: provideStoreWith() });
  // The cast is needed because the four flags are left out.
  const json = { orgId: 'expo', mtime: 1, exhibitorCountries: ['DE', 'ATLANTIS', 'NL'], sponsorCountries: [] } as unknown as OrgCacheJson;
  const [cache] = TestBed.inject(OrgCacheService).put('', [json], {});
  expect(cache?.exhibitorCountries).toEqual([Country.DE, Country.NL]);
});
