/*
 * Joins the search, the organisation, labels, favourites and feature flags into one stream,
 * `view`, and takes every user event in `handle`. The query and the results live in the search
 * object; filters, cards and hints are derived from them and change when it emits. Since
 * combineLatest waits for a first value from each source, sources that may be late or silent start
 * with an empty value. The fields build on one another while the class is initialised, so their
 * order matters.
 */
import { inject, Injectable } from '@angular/core';
import { FeatureService } from '@core/features/feature.service';
import type { OrgVendorId } from '@core/ids/org-ids';
import { LocaleService } from '@core/locale/locale.service';
import type { FlagSet } from '@core/values/flag-set';
import { isSameArray } from '@core/values/same-array';
import { searchWords } from '@core/values/search-text';
import { type MarkTag, markTags } from '@features/products/shared/marks/mark-tag';
import { offeredButtons } from '@features/tags/shared/offered-buttons';
import { AvailableOrgMenuService } from '@navigation/menu/available-org-menu.service';
import { directoryHeader } from '@navigation/mobile/directory-header';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { MapOpenVendorBoothRouteService } from '@navigation/screens/map-open-vendor-booth-route.service';
import { VendorLibRouteService, vendorScreens } from '@navigation/screens/vendor-lib-route.service';
import { CatalogService } from '@repositories/catalog/catalog.service';
import { CraftConfigService } from '@repositories/craft-config/craft-config.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { MarkConfigService } from '@repositories/mark-config/mark-config.service';
import { OrgCacheService } from '@repositories/org-cache/org-cache.service';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { roleOfCraft, VendorRole } from '@repositories/organization/vendor-role';
import type { VendorHit } from '@repositories/search/vendor-search.service';
import { SubMarkConfigService } from '@repositories/sub-mark-config/sub-mark-config.service';
import { type HallAndBoothLabel, hallAndBoothLabel } from '@repositories/vendor/hall-and-booth-label';
import { type VendorModel, type VendorProjection, VendorService } from '@repositories/vendor/vendor.service';
import { letterFilter } from '@ui-kit/controls/alphabet-letter-select.component';
import { DirectoryControls, type DirectoryEvent } from '@ui-kit/directory/directory-controls';
import { type DirectoryResults, directoryResults } from '@ui-kit/directory/directory-results';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { branchView } from '@ui-kit/tags/select/tag-select-view';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, startWith, switchMap } from 'rxjs';
import { isNarrowed, roleOfTab, VendorDirectoryService, type VendorQuery } from '../data/vendor-directory.service';
import {
  choiceViews,
  countriesView,
  filterHints,
  type PickedFilter,
  pickedFilters,
  type VendorFilterHint,
  type VendorFiltersView,
} from './vendor-filters-view';
import { type VendorHint, vendorHints } from './vendor-hints';

export interface VendorListView {
  /** What the organisers call the tab. */
  readonly title: string;
  /** The event does not offer it, or no longer. */
  readonly isOff: boolean;
  /**
   * Its events have the same type as those of the page and can go to `handle` too.
   */
  readonly header: MobileHeader<VendorListEvent>;
  /**
   * The text in it is as typed, whereas `cards.text` is trimmed.
   */
  readonly query: VendorQuery;
  /**
   * Does not take the typed text into account.
   */
  readonly isFiltered: boolean;
  /** The filters that are set. */
  readonly picked: readonly PickedFilter[];
  readonly hints: readonly VendorFilterHint[];
  /** The best of what was found, while the user types. */
  readonly records: readonly VendorHint[];
  readonly filters: VendorFiltersView;
  /** On phones. */
  readonly isSearchShown: boolean;
  readonly isDrawerOpen: boolean;
  readonly vendors: DirectoryResults<VendorHit>;
  /**
   * Also used to make the records above, which match by its words and marks.
   */
  readonly cards: CardContext;
}

/** What the cards show of all exhibitors. */
export interface CardContext {
  /** What the user searches for. */
  readonly text: string;
  readonly words: readonly string[];
  /** Undefined until they are known. */
  readonly favorites?: FlagSet;
  /**
   * Read anew whenever the feature flags change.
   */
  readonly hasScores: boolean;
  /** Undefined until it has been read. */
  readonly descriptionOf: (vendor: VendorProjection) => string | undefined;
  /**
   * Empty until the labels of the marks are known.
   */
  readonly marksOf: (vendor: VendorProjection) => readonly MarkTag[];
  readonly placeOf: (vendor: VendorProjection) => HallAndBoothLabel | undefined;
  /** The letter that begins with this exhibitor. */
  readonly letterOf: (vendor: VendorProjection) => string | undefined;
}

/**
 * A click on the map needs a `mapRef`, so it can only be sent for exhibitors whose place has one.
 */
export type VendorCardEvent =
  | { readonly type: 'VENDOR_CLICK'; readonly orgVendorId: OrgVendorId }
  | { readonly type: 'FAVORITE_CHANGE'; readonly orgVendorId: OrgVendorId; readonly isFavorite: boolean }
  | { readonly type: 'MAP_CLICK'; readonly orgVendorId: OrgVendorId; readonly mapRef: NonNullable<HallAndBoothLabel['mapRef']> };

export type VendorListEvent = VendorCardEvent | { readonly type: 'DIRECTORY'; readonly action: DirectoryEvent<VendorQuery> };

/** What organisers switch off with each list. */
const switches = {
  [VendorRole.EXHIBITOR]: 'isVendorEnabled',
  [VendorRole.SPONSOR]: 'isSponsorEnabled',
  [VendorRole.NETWORKING_TABLE]: 'isVipSpotEnabled',
} as const;

/** The exhibitors, the sponsors or the networking tables of an event, for desktops and phones alike. */
@Injectable()
export class VendorListViewModel {
  private readonly screen = injectScreen(vendorScreens.exhibitors);
  private readonly orgId = this.screen.params.orgId;
  /**
   * Read once and then fixed, as the search, the title and the switch all depend on it. A missing
   * or unknown tab counts as the exhibitors.
   */
  private readonly role = roleOfTab.get(this.screen.state?.config.orgMenuState) ?? VendorRole.EXHIBITOR;
  private readonly search = inject(VendorDirectoryService).of(this.orgId, this.role);
  private readonly menu = inject(AvailableOrgMenuService);
  private readonly vendors = inject(VendorService);
  private readonly favorites = inject(FavoriteService);
  private readonly craftConfigs = inject(CraftConfigService);
  private readonly subMarkConfigs = inject(SubMarkConfigService);
  private readonly features = inject(FeatureService);
  private readonly routes = inject(VendorLibRouteService);
  private readonly booths = inject(MapOpenVendorBoothRouteService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly locale = inject(LocaleService).acceptLanguage();
  private readonly controls = new DirectoryControls(this.search);

  /**
   * Holds back everything built on it, `view` included, until there is an organisation.
   */
  private readonly organization = inject(OrganizationService)
    .organizationModel(this.orgId, true)
    .pipe(filter((it) => !!it));
  /**
   * May be undefined, unlike the organisation, so its users check for it and go without marks
   * meanwhile.
   */
  private readonly markLabels = inject(MarkConfigService).markLabels(this.orgId);
  /** The trees of marks of all catalogues, in the event's order of these. */
  private readonly trees = combineLatest([this.organization, inject(CatalogService).list(this.orgId, true)]).pipe(
    map(([{ products }, { array }]) => {
      // Goes by the event's list to keep its order; a catalogue that is not among the loaded ones
      // is left out.
      const catalogs = products.catalogs.flatMap(({ orgCatalogId }) => array.find((it) => it.orgCatalogId === orgCatalogId) ?? []);
      // A tree without a title takes the name of its catalogue, but only if there are several to
      // tell apart. With one catalogue the title stays empty.
      return catalogs.flatMap(({ name, markSelect }) =>
        markSelect.map((tree) => ({ tree, title: tree.title || (catalogs.length > 1 ? name : '') })),
      );
    }),
  );

  private readonly results = directoryResults(this.search.searchResults, this.search, isNarrowed);

  /**
   * Without the first empty value, a list that has no offers, such as the favourites, would never
   * let the filters appear. Results without offers are skipped, so the last known buttons stay.
   */
  private readonly offered = this.search.searchResults.pipe(
    map(({ offered }) => offered),
    filter((it) => !!it), // the favourites have none
    startWith({ crafts: [], subMarks: [] }),
  );
  /**
   * Keeps only the crafts whose role is among those being searched, so that sponsors' crafts do
   * not show when just exhibitors are listed.
   */
  private readonly crafts = offeredButtons(
    combineLatest([this.offered, this.search.roles]).pipe(
      map(([{ crafts }, roles]) => crafts.filter((it) => roles.toArray().some((role) => role === roleOfCraft(it)))),
    ),
    this.search.query.pipe(map(({ crafts }) => crafts)),
    (ids) => this.craftConfigs.craftConfigArray(ids, true),
  );
  /**
   * Not tied to a role, so all that are offered get through.
   */
  private readonly subMarks = offeredButtons(
    this.offered.pipe(map(({ subMarks }) => subMarks)),
    this.search.query.pipe(map(({ subMarks }) => subMarks)),
    (ids) => this.subMarkConfigs.subMarkConfigArray(ids, true),
  );
  /**
   * The chosen countries are compared by reference: as long as the query keeps the same array,
   * other changes to it do not build and sort this list again. An absent event model is passed on
   * as it is, and the panel then has no countries.
   */
  private readonly countries = combineLatest([
    inject(OrgCacheService).orgCacheModel(this.orgId, true),
    this.search.roles,
    this.search.query.pipe(
      map(({ countries }) => countries),
      distinctUntilChanged(),
    ),
  ]).pipe(map(([event, roles, chosen]) => event && countriesView(event, roles, chosen, this.locale)));

  /** Built anew only when another mark is chosen, not while the user types, as the trees may be large. */
  private readonly marks = combineLatest([
    this.trees,
    this.markLabels,
    this.search.query.pipe(
      map(({ mark }) => mark),
      distinctUntilChanged(),
    ),
  ]).pipe(map(([trees, labels, mark]) => (labels ? trees.map(({ tree, title }) => branchView(tree, labels, mark, title)) : [])));

  /**
   * Takes the whole query, as the selected categories and the letter are read from it. It is
   * therefore rebuilt on each keystroke, but the marks, crafts and countries are taken ready-made
   * from their own streams.
   */
  private readonly filters: Observable<VendorFiltersView> = combineLatest([
    this.organization,
    this.search.roles,
    this.search.query,
    this.marks,
    this.crafts,
    this.subMarks,
    this.countries,
  ]).pipe(
    map(([organization, roles, query, marks, crafts, subMarks, countries]) => ({
      choices: choiceViews(organization, roles, query),
      marks,
      crafts,
      subMarks,
      countries,
      letters: letterFilter(query.initial),
    })),
  );

  /** What lists do not bring: descriptions, and where exhibitors come from. */
  private readonly models = this.search.searchResults.pipe(
    map(({ array }) => array.map(({ vendor }) => vendor.orgVendorId)),
    distinctUntilChanged(isSameArray),
    switchMap((ids) => this.vendors.vendorMap(ids, true)),
    startWith(new Map<OrgVendorId, VendorModel>()),
  );

  /**
   * The text is trimmed before it is compared, so a trailing space alone does not rebuild the
   * cards. The value of `flagChange` is ignored: it is there to have `hasScores` read again.
   */
  private readonly cards: Observable<CardContext> = combineLatest([
    this.organization,
    this.trees,
    this.markLabels,
    this.models,
    this.favorites.vendors(this.orgId),
    this.search.query.pipe(
      map(({ text }) => text.trim()),
      distinctUntilChanged(),
    ),
    this.features.flagChange,
    this.results.pipe(map(({ found }) => firstOfLetters(found))),
  ]).pipe(
    map(([organization, trees, labels, models, [favorites, status], text, _, firsts]) => ({
      text,
      words: searchWords(text),
      favorites: status === 'COMPLETE' ? favorites : undefined,
      hasScores: this.features.scores.isEnabled,
      // The models begin as an empty map and come after the results, so a card must do without a
      // description at first.
      descriptionOf: ({ orgVendorId }) => models.get(orgVendorId)?.description.plain,
      marksOf: ({ marks }) =>
        labels
          ? markTags(
              marks,
              labels,
              trees.map(({ tree }) => tree),
            )
          : [],
      placeOf: (vendor) => hallAndBoothLabel(vendor, organization),
      // Only the first exhibitor of a run with the same initial gets a letter; the others get
      // undefined.
      letterOf: ({ orgVendorId, initial }) => (firsts.has(orgVendorId) ? initial : undefined),
    })),
  );

  /**
   * One change of the query arrives here through several inputs, so there can be views in between
   * that pair the new query with older results or filters. Code in this map must not assume that
   * they belong together.
   */
  readonly view: Observable<VendorListView> = combineLatest([
    this.organization,
    this.search.query,
    this.markLabels,
    this.filters,
    this.results,
    this.cards,
    this.models,
    this.controls.state,
  ]).pipe(
    map(([organization, query, labels, filters, vendors, cards, models, { isSearchShown, isDrawerOpen }]) => {
      const title = this.titleOf(organization);
      // The text is blanked first, so that typing alone does not count as a filter.
      const isFiltered = isNarrowed({ ...query, text: '' });
      // Networking tables have no drawer of filters; the header is then given undefined instead of
      // true or false.
      const hasDrawer = this.role !== VendorRole.NETWORKING_TABLE;
      // The switch is chosen by role, for sponsors `isSponsorEnabled`. It counts only while
      // `isNormal()` holds; otherwise the list is shown whatever the switch says.
      const isOff = organization.isNormal() && !organization[switches[this.role]];
      // Filled in completely even when the list is off, so users of the view have to look at
      // `isOff` first.
      return {
        title,
        isOff,
        header: isOff
          ? { title, showGoBackButton: true }
          : directoryHeader(title, { ...query, isSearchShown, isFiltered: hasDrawer ? isFiltered : undefined }),
        query,
        isFiltered,
        picked: pickedFilters(query, filters, labels),
        hints: filterHints(query, organization, labels, filters.marks),
        records: query.text.trim() ? vendorHints(vendors.found, cards, models, this.locale) : [],
        filters,
        isSearchShown,
        isDrawerOpen,
        vendors,
        cards,
      };
    }),
  );

  /**
   * Belongs to the search and not to the page; the results component receives it together with the
   * scroller.
   */
  readonly scrollPosition = this.search.scrollPosition();

  /**
   * Results of navigation and updates are dropped with `void`, so callers cannot wait for them. A
   * new type of event needs its own case here, as there is no default.
   */
  handle(event: VendorListEvent): void {
    switch (event.type) {
      case 'VENDOR_CLICK':
        // Set before the navigation starts, here and for the map, while this list is still the
        // current screen.
        this.search.setActive(event.orgVendorId);
        return void this.routes.gotoDetail(event.orgVendorId, this.role);
      case 'FAVORITE_CHANGE':
        // The view is not changed here: the new state shows once the stream of favourites emits
        // it. The update is handed to the error service to be followed.
        return void this.errors.follow(this.favorites.updateVendor(event.orgVendorId, event.isFavorite));
      case 'MAP_CLICK': {
        const { orgVendorId, mapRef } = event;
        this.search.setActive(orgVendorId);
        return void this.booths.gotoBooth(mapRef.orgMapLayerId, mapRef.orgMapFeatureId, orgVendorId);
      }
      case 'DIRECTORY':
        // Covers narrowing as well as the search field and the drawer, whose state comes back
        // through `controls.state`.
        return this.controls.handle(event.action);
    }
  }

  /**
   * Exhibitors go by the partners' label if the event combines them with sponsors. For networking
   * tables an empty `vipSpotTab` also falls back to the title of the screen, which is why it is
   * `||` and not `??`.
   */
  private titleOf(organization: OrganizationModel): string {
    switch (this.role) {
      case VendorRole.SPONSOR:
        return this.menu.sponsorLabel(organization);
      case VendorRole.EXHIBITOR:
        return organization.isVendorSponsorCombined ? this.menu.partnerLabel(organization) : this.menu.exhibitorLabel(organization);
      case VendorRole.NETWORKING_TABLE:
        return organization.vipSpotTab || this.screen.title;
    }
  }
}

/** The exhibitors whose names begin with another letter than the one before. */
function firstOfLetters(found: readonly VendorHit[]): ReadonlySet<OrgVendorId> {
  // Compares with the direct neighbour only, so the list has to be sorted by initial: A, A, B
  // gives the first and the third, but A, B, A would give all three. Before the first entry there
  // is none, so its initial is compared with undefined and it is included.
  return new Set(found.flatMap(({ vendor }, i) => (vendor.initial === found[i - 1]?.vendor.initial ? [] : vendor.orgVendorId)));
}
