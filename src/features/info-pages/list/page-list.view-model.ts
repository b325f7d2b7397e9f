import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { OrgPageId } from '@core/ids/org-ids';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { PageLibRouteService, pageScreens } from '@navigation/screens/page-lib-route.service';
import { ScreenService } from '@navigation/screens/screen.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { PageService } from '@repositories/page/page.service';
import { isPageNarrow } from '@ui-kit/layout/narrow-page';
import { combineLatest, filter, map, type Observable, shareReplay, switchMap, take } from 'rxjs';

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
  readonly header: MobileHeader;
}

export type PageListEvent = { readonly type: 'OPEN'; readonly orgPageId: OrgPageId } | { readonly type: 'RETRY' };

const noPages = {
  heading: $localize`:@@page_lib.list.empty:No pages yet`,
  text: $localize`:@@page_lib.list.empty_text:The organisers have not published anything here.`,
};

/** The info pages of one tab. Where they are beside the open page, the first one opens by itself. */
@Injectable()
export class PageListViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly pages = inject(PageService);
  private readonly routes = inject(PageLibRouteService);
  private readonly screens = inject(ScreenService);
  private readonly screen = injectScreen(pageScreens.detail);
  private readonly orgId = this.screen.params.orgId;
  private readonly pageMenuId = this.screen.params.pageMenuId;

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

  readonly view: Observable<PageListView> = combineLatest([this.list, this.selected, this.isNarrow]).pipe(
    map(([{ tab, ...list }, selected, isNarrow]) => ({
      ...list,
      empty: list.rows.length || list.isLoading || list.hasFailed ? undefined : noPages,
      selected,
      isListAlone: isNarrow && !selected,
      header: { showGoBackButton: true, title: tab?.label },
    })),
  );

  constructor() {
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
      case 'RETRY':
        this.organizations.reload([this.orgId]);
        return this.pages.reloadWhere(({ orgId }) => orgId === this.orgId);
    }
  }
}
