import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ViewAnalyticsService } from '@core/analytics/view-analytics.service';
import { OrgPageId } from '@core/ids/org-ids';
import type { StaffAction } from '@features/participants/shared/contact/staff-item';
import { OrgProfileContactActionService } from '@features/participants/shared/org-profile-contact-action.service';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { PageLibRouteService, pageScreens } from '@navigation/screens/page-lib-route.service';
import { ScreenService } from '@navigation/screens/screen.service';
import { PageType } from '@repositories/organization/menu-config';
import { type PageModel, PageService } from '@repositories/page/page.service';
import type { VideoView } from '@ui-kit/av-overlay/video-view';
import { distinctUntilChanged, filter, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { type InfoPageView, makeInfoPage } from './info-page-view';
import { PageStaffService } from './page-staff.service';

export type PageDetailView = PageContent & { readonly orgPageId: OrgPageId; readonly header: MobileHeader };

type PageContent =
  | { readonly status: 'LOADING' | 'MISSING' | 'FAILED' }
  | ({ readonly status: 'INFO'; readonly video?: Observable<VideoView | undefined> } & InfoPageView)
  /** The page of another service. */
  | { readonly status: 'FRAME'; readonly title: string; readonly isFullWidth: boolean; readonly urlTemplate: string };

export type PageDetailEvent = { readonly type: 'RETRY' | 'OPEN_LIST' } | { readonly type: 'STAFF'; readonly action: StaffAction };

@Injectable()
export class PageDetailViewModel {
  private readonly pages = inject(PageService);
  private readonly staff = inject(PageStaffService);
  private readonly routes = inject(PageLibRouteService);
  private readonly screens = inject(ScreenService);
  private readonly contactActions = inject(OrgProfileContactActionService);

  private readonly screen = injectScreen(pageScreens.detail);
  private readonly pageMenuId = this.screen.params.pageMenuId;
  private readonly orgPageId = this.screen.changes.pipe(
    map(({ orgId, pageId }) => OrgPageId.make(orgId, pageId)),
    distinctUntilChanged(),
  );

  readonly view: Observable<PageDetailView> = this.orgPageId.pipe(
    switchMap((orgPageId) => {
      const video = this.video(orgPageId);
      return this.pages.pageModel(orgPageId, true).pipe(
        switchMap((page) => this.content(page, video)),
        map((content) => ({ ...content, orgPageId, header: header(content) })),
      );
    }),
  );

  constructor() {
    inject(ViewAnalyticsService).trackPage(this.orgPageId.pipe(takeUntilDestroyed()));
  }

  handle(event: PageDetailEvent): void {
    switch (event.type) {
      case 'RETRY':
        return this.pages.reloadWhere(({ orgId }) => orgId === this.screen.params.orgId);
      case 'OPEN_LIST':
        return void this.screens.replace(pageScreens.list, this.screen.params.orgId, this.pageMenuId);
      case 'STAFF':
        return void this.contactActions.handle(event.action);
    }
  }

  private content(page: PageModel | undefined, video: Observable<VideoView | undefined>): Observable<PageContent> {
    if (!page) return of({ status: 'LOADING' });
    if (!page.isNormal()) return of({ status: page.isSpecialNetwork() ? 'FAILED' : 'MISSING' });
    const { title, isFullWidth, pageType, iframeUrl, orgPageId } = page;
    if (pageType === PageType.IFRAME && iframeUrl) return of({ status: 'FRAME', title, isFullWidth, urlTemplate: iframeUrl });
    const info = { status: 'INFO' as const, ...makeInfoPage(page), video: page.video && video };
    return this.staff.staff(orgPageId.orgId, page.staff).pipe(
      startWith([]),
      map((staff) => ({ ...info, staff })),
    );
  }

  /** On a desktop, it is followed for as long as the video plays, also on other screens. */
  private video(orgPageId: OrgPageId): Observable<VideoView | undefined> {
    return this.pages.pageModel(orgPageId, true).pipe(
      filter((page) => !!page),
      map(
        ({ title, video }) =>
          video && {
            title,
            video,
            isLive: false,
            uniqueId: `${orgPageId}`,
            onBackClick: () => void this.routes.gotoDetail(orgPageId, this.pageMenuId),
          },
      ),
    );
  }
}

function header(content: PageContent): MobileHeader {
  if (!('title' in content)) return { showGoBackButton: true };
  return { showGoBackButton: true, title: content.title, hasOwnHeading: content.status === 'INFO' };
}
