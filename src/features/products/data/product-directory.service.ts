/*
 * Keeps what the user looks for in a catalogue and turns it into a stream of products. A service
 * hands out one directory at a time and decides when to replace it, while the chosen order lives
 * in the service and outlasts the directories. In a directory, query and order flow through a
 * throttle into either a search of the backend or the list of favourites. Each of the two also
 * sets the source that the base class works with, so results and source change together.
 */
import { inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import { type OrgCatalogId, OrgProductId, type OrgSubMarkId } from '@core/ids/org-ids';
import { SearchResults } from '@core/store/incremental-search';
import { isSameArray } from '@core/values/same-array';
import { isSameParams } from '@core/view-model/widget-params';
import { matchingMarks } from '@features/tags/shared/matching-marks';
import { HistoryService } from '@navigation/history/history.service';
import { MenuService } from '@navigation/menu/menu.service';
import { CatalogService } from '@repositories/catalog/catalog.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { MarkConfigService } from '@repositories/mark-config/mark-config.service';
import { TrivialOrder } from '@repositories/organization/organization-model';
import { OrganizationService } from '@repositories/organization/organization.service';
import { SubMarkSelection } from '@repositories/organization/tag-select/sub-mark-selection';
import { byProductName } from '@repositories/product/product-model';
import { type ProductModel, ProductService } from '@repositories/product/product.service';
import { ProductSearchService } from '@repositories/search/product-search.service';
import { allLetters } from '@ui-kit/controls/alphabet-letter-select.component';
import { type DirectoryQuery, DirectorySearch } from '@ui-kit/directory/directory-search';
import { FavoriteRecords } from '@ui-kit/directory/favorite-records';
import {
  BehaviorSubject,
  combineLatest,
  defer,
  distinctUntilChanged,
  filter,
  map,
  type Observable,
  shareReplay,
  switchMap,
  throttleTime,
} from 'rxjs';

/** While the user types, the backend is asked at most once in this interval. */
const SEARCH_PAUSE_MS = 1000;
/** Fills whole rows of two, three and four cards. */
const limit = 48;

export interface ProductQuery extends DirectoryQuery {
  /** Products have this mark, or one below it. */
  readonly mark?: string;
  readonly subMarks: SubMarkSelection;
  /**
   * A letter, or allLetters for no restriction.
   */
  readonly initial: string;
}

export const emptyProductQuery: ProductQuery = {
  text: '',
  mark: undefined,
  subMarks: SubMarkSelection.makeEmpty(),
  initial: allLetters,
  onlyFavorites: false,
};

/**
 * The favourites do not count as narrowing, and neither does a text of blanks: '  ' gives false, '
 * a ' gives true.
 */
export function isNarrowed({ text, mark, subMarks, initial }: ProductQuery): boolean {
  return !!text.trim() || !!mark || !subMarks.isEmpty() || initial !== allLetters;
}

export interface FoundProduct {
  readonly orgProductId: OrgProductId;
  /** Undefined while it is loading. */
  readonly product?: ProductModel;
}

/** With the properties by which the products can be narrowed. */
type Found = SearchResults<FoundProduct, { readonly subMarks: readonly OrgSubMarkId[] }>;

/** The order that the user has chosen, for all catalogues of an event. */
interface ChosenOrder {
  /**
   * An order counts only for this event; in another one the default of that event applies.
   */
  readonly orgId: string;
  readonly order: TrivialOrder;
}

/** What the user looks for among the products of a catalogue, and what was found. */
@Injectable({ providedIn: 'root' })
export class ProductDirectoryService {
  /**
   * Directories are created long after this service, outside of any injection context, yet call
   * inject() in their fields. The injector provides the context for them.
   */
  private readonly injector = inject(Injector);
  private readonly chosenOrder = new BehaviorSubject<ChosenOrder | undefined>(undefined);
  private readonly history = inject(HistoryService);
  private last?: ProductDirectory;
  private hasLeftCatalog = false;

  constructor() {
    // Runs for the current place at once and then for each change. Pages within the catalogue,
    // like that of a product, carry the same id and leave the flag alone. The flag is only set
    // here and cleared in of(), so a detour is remembered even if the user is back in the
    // catalogue by then.
    inject(MenuService).orgCatalogId.subscribe((orgCatalogId) => {
      if (this.last?.orgCatalogId !== orgCatalogId) this.hasLeftCatalog = true;
    });
  }

  /**
   * Returns the same object while the user is in the catalogue, also on the page of a product, and when Back leads to the list from elsewhere,
   * as from the page of an exhibitor. Whoever opens the catalogue anew begins anew.
   */
  of(orgCatalogId: OrgCatalogId): ProductDirectory {
    // Having left does not matter if the user came back through the history: the old query is then
    // still wanted.
    const isLeft = this.hasLeftCatalog && !this.history.hasReturned;
    if (isLeft || this.last?.orgCatalogId !== orgCatalogId)
      this.last = runInInjectionContext(this.injector, () => new ProductDirectory(orgCatalogId, this.chosenOrder));
    // From here on the user counts as being in the catalogue, until the navigation says otherwise.
    this.hasLeftCatalog = false;
    return this.last;
  }
}

/** The search among the products of one catalogue. */
export class ProductDirectory extends DirectorySearch<ProductQuery, FoundProduct, OrgProductId> {
  private readonly searches = inject(ProductSearchService);
  private readonly products = inject(ProductService);
  private readonly favorites = inject(FavoriteService);
  private readonly catalogs = inject(CatalogService);
  private readonly markConfigs = inject(MarkConfigService);
  private readonly organizations = inject(OrganizationService);

  /**
   * The state may change without a change of the query; equal queries are dropped so that they
   * start no new search.
   */
  readonly query: Observable<ProductQuery> = this.state.pipe(
    map(() => this.current),
    distinctUntilChanged(isSameParams),
  );

  /**
   * With defer, the catalogue id and the chosen order are read on subscription, when the
   * constructor has surely assigned them. Nothing is emitted until the event's model is there, as
   * the default order comes from it.
   */
  readonly order: Observable<TrivialOrder> = defer(() =>
    combineLatest([this.chosenOrder, this.organizations.organizationModel(this.orgCatalogId.orgId, true).pipe(filter((it) => !!it))]),
  ).pipe(
    map(([chosen, { products }]) => (chosen?.orgId === this.orgCatalogId.orgId ? chosen.order : products.defaultTrivialOrder)),
    distinctUntilChanged(),
  );

  /** What the catalogue's marks are called; undefined until that is known. */
  readonly markLabels = combineLatest([
    defer(() => this.markConfigs.markLabels(this.orgCatalogId.orgId)),
    defer(() => this.catalogs.marks(this.orgCatalogId, true)),
  ]).pipe(
    map(([labels, marks]) => marks && labels?.constrained(marks)),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  /**
   * The leading edge lets the first change through without delay, the trailing one makes sure that
   * the last is not lost. A new query or order unsubscribes from the search before it. With the
   * last subscriber gone, the search ends, and the next subscriber starts it afresh.
   */
  readonly searchResults: Observable<Found> = combineLatest([this.query, this.order]).pipe(
    throttleTime(SEARCH_PAUSE_MS, undefined, { leading: true, trailing: true }),
    switchMap(([query, order]) => (query.onlyFavorites ? this.findFavorites(order) : this.find(query, order))),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  constructor(
    readonly orgCatalogId: OrgCatalogId,
    private readonly chosenOrder: BehaviorSubject<ChosenOrder | undefined>,
  ) {
    super(emptyProductQuery);
  }

  /**
   * The order is no part of the query, so it goes to the subject shared by the directories, and
   * from there back into searchResults.
   */
  sortBy(order: TrivialOrder): void {
    this.chosenOrder.next({ orgId: this.orgCatalogId.orgId, order });
    this.showTop();
  }

  protected idOf({ orgProductId }: FoundProduct): OrgProductId {
    return orgProductId;
  }

  /**
   * Searches in two steps: the backend gives the ids of a page, then the products are read by
   * these ids. The products can change or fail on their own, without a new search.
   */
  private find(query: ProductQuery, order: TrivialOrder): Observable<Found> {
    const { text, mark, subMarks, initial } = query;
    const search = this.searches.searchBuilder(this.orgCatalogId, `product-directory ${this.searchName(isNarrowed(query))}`);
    // Filled by each result below and read by source.more(), which links a failed reading to the
    // next attempt.
    let unread: readonly OrgProductId[] = [];
    // Products that failed come first: as long as there are some, asking for more reads them again
    // instead of fetching the next page, so no gaps stay behind unnoticed.
    this.source = {
      more: () => (unread.length ? this.products.reload(unread) : search.more()),
      // A getter, because the value changes during the search; a copy would stay at what it was at
      // the start.
      get isReadingOn() {
        return search.isReadingOn;
      },
    };
    // Marks whose label matches the text are sent along as optional ones, so "cargo" also finds
    // products marked "Cargo bikes". Without labels the list is empty and the search runs on the
    // text alone. It restarts only if the labels lead to other marks.
    return this.markLabels.pipe(
      map((labels) => (labels ? matchingMarks(text, labels).map((it) => it.mark) : [])),
      distinctUntilChanged(isSameArray),
      switchMap((optionalMarks) =>
        search.start({
          limit,
          text: text.trim(),
          marks: mark ? [mark] : [],
          optionalMarks,
          subMarks: subMarks.toJson(),
          initial,
          trivialOrder: TrivialOrder.toJson(order),
        }),
      ),
      switchMap(({ array, status, offered }) => {
        const ids = array.map(({ orgProductId }) => orgProductId);
        return this.products.productModelArray(ids, true).pipe(
          map((products) => {
            unread = ids.filter((_, i) => products[i]?.isSpecialNetwork());
            // A product not loaded yet keeps its place with undefined, a normal one is shown, and
            // any other is dropped. From Trike, one that failed and Barrow, two remain.
            const found = ids.flatMap((orgProductId, i) => {
              const product = products[i];
              return !product || product.isNormal() ? { orgProductId, product } : [];
            });
            // A failed product outweighs the status of the search, which may well be COMPLETE.
            return new SearchResults(found, unread.length ? 'ERROR' : status, offered);
          }),
        );
      }),
    );
  }

  /**
   * Takes only the order, as text, marks and letter do not apply to favourites. They stay in the
   * query and count again when the user switches back.
   */
  private findFavorites(order: TrivialOrder): Observable<Found> {
    const { orgId, catalogId } = this.orgCatalogId;
    const favorites = new FavoriteRecords<OrgProductId, ProductModel>(
      this.favorites
        .products(this.orgCatalogId)
        .pipe(map(([keys, status]) => [keys.toArray().map((key) => OrgProductId.make(orgId, catalogId, key)), status] as const)),
      {
        read: (ids) => this.products.productModelArray(ids, true),
        // Either the list of favourites or some of the products may have failed, so both are asked
        // for again.
        reload: (unread) => {
          this.favorites.reload(orgId);
          this.products.reload(unread);
        },
      },
      comparing[order],
    );
    this.source = favorites;
    return favorites.start().pipe(
      map(({ array, status }) => {
        const found = array.map((product) => ({ orgProductId: product.orgProductId, product }));
        return new SearchResults(found, status);
      }),
    );
  }
}

/**
 * Sorts the favourites here, since their order does not come from the backend as it does in a
 * search.
 */
const comparing: Readonly<Record<TrivialOrder, (a: ProductModel, b: ProductModel) => number>> = {
  [TrivialOrder.ALPHABETIC]: byProductName,
  // Newest first: for times 1 and 2 the difference is 2 - 1 = 1, which puts the second product
  // ahead. Equal times give 0 and fall through to the name.
  [TrivialOrder.CTIME]: (a, b) => b.ctime.getTime() - a.ctime.getTime() || byProductName(a, b),
};
