import { TestBed } from '@angular/core/testing';
import { delay, lastValueFrom, NEVER, type Observable, of, Subject } from 'rxjs';
import { OrgEventId, OrgProductId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import type { Call } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { SESSION_STORAGE_KEY } from '@core/session/claims.api';
import { encodeJwt } from '@core/session/jwt.testing';
import { LoginService } from '@core/session/login.service';
import { favoriteApi, noFavorites } from './favorite.api';
import { FavoriteService } from './favorite.service';

const sam = OrgProfileId.make('expo', 'sam');

describe('FavoriteService', () => {
  const start = (post: (call: Call<object, object>, request: object) => Observable<object>, isLoggedIn = true) => {
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        { provide: HttpApiCallService, useValue: { post } },
        { provide: OnlineFacade, useValue: { connectedAt: NEVER } },
        { provide: LoginService, useValue: { isLoggedIn: () => isLoggedIn } },
      ],
    });
    return TestBed.inject(FavoriteService);
  };
  const page = (profiles: readonly string[], cursor: string | null = null) => ({
    success: true,
    ...{ ...noFavorites, orgId: 'expo', profiles, cursor, more: !!cursor },
  });
  const record = <T>(stream: Observable<T>) => {
    const values: T[] = [];
    stream.subscribe((value) => values.push(value));
    return values;
  };

  afterEach(() => localStorage.clear());

  it('keeps a mark away that is taken away while later pages are read', () => {
    const [second, update] = [new Subject<object>(), new Subject<object>()];
    const favorites = start((call, request) => {
      if (call.url === favoriteApi.update.url) return update;
      return 'cursor' in request && request.cursor ? second : of(page(['ben'], 'next'));
    });
    const isMarked = record(favorites.isFavoriteProfile(sam));
    expect(isMarked).toEqual([undefined]);
    favorites.updateProfile(sam, false);
    second.next(page(['sam']));
    second.complete();
    expect(isMarked).toEqual([undefined, false]);
  });

  it('shows a change at once, and takes it back when it fails', async () => {
    const update = new Subject<object>();
    const favorites = start(({ url }) => (url === favoriteApi.update.url ? update : of(page([]))));
    const isMarked = record(favorites.isFavoriteProfile(sam));
    const change = lastValueFrom(favorites.updateProfile(sam, true));
    expect(isMarked.at(-1)).toBe(true);
    update.next({ success: false, message: 'Please try again.' });
    update.complete();
    expect(isMarked.at(-1)).toBe(false);
    expect(await change).toMatchObject({ status: 'ERROR', message: 'Please try again.' });
  });

  it('keeps a change that was made although the answer is lost', async () => {
    let marked: readonly string[] = [];
    const favorites = start(({ url }) => {
      if (url !== favoriteApi.update.url) return of(page(marked)).pipe(delay(0));
      marked = ['sam'];
      return of({ success: false, isUncertain: true });
    });
    const isMarked = record(favorites.isFavoriteProfile(sam));
    await vi.waitFor(() => expect(isMarked).toEqual([undefined, false]));
    expect(await lastValueFrom(favorites.updateProfile(sam, true))).toMatchObject({ status: 'SUCCESS' });
    expect(isMarked).toEqual([undefined, false, true]);
  });

  it('keeps the marks of visitors on the device', () => {
    const post = vi.fn();
    const vendor = OrgVendorId.make('expo', 'quayline');
    const talk = OrgEventId.make('expo', 'talk');
    const product = OrgProductId.make('expo', 'tools', 'crane');
    const favorites = start(post, false);
    favorites.updateVendor(vendor, true);
    favorites.updateLecture(talk, true);
    favorites.updateProduct(product, true);
    favorites.updateProduct(OrgProductId.make('expo', 'toys', 'crane'), true);
    favorites.updateProduct(OrgProductId.make('expo', 'toys', 'crane'), false);

    const later = start(post, false);
    expect(record(later.isFavoriteVendor(vendor)).at(-1)).toBe(true);
    expect(record(later.isFavoriteLecture(talk)).at(-1)).toBe(true);
    expect(record(later.lectures('expo')).at(-1)![0].toArray()).toEqual(['talk']);
    const [products, status] = record(later.products(product.orgCatalogId)).at(-1)!;
    expect([products.toArray(), status]).toEqual([['crane'], 'COMPLETE']);
    expect(record(later.isFavoriteProduct(OrgProductId.make('expo', 'toys', 'crane'))).at(-1)).toBe(false);
    expect(post).not.toHaveBeenCalled();
  });

  it('gives the marks of a visitor to the account that the visitor gets, as soon as the event is open to it', () => {
    const visitor = start(vi.fn(), false);
    visitor.updateProfile(sam, true);

    localStorage.setItem(SESSION_STORAGE_KEY, JSON.stringify({ jwt: encodeJwt({ accountId: 'a', profileId: 'a', scope: ['LOGIN'] }) }));
    const post = vi.fn(({ url }: Call<object, object>, _: object): Observable<object> => {
      return of(url === favoriteApi.update.url ? { success: false, reason: 'FORBIDDEN' } : page(['ben']));
    });
    const profiles = () => record(start(post).profiles('expo')).at(-1)![0].toArray();
    expect(profiles()).toEqual(['ben']);
    post.mockImplementation(() => of(page(['ben', 'sam'])));
    expect(profiles()).toEqual(['ben', 'sam']);
    expect(post).toHaveBeenLastCalledWith(favoriteApi.update, expect.objectContaining({ addProfiles: ['sam'] }));
    profiles();
    expect(post).toHaveBeenLastCalledWith(favoriteApi.read, expect.anything());
  });
});
