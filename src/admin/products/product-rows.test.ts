/*
 * Runs productRows against a fake HTTP service whose second page of products fails until a flag is
 * switched. Fake timers drive the delayed answers, and the rows are flattened into short strings
 * so that status, names, exhibitors and the held-back mark are compared at once.
 */
import { TestBed } from '@angular/core/testing';
import { OrgCatalogId } from '@core/ids/org-ids';
import type { Call } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { type ProductJson, productApi } from '@repositories/product/product.api';
import { vendorApi } from '@repositories/vendor/vendor.api';
import { BehaviorSubject, delay, of } from 'rxjs';
import { type Catalog, type ProductRow, productRows } from './product-rows';

const tools: Catalog = { catalogId: 'tools', name: 'Tools', orgCatalogId: OrgCatalogId.make('expo', 'tools') };

const product = (productId: string, fields: Partial<ProductJson> = {}): ProductJson => ({
  ...{ productId, catalogId: 'tools', mtime: 1, name: productId, nameSource: { EN_US: productId } },
  ...{ description: '', descriptionSource: {}, isPublished: true, ...fields },
});

it('reads all pages of the chosen catalogues, and goes on after a failure', async () => {
  vi.useFakeTimers();
  let isAway = true;
  // Answers by URL. The first product page has no cursor in its request and hands out '1'; a
  // request with a cursor is for the second page, which depends on isAway. One of the two
  // exhibitors of axe is not found.
  const answer = ({ url }: { readonly url: string }, request: { readonly cursor?: string | null }) => {
    if (url === vendorApi.read.url) {
      const aqua = { success: true, model: { vendorId: 'aqua', mtime: 1, name: 'Aqua', quota: {} } };
      return { success: true, vendorById: { aqua, gone: { success: false, reason: 'NOT_FOUND' } } };
    }
    if (url !== productApi.catalogList.url) return { success: false };
    if (!request.cursor) return { success: true, products: [product('axe', { vendors: ['aqua', 'gone'] })], more: true, cursor: '1' };
    return isAway ? { success: false } : { success: true, products: [product('saw', { isPublished: false })], more: false };
  };
  // The delay makes answers arrive asynchronously, as real ones do, so intermediate states occur
  // too.
  const post = (call: Call<object, object>, request: object) => of(answer(call, request)).pipe(delay(1));
  TestBed.configureTestingModule({ providers: [provideStoreWith(), { provide: HttpApiCallService, useValue: { post } }] });
  const catalogs = new BehaviorSubject<readonly Catalog[]>([tools]);
  let shown: readonly unknown[] = [];
  const nameOf = ({ product, partners = [], isHeldBack }: ProductRow) =>
    [product.name, ...partners, ...(isHeldBack ? ['held back'] : [])].join();
  TestBed.runInInjectionContext(() => productRows(catalogs)).subscribe(({ array, status }) => (shown = [status, ...array.map(nameOf)]));
  await vi.advanceTimersByTimeAsync(2500);
  // The first page survives the failure of the second. Of its exhibitors, gone is left out and
  // Aqua is not published, so the published axe is held back.
  expect(shown).toEqual(['ERROR', 'axe,Aqua,held back']);

  isAway = false;
  // The same catalogue emitted again makes productRows subscribe anew, which resumes the reading.
  // The unpublished saw is not held back.
  catalogs.next([tools]);
  await vi.advanceTimersByTimeAsync(2500);
  expect(shown).toEqual(['COMPLETE', 'axe,Aqua,held back', 'saw']);
  catalogs.next([]);
  // No timer has to run here, as an empty choice is answered synchronously.
  expect(shown).toEqual(['COMPLETE']);
  vi.useRealTimers();
});
