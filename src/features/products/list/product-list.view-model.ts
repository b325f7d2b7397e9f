import { inject, Injectable } from '@angular/core';
import { OrgCatalogId, type OrgProductId, type OrgVendorId } from '@core/ids/org-ids';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { FlagSet } from '@core/values/flag-set';
import { isSameArray } from '@core/values/same-array';
import { searchWords } from '@core/values/search-text';
import type { MarkCrumb } from '@features/tags/shared/mark-breadcrumbs.component';
import { offeredButtons } from '@features/tags/shared/offered-buttons';
import type { SubMarkButtonsView } from '@features/tags/shared/tag-buttons-view';
import { directoryHeader } from '@navigation/mobile/directory-header';
import { sortListMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ProductLibRouteService, productScreens } from '@navigation/screens/product-lib-route.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { CatalogService } from '@repositories/catalog/catalog.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { TrivialOrder } from '@repositories/organization/organization-model';
import { OrganizationService } from '@repositories/organization/organization.service';
import type { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import type { TagSelectLeaf } from '@repositories/organization/tag-select/tag-select';
import type { VendorRole } from '@repositories/organization/vendor-role';
import { isNewProduct, type ProductModel } from '@repositories/product/product.service';
import { SubMarkConfigService } from '@repositories/sub-mark-config/sub-mark-config.service';
import { type VendorProjection, VendorService } from '@repositories/vendor/vendor.service';
import { type ActionSheetBuilder, ActionSheetService } from '@ui-kit/action-sheet/action-sheet.service';
import { letterFilter, type LetterFilterView } from '@ui-kit/controls/alphabet-letter-select.component';
import { DirectoryControls, type DirectoryEvent } from '@ui-kit/directory/directory-controls';
import { type DirectoryResults, directoryResults } from '@ui-kit/directory/directory-results';
import type { DirectoryRecordHint } from '@ui-kit/directory/directory-search-field.component';
import type { DirectoryHint } from '@ui-kit/directory/picked-hints.component';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { type BranchView, branchView } from '@ui-kit/tags/select/tag-select-view';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, startWith, switchMap, take } from 'rxjs';
import { type FoundProduct, isNarrowed, ProductDirectoryService, type ProductQuery } from '../data/product-directory.service';
import { markHints } from '../shared/marks/mark-hints';
import { type MarkTag, markTags } from '../shared/marks/mark-tag';

export interface ProductListView {
  /** The name of the catalogue. */
  readonly title: string;
  /** The event does not offer it, or no longer. */
  readonly isOff: boolean;
  readonly header: MobileHeader<ProductListEvent>;
  readonly query: ProductQuery;
  readonly isFiltered: boolean;
  readonly hints: readonly DirectoryHint[];
  /** The best of what was found, while the user types. */
  readonly records: readonly ProductHint[];
  readonly filters: ProductFiltersView;
  /** The chosen mark after those above it. */
  readonly crumbs: readonly MarkCrumb[];
  /** The orders to choose from. None while the user searches for words. */
  readonly orders: readonly { readonly order: TrivialOrder; readonly label: string; readonly isChosen: boolean }[];
  /** On phones. */
  readonly isSearchShown: boolean;
  readonly isDrawerOpen: boolean;
  readonly products: DirectoryResults<FoundProduct>;
  readonly cards: CardContext;
}

export interface ProductFiltersView {
  readonly marks: readonly BranchView[];
  readonly subMarks: SubMarkButtonsView;
  readonly letters: LetterFilterView;
}

/** What the cards show of all products. */
export interface CardContext {
  /** What the user searches for. */
  readonly words: readonly string[];
  /** Undefined until they are known. */
  readonly favorites?: FlagSet;
  readonly marksOf: (product: ProductModel) => readonly MarkTag[];
  readonly vendorsOf: (product: ProductModel) => readonly VendorProjection[];
  readonly isNew: (product: ProductModel) => boolean;
}

export type ProductHint = DirectoryRecordHint & { readonly id: OrgProductId };

export type ProductCardEvent =
  | { readonly type: 'PRODUCT_CLICK'; readonly orgProductId: OrgProductId }
  | { readonly type: 'VENDOR_CLICK'; readonly orgVendorId: OrgVendorId; readonly vendorRole: VendorRole }
  | { readonly type: 'FAVORITE_CHANGE'; readonly orgProductId: OrgProductId; readonly isFavorite: boolean };

export type ProductListEvent =
  | ProductCardEvent
  | { readonly type: 'DIRECTORY'; readonly action: DirectoryEvent<ProductQuery> }
  | { readonly type: 'SORT_SELECT'; readonly order: TrivialOrder }
  | { readonly type: 'OPEN_ORDERS' };

const MAX_PRODUCT_HINTS = 5;

const orderLabels: Readonly<Record<TrivialOrder, string>> = {
  [TrivialOrder.ALPHABETIC]: $localize`:@@product_lib.order.alphabetic:By name`,
  [TrivialOrder.CTIME]: $localize`:@@product_lib.order.ctime:Newest first`,
};

/** The products of a catalogue, for desktops and phones alike. */
@Injectable()
export class ProductListViewModel {
  private readonly screen = injectScreen(productScreens.list);
  private readonly orgCatalogId = OrgCatalogId.make(this.screen.params.orgId, this.screen.params.catalogId);
  private readonly search = inject(ProductDirectoryService).of(this.orgCatalogId);
  private readonly subMarkConfigs = inject(SubMarkConfigService);
  private readonly vendors = inject(VendorService);
  private readonly favorites = inject(FavoriteService);
  private readonly routes = inject(ProductLibRouteService);
  private readonly vendorRoutes = inject(VendorLibRouteService);
  private readonly actionSheets = inject(ActionSheetService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly controls = new DirectoryControls(this.search);

  private readonly organization = inject(OrganizationService)
    .organizationModel(this.orgCatalogId.orgId, true)
    .pipe(filter((it) => !!it));
  private readonly catalog = inject(CatalogService).catalogModel(this.orgCatalogId, true);
  private readonly time = inject(CurrentTimeFacade).referenceDate;

  private readonly products = directoryResults(this.search.searchResults, this.search, isNarrowed);

  private readonly subMarks: Observable<SubMarkButtonsView> = offeredButtons(
    this.search.searchResults.pipe(
      filter(({ offered }) => !!offered), // the favourites have none
      map(({ offered }) => offered?.subMarks ?? []),
      startWith([]),
    ),
    this.search.query.pipe(map(({ subMarks }) => subMarks)),
    (ids) => this.subMarkConfigs.subMarkConfigArray(ids, true),
  );

  /** Changes only when a filter does, as the trees may be large. */
  private readonly filters: Observable<ProductFiltersView> = combineLatest([
    combineLatest([this.catalog, this.search.markLabels, this.search.query.pipe(select(({ mark }) => mark))]).pipe(
      map(([catalog, labels, mark]) => (labels ? (catalog?.markSelect ?? []).map((tree) => branchView(tree, labels, mark)) : [])),
    ),
    this.subMarks,
    this.search.query.pipe(select(({ initial }) => initial)),
  ]).pipe(map(([marks, subMarks, initial]) => ({ marks, subMarks, letters: letterFilter(initial) })));

  private readonly cards: Observable<CardContext> = combineLatest([
    this.organization,
    this.catalog,
    this.search.markLabels,
    this.search.searchResults.pipe(
      map(({ array }) => [...new Set(array.flatMap(({ product }) => product?.vendors ?? []))]),
      startWith([]),
      distinctUntilChanged(isSameArray),
      switchMap((ids) => this.vendors.vendorProjectionMap(ids, true)),
    ),
    this.favorites.products(this.orgCatalogId),
    this.search.query.pipe(select(({ text }) => text)),
    this.time,
  ]).pipe(
    map(([organization, catalog, labels, vendors, [favorites, status], text, { now }]) => ({
      words: searchWords(text),
      favorites: status === 'COMPLETE' ? favorites : undefined,
      marksOf: ({ marks }) => (labels ? markTags(marks, labels, catalog?.markSelect ?? []) : []),
      vendorsOf: (product) =>
        product.vendors.flatMap((id) => {
          const vendor = vendors.get(id);
          return vendor?.isNormal() ? vendor : [];
        }),
      isNew: (product) => isNewProduct(product, organization, now),
    })),
  );

  readonly view: Observable<ProductListView> = combineLatest([
    combineLatest([this.organization, this.catalog, this.search.markLabels]),
    this.search.query,
    this.search.order,
    this.products,
    this.cards,
    this.filters,
    this.controls.state,
  ]).pipe(
    map(([[organization, catalog, labels], query, order, products, cards, filters, { isSearchShown, isDrawerOpen }]) => {
      const title = catalog?.name || this.screen.title;
      const isFiltered = isNarrowed({ ...query, text: '' });
      const offered = query.text.trim() ? [] : organization.products.trivialOrder; // what matches the words best comes first
      const orders = offered.map((it) => ({ order: it, label: orderLabels[it], isChosen: it === order }));
      const isOff = organization.isNormal() && !organization.products.isEnabled;
      const header = directoryHeader(title, { ...query, isSearchShown, isFiltered });
      const sort = { ...sortListMobileHeaderButton(), event: { type: 'OPEN_ORDERS' } } as const;
      return {
        title,
        isOff,
        header: isOff
          ? { title, showGoBackButton: true }
          : { ...header, rightButtons: [...header.rightButtons, ...(orders.length > 1 ? [sort] : [])] },
        query,
        isFiltered,
        hints: labels ? markHints(query.text, labels, filters.marks, query.mark) : [],
        records: query.text.trim() ? productHints(products, cards) : [],
        filters,
        crumbs: labels && query.mark ? crumbs(query.mark, labels, catalog?.markSelect ?? []) : [],
        orders,
        isSearchShown,
        isDrawerOpen,
        products,
        cards,
      };
    }),
  );

  readonly scrollPosition = this.search.scrollPosition();

  handle(event: ProductListEvent): void {
    switch (event.type) {
      case 'PRODUCT_CLICK':
        this.search.setActive(event.orgProductId);
        return void this.routes.gotoDetail(event.orgProductId);
      case 'VENDOR_CLICK':
        return void this.vendorRoutes.gotoDetail(event.orgVendorId, event.vendorRole);
      case 'FAVORITE_CHANGE':
        return void this.errors.follow(this.favorites.updateProduct(event.orgProductId, event.isFavorite));
      case 'SORT_SELECT':
        return this.search.sortBy(event.order);
      case 'OPEN_ORDERS':
        return this.openOrders();
      case 'DIRECTORY':
        return this.controls.handle(event.action);
    }
  }

  /** The menu of a phone. */
  private openOrders(): void {
    combineLatest([this.organization, this.search.order])
      .pipe(
        take(1),
        switchMap(([{ products }, order]) =>
          products.trivialOrder
            .reduce(
              (sheet, it) => sheet.addAction({ label: orderLabels[it], event: it, isSelected: it === order }),
              this.actionSheets.builder.title($localize`:@@product_lib.order.title:Sort products`) as ActionSheetBuilder<TrivialOrder>,
            )
            .addCancel($localize`:@@common_lib.dialog_actions.cancel:Cancel`)
            .open(),
        ),
      )
      .subscribe((order) => this.search.sortBy(order));
  }
}

function select<T>(read: (query: ProductQuery) => T) {
  return (queries: Observable<ProductQuery>): Observable<T> => queries.pipe(map(read), distinctUntilChanged());
}

/** Only those whose names match, as the results may still be those of the text before. */
function productHints({ found }: DirectoryResults<FoundProduct>, { words, marksOf }: CardContext): readonly ProductHint[] {
  return found
    .flatMap(({ product }) => (product && words.every((word) => product.sortProperty.includes(word)) ? product : []))
    .slice(0, MAX_PRODUCT_HINTS)
    .map((product) => ({ id: product.orgProductId, name: product.name, picture: product.photo, tag: marksOf(product)[0] }));
}

function crumbs(mark: string, labels: TagLabels, trees: readonly TagSelectLeaf[]): readonly MarkCrumb[] {
  const path = [...trees.flatMap((tree) => tree.parents(mark)), mark];
  const removed = $localize`:@@product_lib.list.removed_mark:Removed category`;
  return [
    { mark: '', label: $localize`:@@product_lib.list.all:All products`, isCurrent: false },
    ...path.map((it) => ({ mark: it, label: labels.label(it, removed), isCurrent: it === mark })),
  ];
}
