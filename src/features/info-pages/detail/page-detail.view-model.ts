/*
 * Turns the page named by the screen's parameters into the view of the detail screen, and carries
 * out its events. A page id leads to a page model, content() picks one of the cases from that
 * model, and header() derives the phone header from the case. Switching at both stages drops
 * whatever belonged to the former page or model. Events are handed on to other services; no state
 * is written here.
 */
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ViewAnalyticsService } from '@core/analytics/view-analytics.service';
import { OrgPageId } from '@core/ids/org-ids';
import type { StaffAction } from '@features/participants/shared/contact/staff-item';
import { OrgProfileContactActionService } from '@features/participants/shared/org-profile-contact-action.service';
import { favoriteMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { PageLibRouteService, pageScreens } from '@navigation/screens/page-lib-route.service';
import { ScreenService } from '@navigation/screens/screen.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { PageType } from '@repositories/organization/menu-config';
import { type PageModel, PageService } from '@repositories/page/page.service';
import type { VideoView } from '@ui-kit/av-overlay/video-view';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { type InfoPageView, makeInfoPage } from './info-page-view';
import { PageStaffService } from './page-staff.service';

/**
 * The id and the header accompany each status, so the component can read them without a case
 * distinction.
 */
export type PageDetailView = PageContent & { readonly orgPageId: OrgPageId; readonly header: MobileHeader<PageDetailEvent> };

type PageContent =
  | { readonly status: 'LOADING' | 'MISSING' | 'FAILED' }
  | ({ readonly status: 'INFO'; readonly video?: Observable<VideoView | undefined>; readonly isFavorite?: boolean } & InfoPageView)
  /** The page of another service. */
  | { readonly status: 'FRAME'; readonly title: string; readonly isFullWidth: boolean; readonly urlTemplate: string };

export type PageDetailEvent =
  | { readonly type: 'RETRY' | 'OPEN_LIST' }
  | { readonly type: 'FAVORITE'; readonly orgPageId: OrgPageId; readonly isFavorite: boolean }
  | { readonly type: 'STAFF'; readonly action: StaffAction };

@Injectable()
export class PageDetailViewModel {
  private readonly pages = inject(PageService);
  private readonly staff = inject(PageStaffService);
  private readonly favorites = inject(FavoriteService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly routes = inject(PageLibRouteService);
  private readonly screens = inject(ScreenService);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly contactActions = inject(OrgProfileContactActionService);

  private readonly screen = injectScreen(pageScreens.detail);
  /**
   * Read once at creation, so the back click of a video still has it when another screen is open.
   */
  private readonly pageMenuId = this.screen.params.pageMenuId;
  /**
   * Compares by identity and so relies on `make` returning the same object for the same ids. A
   * change of other parameters then does not start the view anew.
   */
  private readonly orgPageId = this.screen.changes.pipe(
    map(({ orgId, pageId }) => OrgPageId.make(orgId, pageId)),
    distinctUntilChanged(),
  );

  readonly view: Observable<PageDetailView> = this.orgPageId.pipe(
    switchMap((orgPageId) => {
      // Made once for each page id, outside the inner stream, so that later models of the same
      // page pass on the same observable instead of a new one.
      const video = this.video(orgPageId);
      return this.pages.pageModel(orgPageId, true).pipe(
        switchMap((page) => this.content(page, video)),
        map((content) => ({ ...content, orgPageId, header: header(content, orgPageId) })),
      );
    }),
  );

  constructor() {
    // Only a normal page is reported by its id; one that is loading, missing or failed counts as
    // undefined. takeUntilDestroyed without an argument needs the injection context that the
    // constructor offers.
    inject(ViewAnalyticsService).trackPage(
      this.orgPageId.pipe(
        switchMap((orgPageId) => this.pages.pageModel(orgPageId, true)),
        map((page) => (page?.isNormal() ? page.orgPageId : undefined)),
        takeUntilDestroyed(),
      ),
    );
  }

  handle(event: PageDetailEvent): void {
    switch (event.type) {
      case 'RETRY':
        // The condition names the organisation and not the page, so it holds for whatever else of
        // that organisation is offered to it.
        return this.pages.reload(({ orgId }) => orgId === this.screen.params.orgId);
      case 'OPEN_LIST':
        return void this.screens.replace(pageScreens.list, this.screen.params.orgId, this.pageMenuId);
      // The id comes with the event, so the change applies to the page whose header was pressed.
      case 'FAVORITE':
        return void this.errors.follow(this.favorites.updatePage(event.orgPageId, event.isFavorite));
      case 'STAFF':
        return void this.contactActions.handle(event.action);
    }
  }

  /**
   * The order of the cases matters: no model means that it is still loading, and only a normal
   * page is read any further.
   */
  private content(page: PageModel | undefined, video: Observable<VideoView | undefined>): Observable<PageContent> {
    if (!page) return of({ status: 'LOADING' });
    if (!page.isNormal()) return of({ status: page.isSpecialNetwork() ? 'FAILED' : 'MISSING' });
    const { title, isFullWidth, pageType, iframeUrl, orgPageId } = page;
    // Needs both the type and an address. An IFRAME page without one goes on as INFO.
    if (pageType === PageType.IFRAME && iframeUrl) return of({ status: 'FRAME', title, isFullWidth, urlTemplate: iframeUrl });
    // The stream is passed on only if the page has a video; otherwise the field stays undefined.
    const info = { status: 'INFO' as const, ...makeInfoPage(page), video: page.video && video };
    // combineLatest waits for each source, so the empty list lets the page show before its staff
    // is loaded.
    const staff = this.staff.staff(orgPageId.orgId, page.staff).pipe(startWith([]));
    return combineLatest({ staff, isFavorite: this.favorites.isFavoritePage(orgPageId) }).pipe(map((further) => ({ ...info, ...further })));
  }

  /** On a desktop, it is followed for as long as the video plays, also on other screens. */
  private video(orgPageId: OrgPageId): Observable<VideoView | undefined> {
    // Models still missing are skipped, while a page without a video yields undefined.
    return this.pages.pageModel(orgPageId, true).pipe(
      filter((page) => !!page),
      map(
        ({ title, video }) =>
          video && {
            title,
            video,
            isLive: false,
            uniqueId: `${orgPageId}`,
            // Leads to the page of this video, whichever one the screen shows by then.
            onBackClick: () => void this.routes.gotoDetail(orgPageId, this.pageMenuId),
          },
      ),
      this.access.whileOpen(orgPageId.orgId),
    );
  }
}

/**
 * The header follows from the content alone, so it is made again with each new content, such as a
 * changed favourite.
 */
function header(content: PageContent, orgPageId: OrgPageId): MobileHeader<PageDetailEvent> {
  // LOADING, MISSING and FAILED have no title, which leaves just the way back.
  if (!('title' in content)) return { showGoBackButton: true };
  const { status, title } = content;
  // A FRAME gets no star and hasOwnHeading false. An INFO page whose favourite state is undefined
  // gets no star either, but true.
  if (status === 'FRAME' || content.isFavorite === undefined) return { showGoBackButton: true, title, hasOwnHeading: status === 'INFO' };
  const { isFavorite } = content;
  const star = favoriteMobileHeaderButton({ label: $localize`:@@inbox_lib.chat_header.favorite:Favourite`, isActive: isFavorite });
  // The event carries the state to be set: a page that is a favourite now sends isFavorite false.
  return {
    showGoBackButton: true,
    title,
    hasOwnHeading: true,
    rightButtons: [{ ...star, event: { type: 'FAVORITE', orgPageId, isFavorite: !isFavorite } }],
  };
}
