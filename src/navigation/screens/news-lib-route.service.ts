import { inject, Injectable } from '@angular/core';
import type { OrgPostId } from '@core/ids/org-ids';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { MobileMenuState } from '../states/route-enums';
import { orgRouteState, plainArguments } from '../states/route-kind';
import { OrgPostRouteState, OrgRouteState } from '../states/route-states';
import { inOrg, Screen } from './screen';
import { ContentReportLibRouteService } from './content-report-lib-route.service';
import { ScreenService } from './screen.service';

/** What the form for a new post begins with. */
export type EditPostDialogMode = 'TEXT' | 'PHOTO' | 'VIDEO';

const inNews = { ...inOrg, orgMenuState: OrgMenuState.POST, title: $localize`:@@screens.news:News` };

export const newsScreens = {
  list: new Screen(OrgRouteState, 'news-lib.list', '/news', { ...inNews, phoneUrl: '/news/list' }),
  common: new Screen(OrgRouteState, 'news-lib.common-list', '/news/common', { ...inNews, mobileMenuState: MobileMenuState.POST_COMMON }),
  detail: new Screen(OrgPostRouteState, 'news-lib.detail', '/news/post/:postId', { ...inNews, follows: ['postId'] }),
  /** `mode` is an `EditPostDialogMode`. */
  create: new Screen(
    orgRouteState(plainArguments('orgId', 'mode'), { tabs: [OrgMenuState.POST] }),
    'news-lib.create',
    '/news/create/:mode',
    inNews,
  ),
  edit: new Screen(OrgPostRouteState, 'news-lib.edit', '/news/edit/:postId', inNews),
};

@Injectable({ providedIn: 'root' })
export class NewsLibRouteService {
  private readonly screens = inject(ScreenService);
  private readonly reports = inject(ContentReportLibRouteService);

  /** On a desktop it opens the first post beside the list. */
  gotoList(orgId: string): Promise<void> {
    return this.screens.open(newsScreens.list, orgId);
  }

  /** The same as a tab of the app, which has no way back. */
  gotoCommonList(orgId: string): Promise<void> {
    return this.screens.open(newsScreens.common, orgId);
  }

  gotoDetail({ orgId, postId }: OrgPostId): Promise<void> {
    return this.screens.open(newsScreens.detail, orgId, postId);
  }

  /** From a screen that must not be returned to, such as that of a deleted post. */
  returnToNews(orgId: string): Promise<void> {
    return this.screens.replace(newsScreens.list, orgId);
  }

  /** The same, from the list that opens its first post. */
  returnToDetail({ orgId, postId }: OrgPostId): Promise<void> {
    return this.screens.redirect(newsScreens.detail, orgId, postId);
  }

  gotoCreate(orgId: string, mode: EditPostDialogMode): Promise<void> {
    return this.screens.open(newsScreens.create, orgId, mode);
  }

  gotoEdit({ orgId, postId }: OrgPostId): Promise<void> {
    return this.screens.open(newsScreens.edit, orgId, postId);
  }

  gotoReport(orgPostId: OrgPostId): Promise<void> {
    return this.reports.gotoReportPost(orgPostId);
  }
}
