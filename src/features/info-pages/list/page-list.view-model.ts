import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { OrgPageId } from '@core/ids/org-ids';
import { ViewState } from '@core/view-model/view-state';
import { HistoryService } from '@navigation/history/history.service';
import { favoriteMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { PageLibRouteService, pageScreens } from '@navigation/screens/page-lib-route.service';
import { ScreenService } from '@navigation/screens/screen.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { PageService } from '@repositories/page/page.service';
import { isPageNarrow } from '@ui-kit/layout/narrow-page';
import { combineLatest, filter, map, type Observable, of, shareReplay, switchMap, take } from 'rxjs';

export interface PageRow {
  readonly orgPageId: OrgPageId;
  readonly title: string;
  readonly subtitle: string;
}

export interface PageListView {
  readonly rows: readonly PageRow[];
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
  /** What stands in place of an empty list. */
  readonly empty?: typeof noPages;
  /** The open page; undefined on the way to the first one, and where there is none. */
  readonly selected?: OrgPageId;
  /** There is no room beside the list, and no page is open. */
  readonly isListAlone: boolean;
  /** Whether only the user's favourites show; undefined where there is nothing to choose from. */
  readonly onlyFavorites?: boolean;
  readonly hasNoFavorites: boolean;
  readonly header: MobileHeader<PageListEvent>;
}

export type PageListEvent =
  { readonly type: 'OPEN'; readonly orgPageId: OrgPageId } | { readonly type: 'RETRY' } | { readonly type: 'TOGGLE_FAVORITES' };

const noPages = {
  heading: $localize`:@@page_lib.list.empty:No pages yet`,
  text: $localize`:@@page_lib.list.empty_text:The organisers have not published anything here.`,
};

/** The tab whose list shows only the favourites. Outlives the screens: whoever comes back from a page finds the list as they left it. */
@Injectable({ providedIn: 'root' })
class PageFilter extends ViewState<{ readonly favoritesOf?: string }> {
  constructor() {
    super({});
  }
}

/** The info pages of one tab. Where they are beside the open page, the first one opens by itself. */
@Injectable()
export class PageListViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly pages = inject(PageService);
  private readonly routes = inject(PageLibRouteService);
  private readonly screens = inject(ScreenService);
  private readonly favorites = inject(FavoriteService);
  private readonly filter = inject(PageFilter);
  private readonly screen = injectScreen(pageScreens.detail);
  private readonly orgId = this.screen.params.orgId;
  private readonly pageMenuId = this.screen.params.pageMenuId;
  private readonly tabKey = `${this.orgId}-${this.pageMenuId}`;

  private readonly list = this.organizations.organizationModel(this.orgId, true).pipe(
    switchMap((org) => {
      const tab = org?.pageMenu.getById(this.pageMenuId);
      const ids = (tab?.pages ?? []).map((pageId) => OrgPageId.make(this.orgId, pageId));
      return this.pages.pageModelArray(ids, true).pipe(
        map((pages) => ({
          tab,
          // Pages that are not published are left out.
          rows: pages.flatMap((page): readonly PageRow[] => (page?.isNormal() ? [page] : [])),
          isLoading: !org || pages.includes(undefined),
          hasFailed: [org, ...pages].some((it) => it?.isSpecialNetwork()),
        })),
      );
    }),
    shareReplay({ bufferSize: 1, refCount: true }),
  );
  private readonly selected = this.screen.changes.pipe(
    map(({ pageId }: { readonly pageId?: string }) => (pageId ? OrgPageId.make(this.orgId, pageId) : undefined)),
  );

  private readonly isNarrow = isPageNarrow();

  /** While only they show. */
  private readonly marked = this.filter.pipe(
    switchMap(({ favoritesOf }) => (favoritesOf === this.tabKey ? this.favorites.pages(this.orgId) : of(undefined))),
  );

  readonly view: Observable<PageListView> = combineLatest([this.list, this.selected, this.isNarrow, this.marked]).pipe(
    map(([{ tab, ...list }, selected, isNarrow, marked]) => {
      const rows = marked ? list.rows.filter(({ orgPageId }) => marked[0].contains(orgPageId.pageId)) : list.rows;
      const onlyFavorites = list.rows.length > 1 ? !!marked : undefined;
      return {
        ...list,
        rows: onlyFavorites ? rows : list.rows,
        empty: list.rows.length || list.isLoading || list.hasFailed ? undefined : noPages,
        selected,
        isListAlone: isNarrow && !selected,
        onlyFavorites,
        hasNoFavorites: !!onlyFavorites && !rows.length && marked?.[1] === 'COMPLETE',
        header: header(tab?.label, onlyFavorites),
      };
    }),
  );

  constructor() {
    const isPageOpen = this.screen.state === pageScreens.detail.desktop;
    if (!isPageOpen && !inject(HistoryService).hasReturned) this.filter.update({ favoritesOf: undefined });
    combineLatest([this.list, this.selected, this.isNarrow])
      .pipe(
        filter(([{ tab, isLoading }, selected, isNarrow]) => !selected && !isLoading && (!isNarrow || !!tab?.singlePageType)),
        map(([{ rows }]) => rows[0]),
        filter((first) => !!first),
        take(1),
        takeUntilDestroyed(),
      )
      .subscribe(({ orgPageId: { pageId } }) => void this.screens.redirect(pageScreens.detail, this.orgId, this.pageMenuId, pageId));
  }

  handle(event: PageListEvent): void {
    switch (event.type) {
      case 'OPEN':
        return void this.routes.gotoDetail(event.orgPageId, this.pageMenuId);
      case 'TOGGLE_FAVORITES':
        return this.filter.update({ favoritesOf: this.filter.value.favoritesOf === this.tabKey ? undefined : this.tabKey });
      case 'RETRY':
        this.organizations.reload([this.orgId]);
        return this.pages.reload(({ orgId }) => orgId === this.orgId);
    }
  }
}

function header(title: string | undefined, onlyFavorites: boolean | undefined): MobileHeader<PageListEvent> {
  const star = favoriteMobileHeaderButton({ isActive: onlyFavorites, hasDot: onlyFavorites });
  const rightButtons = onlyFavorites === undefined ? [] : [{ ...star, event: { type: 'TOGGLE_FAVORITES' } as const }];
  return { showGoBackButton: true, title, rightButtons };
}
