/*
 * Drives the product search of a catalogue with fake time and canned replies by URL. The setup
 * logs a user in, stores an event, opens the directory and stays subscribed like a screen, so the
 * tests can change the query, let two seconds pass and look at the last request or at what is
 * shown. The replies read the variables of the suite when they are asked, so a test can change the
 * outcome midway. The later tests cover how long a query and a chosen order live.
 */
import { TestBed } from '@angular/core/testing';
import { OrgCatalogId, OrgProductId, OrgSubMarkId } from '@core/ids/org-ids';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { encodeJwt } from '@core/session/jwt.testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { HistoryService } from '@navigation/history/history.service';
import { MenuService } from '@navigation/menu/menu.service';
import { catalogApi } from '@repositories/catalog/catalog.api';
import { favoriteApi, noFavorites } from '@repositories/favorite/favorite.api';
import { markConfigApi } from '@repositories/mark-config/mark-config.api';
import { TrivialOrder } from '@repositories/organization/organization-model';
import { OrganizationService } from '@repositories/organization/organization.service';
import { SubMarkSelection } from '@repositories/organization/tag-select/sub-mark-selection';
import { productApi } from '@repositories/product/product.api';
import { ProductService } from '@repositories/product/product.service';
import { searchApi } from '@repositories/search/search.api';
import { BehaviorSubject, firstValueFrom, type Subscription } from 'rxjs';
import { type ProductDirectory, ProductDirectoryService, type ProductQuery } from './product-directory.service';

const tools = OrgCatalogId.make('expo', 'tools');
const otherCatalog = OrgCatalogId.make('expo', 'services');
const subMarks = SubMarkSelection.makeEmpty().withUpdated(OrgSubMarkId.make('expo', 'tools', 'drive'), ['electric']);

/**
 * The creation times decide the order by CTIME: Barrow with 2 is newer than Trike with 1. The
 * search replies in the order of this list.
 */
const products = [
  { productId: 'trike', name: 'Trike', ctime: 1 },
  { productId: 'gone', name: 'Gone', ctime: 1 },
  { productId: 'barrow', name: 'Barrow', ctime: 2 },
].map((it) => ({ ...it, catalogId: 'tools', mtime: 1, description: '' }));

describe('The search among the products of a catalogue', () => {
  let asked: object[];
  /** Why one of the products cannot be read. */
  let reason: string | undefined;
  // Stands for the catalogue that the navigation is in; undefined is any place outside of a
  // catalogue.
  let route: BehaviorSubject<OrgCatalogId | undefined>;
  let history: { hasReturned: boolean };
  let directory: ProductDirectory;
  let screen: Subscription;
  let shown: { readonly ids: readonly string[]; readonly status: string };

  beforeEach(() => {
    // Comes before the directory is created, so that its throttling runs on the fake clock.
    vi.useFakeTimers();
    [asked, reason, route] = [[], 'NOT_FOUND', new BehaviorSubject<OrgCatalogId | undefined>(tools)];
    history = { hasReturned: false };
    const replies: Record<string, (request: object) => object> = {
      [searchApi.products.url]: (request) => {
        asked.push(request);
        return { results: products.map(({ productId }) => ({ productId, score: 1 })), more: false };
      },
      // The product 'gone' fails as long as there is a reason, and is an ordinary product once the
      // reason is undefined.
      [productApi.read.url]: () => ({
        productById: Object.fromEntries(
          products.map((it) => [
            it.productId,
            reason && it.productId === 'gone' ? { success: false, reason } : { success: true, model: it },
          ]),
        ),
      }),
      [favoriteApi.read.url]: () => ({ ...noFavorites, products: products.map(({ productId }) => ['tools', productId]) }),
      // The event knows three marks, but the catalogue below has only bikes and lifts. "Cargo
      // tours" is there to show that a matching name alone is not enough.
      [markConfigApi.read.url]: () => ({
        markConfig: { orgId: 'expo', mtime: 1, labels: { bikes: 'Cargo bikes', lifts: 'Lifts', tours: 'Cargo tours' } },
      }),
      [catalogApi.read.url]: () => ({
        catalogById: {
          tools: {
            success: true,
            model: {
              catalogId: 'tools',
              mtime: 1,
              markSelect: [
                {
                  type: 'LEAF',
                  title: '',
                  nodes: [
                    { tag: 'bikes', code: '1' },
                    { tag: 'lifts', code: '2' },
                  ],
                },
              ],
            },
          },
        },
      }),
    };
    // A URL without a reply gets success: false, so a request that the suite does not foresee
    // fails instead of hanging.
    const answer = ({ url }: { readonly url: string }, request: object) => {
      const reply = replies[url]?.(request);
      return { success: !!reply, ...reply };
    };
    TestBed.configureTestingModule({
      providers: [
        provideStoreWith(answer),
        { provide: HistoryService, useValue: history },
        { provide: MenuService, useValue: { orgCatalogId: route } },
      ],
    });
    TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId: 'me', profileId: 'me', scope: ['LOGIN'] }));
    const event = { orgId: 'expo', mtime: 1, products: { defaultTrivialOrder: 'CTIME' } } as const;
    // The order waits for the event's model, so without this no search would start. It also makes
    // CTIME the default order.
    TestBed.inject(OrganizationService).put('', [event], {});
    directory = TestBed.inject(ProductDirectoryService).of(tools);
    // The results are shared only while somebody is subscribed; this subscription keeps the search
    // running for the whole test.
    screen = directory.searchResults.subscribe(({ array, status }) => {
      shown = { ids: array.map(({ orgProductId }) => orgProductId.productId), status };
    });
  });

  afterEach(() => {
    screen.unsubscribe();
    vi.useRealTimers();
    localStorage.clear();
  });

  // Each row gives the change to the query and the part of the request that matters. For ' CARGO '
  // the text is trimmed, and the mark 'bikes' is added because its label "Cargo bikes" matches
  // regardless of case.
  it.each<[Partial<ProductQuery>, object]>([
    [{}, { text: '', marks: [], optionalMarks: [], initial: 'ALL', trivialOrder: 'CTIME' }],
    // Of the event's marks, only those of the catalogue.
    [{ text: ' CARGO ' }, { text: 'CARGO', optionalMarks: ['bikes'] }],
    [
      { mark: 'lifts', initial: 'B' },
      { marks: ['lifts'], initial: 'B' },
    ],
    [{ subMarks }, { subMarks: [{ catalogId: 'tools', subMarkConfigId: 'drive', subMarks: ['electric'] }] }],
  ])('asks for %j', async (changes, request) => {
    directory.narrow(changes);
    // Two seconds are longer than the pause of one second between searches, so a query held back
    // by it has been sent too.
    await vi.advanceTimersByTimeAsync(2000);
    expect(asked.at(-1)).toMatchObject({ orgId: 'expo', catalogId: 'tools', ...request });
  });

  it('asks once a second while the user types', async () => {
    await vi.advanceTimersByTimeAsync(2000);
    // Drops the request for the empty query, whose pause is over by now.
    asked = [];
    for (const text of ['t', 'tr', 'tri', 'trik']) directory.narrow({ text });
    await vi.advanceTimersByTimeAsync(2000);
    // 't' goes out at once, 'tr' and 'tri' are overtaken during the pause, and 'trik' follows at
    // its end.
    expect(asked).toMatchObject([{ text: 't' }, { text: 'trik' }]);
  });

  it('leaves out products that are gone, but tells when one could not be read, and reads it again', async () => {
    await vi.advanceTimersByTimeAsync(2000);
    expect(shown).toEqual({ ids: ['trike', 'barrow'], status: 'COMPLETE' });
    reason = 'ERROR';
    // The earlier answer is already known, so the changed reason shows only after the product is
    // read anew.
    TestBed.inject(ProductService).reload([OrgProductId.make('expo', 'tools', 'gone')]);
    await vi.advanceTimersByTimeAsync(2000);
    // A product that failed to load is left out just like a missing one, but the status gives it
    // away, so that the user can try again.
    expect(shown).toEqual({ ids: ['trike', 'barrow'], status: 'ERROR' });
    reason = undefined;
    directory.retry();
    await vi.advanceTimersByTimeAsync(2000);
    expect(shown).toEqual({ ids: ['trike', 'gone', 'barrow'], status: 'COMPLETE' });
  });

  it('shows the favourites in the order that the user has chosen, whatever is searched for', async () => {
    directory.narrow({ text: 'trike' });
    directory.narrow({ onlyFavorites: true });
    await vi.advanceTimersByTimeAsync(2000);
    // All three are favourites, but 'gone' cannot be found. The text 'trike' would exclude Barrow
    // if it counted; Barrow comes first as the newer one.
    expect(shown).toEqual({ ids: ['barrow', 'trike'], status: 'COMPLETE' });
    directory.narrow({ onlyFavorites: false });
    expect(directory.current.text).toBe('trike');
  });

  it('keeps the chosen order in the other catalogues of the event', async () => {
    directory.sortBy(TrivialOrder.ALPHABETIC);
    // Asking for the other catalogue creates a new directory, so the order must come from what the
    // directories share.
    expect(await firstValueFrom(TestBed.inject(ProductDirectoryService).of(otherCatalog).order)).toBe(TrivialOrder.ALPHABETIC);
  });

  // Each row holds where the user goes next, whether Back was used, and the text expected on
  // returning to the list.
  it.each([
    ['stays on the page of a product', tools, false, 'trike'],
    ['is forgotten in another catalogue', otherCatalog, false, ''],
    ['is forgotten elsewhere in the event', undefined, false, ''],
    ['is there again when Back leads to the list', undefined, true, 'trike'],
  ])('%s', (_, next, hasReturned, text) => {
    directory.narrow({ text: 'trike' });
    route.next(next);
    // Set before the directory is asked for, since that is the moment at which it is decided
    // whether the old one is kept.
    history.hasReturned = hasReturned;
    expect(TestBed.inject(ProductDirectoryService).of(tools).current.text).toBe(text);
  });
});
