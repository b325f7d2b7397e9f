/*
 * Tests the favourites against a replaced backend, connection and login, while the storage on the
 * device is real. `start` builds a new service on whatever an earlier one has stored, which is how
 * a later visit or a login is played through. Answers come from a `Subject` where a test needs to
 * look at the state between request and reply, and `record` collects what a stream has emitted up
 * to then.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, delay, lastValueFrom, type Observable, of, Subject } from 'rxjs';
import { OrgEventId, OrgProductId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import type { Call } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { type AccountJwt, makeJwt } from '@core/session/jwt';
import { encodeJwt } from '@core/session/jwt.testing';
import { LoginService } from '@core/session/login.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { favoriteApi, noFavorites } from './favorite.api';
import { FavoriteService } from './favorite.service';

const sam = OrgProfileId.make('expo', 'sam');

describe('FavoriteService', () => {
  let connectedAt: BehaviorSubject<Date>;
  // Resets the injector, so nothing held in memory survives a second call within one test; what is
  // in `localStorage` does.
  const start = (post: (call: Call<object, object>, request: object) => Observable<object>, isLoggedIn = true) => {
    // A `BehaviorSubject` counts as connected from the beginning, and a further `next` plays a
    // reconnection.
    connectedAt = new BehaviorSubject(new Date());
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        { provide: HttpApiCallService, useValue: { post } },
        { provide: OnlineFacade, useValue: { connectedAt } },
        { provide: LoginService, useValue: { isLoggedIn: () => isLoggedIn } },
      ],
    });
    // The service hands over a visitor's marks only after `confirmed` has emitted, so without this
    // the tests of the takeover would see no update.
    if (isLoggedIn) TestBed.inject(AuthPersistenceService).confirmed.next();
    return TestBed.inject(FavoriteService);
  };
  // A cursor makes the page say that there is more, which lets the service ask for the next one;
  // without a cursor it is the last page.
  const page = (profiles: readonly string[], cursor: string | null = null) => ({
    success: true,
    ...{ ...noFavorites, orgId: 'expo', profiles, cursor, more: !!cursor },
  });
  // The subscription stays open, so the returned array goes on growing while the test runs.
  const record = <T>(stream: Observable<T>) => {
    const values: T[] = [];
    stream.subscribe((value) => values.push(value));
    return values;
  };

  /** Then logs in. */
  const markAsVisitor = () => {
    // Nobody subscribes to the result: the mark is stored all the same.
    start(vi.fn(), false).updateProfile(sam, true);
    const jwt = makeJwt(encodeJwt({ accountId: 'a', profileId: 'a', scope: ['LOGIN'] })) as AccountJwt;
    const wanted = TestBed.inject(WantedPlaceService);
    wanted.beginHere();
    wanted.arrive(jwt);
    TestBed.inject(AuthPersistenceService).setAuth(jwt);
  };

  // Marks left on the device would otherwise be taken over in the next test.
  afterEach(() => {
    localStorage.clear();
    sessionStorage.clear();
  });

  it('keeps a mark away that is taken away while later pages are read', () => {
    const [second, update] = [new Subject<object>(), new Subject<object>()];
    const favorites = start((call, request) => {
      if (call.url === favoriteApi.update.url) return update;
      // The first page has "ben" and points to a second, which is held back until the test
      // releases it.
      return 'cursor' in request && request.cursor ? second : of(page(['ben'], 'next'));
    });
    const isMarked = record(favorites.isFavoriteProfile(sam));
    // The first page alone settles nothing, as "sam" could be on the next.
    expect(isMarked).toEqual([undefined]);
    favorites.updateProfile(sam, false);
    second.next(page(['sam']));
    second.complete();
    // The second page does contain "sam", but the removal still waits for its answer and is laid
    // over what was read. A `true` in between would mean that the star had flashed up.
    expect(isMarked).toEqual([undefined, false]);
  });

  it('shows a change at once, and takes it back when it fails', async () => {
    const update = new Subject<object>();
    const favorites = start(({ url }) => (url === favoriteApi.update.url ? update : of(page([]))));
    const isMarked = record(favorites.isFavoriteProfile(sam));
    const change = lastValueFrom(favorites.updateProfile(sam, true));
    // The backend has not answered yet, so this comes from the pending change alone.
    expect(isMarked.at(-1)).toBe(true);
    update.next({ success: false, message: 'Please try again.' });
    update.complete();
    expect(isMarked.at(-1)).toBe(false);
    expect(await change).toMatchObject({ status: 'ERROR', message: 'Please try again.' });
  });

  it('keeps a change that was made although the answer is lost', async () => {
    let marked: readonly string[] = [];
    const favorites = start(({ url }) => {
      // The delay makes reads asynchronous, so the new read after the lost answer takes a moment,
      // in which the mark must not vanish.
      if (url !== favoriteApi.update.url) return of(page(marked)).pipe(delay(0));
      marked = ['sam'];
      // The backend has made the change, but the reply leaves open whether it did. Reading again
      // finds "sam", which turns the result into a success.
      return of({ success: false, isUncertain: true });
    });
    const isMarked = record(favorites.isFavoriteProfile(sam));
    await vi.waitFor(() => expect(isMarked).toEqual([undefined, false]));
    expect(await lastValueFrom(favorites.updateProfile(sam, true))).toMatchObject({ status: 'SUCCESS' });
    // No `false` after the `true`: the mark was visible throughout.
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
    // The same product id in another catalogue; removing it must leave the one in "tools" alone.
    favorites.updateProduct(OrgProductId.make('expo', 'toys', 'crane'), true);
    favorites.updateProduct(OrgProductId.make('expo', 'toys', 'crane'), false);

    // A new service with the same storage, as after the app is opened again.
    const later = start(post, false);
    expect(record(later.isFavoriteVendor(vendor)).at(-1)).toBe(true);
    expect(record(later.isFavoriteLecture(talk)).at(-1)).toBe(true);
    expect(record(later.lectures('expo')).at(-1)![0].toArray()).toEqual(['talk']);
    const [products, status] = record(later.products(product.orgCatalogId)).at(-1)!;
    expect([products.toArray(), status]).toEqual([['crane'], 'COMPLETE']);
    expect(record(later.isFavoriteProduct(OrgProductId.make('expo', 'toys', 'crane'))).at(-1)).toBe(false);
    expect(post).not.toHaveBeenCalled();
  });

  it('refuses the mark of a visitor in words where nothing can be stored', async () => {
    const favorites = start(vi.fn(), false);
    const isMarked = record(favorites.isFavoriteProfile(sam));
    // Spied on only after the first read, so that just the write fails. The method is replaced on
    // the prototype, which is where storage objects have it.
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('full', 'QuotaExceededError');
    });
    onTestFinished(() => void vi.restoreAllMocks());
    expect(await lastValueFrom(favorites.updateProfile(sam, true))).toMatchObject({ status: 'ERROR', message: expect.any(String) });
    // The mark was shown at first, and is gone once storing has failed.
    expect(isMarked.at(-1)).toBe(false);
  });

  it('gives the marks of a visitor to the account that the visitor gets, as soon as the event is open to it', () => {
    markAsVisitor();
    const post = vi.fn(({ url }: Call<object, object>, _: object): Observable<object> => {
      return of(url === favoriteApi.update.url ? { success: false, reason: 'FORBIDDEN' } : page(['ben']));
    });
    // Starts a new service with each call, so each call is a new attempt to hand the marks over.
    const profiles = () => record(start(post).profiles('expo')).at(-1)![0].toArray();
    // The refused update leaves the marks on the device, where the next attempt finds them.
    expect(profiles()).toEqual(['ben']);
    post.mockImplementation(() => of(page(['ben', 'sam'])));
    expect(profiles()).toEqual(['ben', 'sam']);
    expect(post).toHaveBeenCalledWith(favoriteApi.update, expect.objectContaining({ addProfiles: ['sam'] }), expect.anything());
    // The marks were deleted after the successful attempt, so a further start reads and sends no
    // update.
    post.mockClear();
    profiles();
    expect(post).toHaveBeenCalledExactlyOnceWith(favoriteApi.read, expect.anything());
  });

  it('sends the marks of a visitor once, also when the message of this change comes before its answer, and again after an outage', () => {
    markAsVisitor();
    let marked: readonly string[] = ['ben'];
    const answers: Subject<object>[] = [];
    const favorites = start(({ url }) => {
      if (url !== favoriteApi.update.url) return of(page(marked));
      // Each update gets its own subject, so the length of `answers` is the number of updates
      // sent.
      answers.push(new Subject());
      return answers.at(-1)!;
    });
    const answer = (reply: object) => {
      answers.at(-1)!.next(reply);
      answers.at(-1)!.complete();
    };
    const shown = record(favorites.profiles('expo'));
    const last = () => shown.at(-1)![0].toArray();
    // "ben" was read, and "sam" is the visitor's mark, shown while it is on its way.
    expect(last()).toEqual(['ben', 'sam']);

    // Here the change was not made: a new read still has "ben" alone, so the mark is withdrawn but
    // stays on the device.
    answer({ success: false, isUncertain: true });
    expect([last(), answers.length]).toEqual([['ben'], 1]);
    // The reconnection sends the marks a second time.
    connectedAt.next(new Date());
    marked = ['ben', 'sam'];
    // Messages about the change arrive while its answer is outstanding. They may lead to new
    // reads, but not to another update.
    for (let i = 0; i < 3; i++) TestBed.inject(IncomingMessageService).handleReply([{ type: 'FAVORITE_CHANGE', data: { orgId: 'expo' } }]);
    answer(page(marked));
    connectedAt.next(new Date());
    // The last reconnection finds no marks on the device, so the count stays at two.
    expect([last(), answers.length]).toEqual([['ben', 'sam'], 2]);
  });
});
