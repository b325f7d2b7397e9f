import { inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import { type OrgCraftId, type OrgSubMarkId, OrgVendorId } from '@core/ids/org-ids';
import { SearchResults } from '@core/store/incremental-search';
import { FlagSet } from '@core/values/flag-set';
import { isSameArray } from '@core/values/same-array';
import { isSameParams } from '@core/view-model/widget-params';
import { matchingMarks } from '@features/tags/shared/matching-marks';
import { HistoryService } from '@navigation/history/history.service';
import { MenuFacade } from '@navigation/menu/menu.facade';
import { OrgBaseNetworkMenuState } from '@navigation/states/network-menu-state';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { MarkConfigService } from '@repositories/mark-config/mark-config.service';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { OrganizationService } from '@repositories/organization/organization.service';
import { CraftSelection } from '@repositories/organization/tag-select/craft-selection';
import { SubMarkSelection } from '@repositories/organization/tag-select/sub-mark-selection';
import { VendorRole } from '@repositories/organization/vendor-role';
import { VendorDirectorySearchService } from '@repositories/search/vendor-directory-search.service';
import type { VendorHit } from '@repositories/search/vendor-search.service';
import { type VendorProjection, VendorService } from '@repositories/vendor/vendor.service';
import { allLetters } from '@ui-kit/controls/alphabet-letter-select.component';
import { type DirectoryQuery, DirectorySearch } from '@ui-kit/directory/directory-search';
import { FavoriteRecords } from '@ui-kit/directory/favorite-records';
import { combineLatest, defer, distinctUntilChanged, filter, map, type Observable, shareReplay, switchMap, throttleTime } from 'rxjs';

/** While the user types, the backend is asked at most once in this interval. */
const SEARCH_PAUSE_MS = 1000;
/** Fills whole rows of two, three and four cards. */
const limit = 48;

const { EXHIBITOR, SPONSOR, NETWORKING_TABLE } = VendorRole;

/** The tabs of an event that list exhibitors, and in which role. */
export const roleOfTab: ReadonlyMap<OrgMenuState | undefined, VendorRole> = new Map([
  [OrgMenuState.SPONSORS, SPONSOR],
  [OrgMenuState.VENDORS, EXHIBITOR],
  [OrgMenuState.VIP_SPOT, NETWORKING_TABLE],
]);

export interface VendorQuery extends DirectoryQuery {
  /** Exhibitors have this mark, or one below it. */
  readonly mark?: string;
  readonly subMarks: SubMarkSelection;
  readonly crafts: CraftSelection;
  readonly subjects: readonly string[];
  /** Categories of sponsors and of exhibitors. */
  readonly sponsors: readonly string[];
  readonly exhibitors: readonly string[];
  /** By their codes. */
  readonly countries: readonly string[];
  readonly initial: string;
}

export const emptyVendorQuery: VendorQuery = {
  text: '',
  mark: undefined,
  subMarks: SubMarkSelection.makeEmpty(),
  crafts: CraftSelection.makeEmpty(),
  subjects: [],
  sponsors: [],
  exhibitors: [],
  countries: [],
  initial: allLetters,
  onlyFavorites: false,
};

export function isNarrowed({ text, mark, subMarks, crafts, initial, ...lists }: VendorQuery): boolean {
  const { subjects, sponsors, exhibitors, countries } = lists;
  const isChosen = !!mark || !subMarks.isEmpty() || !crafts.isEmpty() || initial !== allLetters;
  return !!text.trim() || isChosen || [subjects, sponsors, exhibitors, countries].some(({ length }) => length);
}

/** With the properties by which the exhibitors can be narrowed. */
type Found = SearchResults<VendorHit, { readonly subMarks: readonly OrgSubMarkId[]; readonly crafts: readonly OrgCraftId[] }>;

/** What the user looks for in one of the lists of exhibitors, and what was found. */
@Injectable({ providedIn: 'root' })
export class VendorDirectoryService {
  private readonly injector = inject(Injector);
  private readonly history = inject(HistoryService);
  private last?: VendorDirectory;
  private hasLeftTab = false;

  constructor() {
    inject(MenuFacade).network.subscribe((network) => {
      const isInTab =
        network instanceof OrgBaseNetworkMenuState &&
        network.orgId === this.last?.orgId &&
        roleOfTab.get(network.orgMenu) === this.last.role;
      if (!isInTab) this.hasLeftTab = true;
    });
  }

  /**
   * Returns the same object while the user is in the tab of the list, also on the page of an exhibitor, and when Back leads to the list from
   * elsewhere, as from the map. Whoever opens the tab anew begins anew.
   */
  of(orgId: string, role: VendorRole): VendorDirectory {
    const isLeft = this.hasLeftTab && !this.history.hasReturned;
    if (isLeft || this.last?.orgId !== orgId || this.last.role !== role)
      this.last = runInInjectionContext(this.injector, () => new VendorDirectory(orgId, role));
    this.hasLeftTab = false;
    return this.last;
  }
}

/** The search among the exhibitors, the sponsors or the networking tables of an event. */
export class VendorDirectory extends DirectorySearch<VendorQuery, VendorHit, OrgVendorId> {
  private readonly searches = inject(VendorDirectorySearchService);
  private readonly vendors = inject(VendorService);
  private readonly favorites = inject(FavoriteService);
  private readonly markConfigs = inject(MarkConfigService);
  private readonly organizations = inject(OrganizationService);

  readonly query: Observable<VendorQuery> = this.state.pipe(
    map(() => this.current),
    distinctUntilChanged(isSameParams),
  );

  /** Whom the list shows: with one list of partners, exhibitors and sponsors. */
  readonly roles: Observable<FlagSet<VendorRole>> = defer(() => this.organizations.organizationModel(this.orgId, true)).pipe(
    filter((it) => !!it),
    map(({ isVendorSponsorCombined }) => isVendorSponsorCombined && this.role === EXHIBITOR),
    distinctUntilChanged(),
    map((isCombined) => FlagSet.fromArray(isCombined ? [SPONSOR, EXHIBITOR] : [this.role])),
  );

  readonly searchResults: Observable<Found> = combineLatest([this.query, this.roles]).pipe(
    throttleTime(SEARCH_PAUSE_MS, undefined, { leading: true, trailing: true }),
    switchMap(([query, roles]) => (query.onlyFavorites ? this.findFavorites(roles) : this.find(query, roles))),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  constructor(
    readonly orgId: string,
    readonly role: VendorRole,
  ) {
    super(emptyVendorQuery);
  }

  protected idOf({ vendor }: VendorHit): OrgVendorId {
    return vendor.orgVendorId;
  }

  private find(query: VendorQuery, roles: FlagSet<VendorRole>): Observable<Found> {
    const { text, mark, subMarks, crafts, subjects, sponsors, exhibitors, countries, initial } = query;
    const name = `vendor-main-search-${this.role} ${this.searchName(isNarrowed(query))}`;
    const search = this.searches.searchBuilder(this.orgId, name);
    this.source = search;
    return this.markConfigs.markLabels(this.orgId).pipe(
      map((labels) => (labels ? matchingMarks(text, labels).map((it) => it.mark) : [])),
      distinctUntilChanged(isSameArray),
      switchMap((optionalMarks) =>
        search.start({
          limit,
          role: roles.size() > 1 ? null : VendorRole.toJson(this.role),
          text: text.trim(),
          marks: mark ? [mark] : [],
          optionalMarks,
          subMarks: subMarks.toJson(),
          crafts: crafts.toJson(),
          ...{ subjects, sponsors, exhibitors, countries, initial },
        }),
      ),
      // Without a role, the backend also finds those who only have a networking table.
      map(({ array, status, offered }) => {
        const isShown = ({ vendor }: VendorHit) => roles.size() === 1 || roles.contains(vendor.primaryRole);
        return new SearchResults(array.filter(isShown), status, offered);
      }),
    );
  }

  private findFavorites(roles: FlagSet<VendorRole>): Observable<Found> {
    const favorites = new FavoriteRecords<OrgVendorId, VendorProjection>(
      this.favorites
        .vendors(this.orgId)
        .pipe(map(([keys, status]) => [OrgVendorId.addCommonOrgId(this.orgId, keys.toArray()), status] as const)),
      {
        read: (ids) => this.vendors.vendorProjectionArray(ids, true),
        reload: (unread) => {
          this.favorites.reload(this.orgId);
          this.vendors.reload(unread);
        },
      },
      (a, b) => a.name.localeCompare(b.name),
    );
    this.source = favorites;
    return favorites.start().pipe(
      map(({ array, status }) => {
        const found = array.filter((vendor) => roles.containsSome(vendor.roles.toArray()));
        return new SearchResults(
          found.map((vendor) => ({ vendor, score: 0 })),
          status,
        );
      }),
    );
  }
}
