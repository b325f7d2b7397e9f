import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { OrgPostId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { type Absence, absenceOf } from '@core/store/absence';
import { WidgetParams } from '@core/view-model/widget-params';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { menuMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { NewsLibRouteService } from '@navigation/screens/news-lib-route.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type PostModel, PostService } from '@repositories/post/post.service';
import { UnreadService } from '@repositories/unread/unread.service';
import { combineLatest, EMPTY, filter, map, type Observable, of, shareReplay, startWith, switchMap, take } from 'rxjs';
import { PostMenuService } from '../post/post-menu.service';
import { type PostAuthor, postAuthor } from '../post/post-author';

export interface PostDetailView {
  readonly status: 'SHOWN' | Absence;
  /** If it is SHOWN. */
  readonly post?: PostModel;
  readonly author?: PostAuthor;
  readonly header: MobileHeader<PostDetailEvent>;
}

export type PostDetailEvent =
  | { readonly type: 'RETRY' | 'OPEN_NEWS' }
  /** Phones have the menu in their header. */
  | { readonly type: 'MENU'; readonly post: PostModel; readonly button?: HTMLElement };

@Injectable()
export class PostDetailViewModel {
  private readonly posts = inject(PostService);
  private readonly profiles = inject(OrgProfileService);
  private readonly organizations = inject(OrganizationService);
  private readonly unread = inject(UnreadService);
  private readonly isLoggedIn = inject(LoginService).isLoggedIn();
  private readonly news = inject(NewsLibRouteService);
  private readonly menus = inject(PostMenuService);
  private readonly history = inject(HistoryRouteService);
  private readonly device = inject(DeviceDetectService);

  readonly params = new WidgetParams<{ readonly orgPostId: OrgPostId }>();
  private readonly post = this.params.select('orgPostId').pipe(
    switchMap((orgPostId) => this.posts.postModel(orgPostId, true)),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  readonly view: Observable<PostDetailView> = this.post.pipe(
    switchMap((post) => combineLatest([of(post), this.author(post)])),
    map(([post, author]) =>
      post?.isNormal() ? { status: 'SHOWN', post, author, header: header(post) } : { status: absenceOf(post), header: header() },
    ),
  );

  constructor() {
    // Where comments are open, their chat counts as read while it is shown. Without them, the post is not new any more either.
    this.post
      .pipe(
        switchMap((post) =>
          post?.isNormal() && !post.isChatEnabled && this.isLoggedIn
            ? this.unread.unread(post.chatId, true).pipe(filter(Boolean), take(1))
            : EMPTY,
        ),
        takeUntilDestroyed(),
      )
      .subscribe((state) => state.isNormal() && this.unread.updateNewsCount(state, 0));
  }

  handle(event: PostDetailEvent): void {
    switch (event.type) {
      case 'RETRY':
        return this.posts.reload([this.params.value.orgPostId]);
      case 'OPEN_NEWS':
        return void this.news.returnToNews(this.params.value.orgPostId.orgId);
      case 'MENU':
        return void this.openMenu(event.post, event.button);
    }
  }

  private author(post?: PostModel): Observable<PostAuthor | undefined> {
    if (!post?.isNormal()) return of(undefined);
    const org = this.organizations.organizationModel(post.orgPostId.orgId, true);
    return combineLatest([this.profiles.orgProfileProjection(post.creator, true), org]).pipe(
      map(([person, org]) => postAuthor(person, org)),
      startWith<PostAuthor | undefined>(undefined),
    );
  }

  private async openMenu(post: PostModel, button?: HTMLElement): Promise<void> {
    if (!(await this.menus.open(post, button))) return;
    await (this.device.isPhone ? this.history.up() : this.news.returnToNews(post.orgPostId.orgId));
  }
}

function header(post?: PostModel): MobileHeader<PostDetailEvent> {
  return {
    showGoBackButton: true,
    hidesTabBar: true,
    title: post?.name,
    hasOwnHeading: !!post,
    rightButtons: post && [{ ...menuMobileHeaderButton(), event: { type: 'MENU', post } }],
  };
}
