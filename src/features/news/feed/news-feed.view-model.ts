/*
 * Supplies the news list of one event and carries out what the user does in it. The rows depend on
 * a count held in the state: a SEEN event raises the question of how many are needed, the new
 * count goes to `PostRowsService`, and the longer list comes back through `view`. `NewsMemory`
 * outlasts a visit: LEAVE stores the place there, and the next instance reads it if the user has
 * returned. Opening a post goes through the same memory to say whether to begin with a comment.
 */
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { OrgPostId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { ViewState } from '@core/view-model/view-state';
import { HistoryService } from '@navigation/history/history.service';
import { AvailableOrgMenuService } from '@navigation/menu/available-org-menu.service';
import { sortListMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { tabLabels } from '@navigation/mobile/tab-labels';
import { injectScreen } from '@navigation/screens/inject-screen';
import { type EditPostDialogMode, NewsLibRouteService, newsScreens } from '@navigation/screens/news-lib-route.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { OrgNewsService } from '@repositories/org-news/org-news.service';
import { PostService } from '@repositories/post/post.service';
import type { PositionQuery } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { combineLatest, map, type Observable, startWith } from 'rxjs';
import { mayWritePosts } from '../post/may-write-posts';
import { type ListPlace, NewsMemory } from '../post/news-memory.service';
import { PostMenuService } from '../post/post-menu.service';
import { nextCount, type PostRow, PostRowsService } from '../post/post-rows.service';
import { PostSortMenuService } from '../post/post-sort-menu.service';
import type { PostCardEvent } from './post-card.component';

export interface NewsFeedView {
  readonly header: MobileHeader<NewsFeedEvent>;
  readonly canWrite: boolean;
  readonly rows: readonly PostRow[];
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
}

/**
 * The header button sends SORT through its `event`, CARD wraps what happened inside a post's card,
 * and the component itself sends SEEN and LEAVE.
 */
export type NewsFeedEvent =
  | { readonly type: 'CREATE'; readonly mode: EditPostDialogMode }
  | { readonly type: 'CARD'; readonly row: PostRow; readonly action: PostCardEvent }
  /** The last post that the user sees. */
  | { readonly type: 'SEEN'; readonly row: PostRow }
  | { readonly type: 'LEAVE'; readonly place: ListPlace }
  | { readonly type: 'SORT' | 'RETRY' };

/** The news of an event on a phone. */
@Injectable()
export class NewsFeedViewModel {
  /**
   * Comes first because the fields below use it while they are initialized.
   */
  private readonly orgId = injectScreen(newsScreens.list).params.orgId;
  private readonly login = inject(LoginService);
  private readonly posts = inject(PostService);
  private readonly news = inject(NewsLibRouteService);
  private readonly memory = inject(NewsMemory);
  private readonly menus = inject(PostMenuService);
  private readonly sortMenu = inject(PostSortMenuService);
  private readonly menu = inject(AvailableOrgMenuService);
  private readonly history = inject(HistoryService);
  /** The tab of the app, not that of the event. */
  private readonly isTab = this.history.current()?.state === newsScreens.common.phone;

  /**
   * The stored place counts only when the user came back through the history. On a fresh visit it
   * is undefined, even if one is stored for this event. The state and `scrollPosition` both build
   * on it, so it has to be set before them.
   */
  private readonly formerPlace = this.history.hasReturned ? this.memory.feedPlaces.get(this.orgId) : undefined;
  /**
   * The first count is derived from the former place, so the list can be long enough to contain
   * the row that `scrollPosition` looks for.
   */
  private readonly state = new ViewState({ count: nextCount(this.formerPlace) });

  /**
   * The event may be undefined here. The title is then undefined too unless the screen is the tab,
   * whose label needs no event, and `canWrite` is false.
   */
  readonly view: Observable<NewsFeedView> = combineLatest([
    inject(OrganizationService).organizationModel(this.orgId, true),
    inject(PostRowsService).rows(this.orgId, this.state.select('count')),
  ]).pipe(
    map(([org, { array, status, isLoading }]) => ({
      header: {
        ...(this.isTab ? { showUserProfileButton: true } : { showGoBackButton: true, hidesTabBar: true }),
        title: this.isTab ? tabLabels.posts : org && this.menu.postsLabel(org),
        rightButtons: [{ ...sortListMobileHeaderButton(), event: { type: 'SORT' } }],
      },
      canWrite: !!org && mayWritePosts(org, this.login.isLoggedIn()),
      rows: array,
      isLoading,
      hasFailed: status === 'ERROR',
    })),
  );

  /** First to where the user was before opening a post, then to the top after each change of the order. */
  readonly scrollPosition: Observable<PositionQuery<PostRow>> = this.memory.reordered.pipe(
    startWith(({ orgPostId }: PostRow) => this.formerPlace?.orgPostId === orgPostId && this.formerPlace.offset),
  );

  constructor() {
    // Without the subscription nothing would be listening to the result. `takeUntilDestroyed`
    // without an argument needs an injection context, so this belongs in the constructor, and it
    // ends the subscription along with the view model.
    inject(OrgNewsService).markPostsAsSeen(this.orgId).pipe(takeUntilDestroyed()).subscribe();
  }

  handle(event: NewsFeedEvent): void {
    switch (event.type) {
      case 'CREATE':
        return void this.news.gotoCreate(this.orgId, event.mode);
      case 'CARD':
        return this.handleCard(event.row, event.action);
      case 'SEEN':
        // The current count goes in along with the row, so that the next one is worked out from
        // both. Selecting `count` from the state then passes it on to the rows.
        return this.state.update({ count: nextCount(event.row, this.state.value.count) });
      case 'LEAVE':
        // One place is kept per event, and a later visit overwrites it.
        return void this.memory.feedPlaces.set(this.orgId, event.place);
      case 'SORT':
        return this.sortMenu.open();
      case 'RETRY':
        return this.posts.retryList(this.orgId);
    }
  }

  private handleCard({ post, orgPostId }: PostRow, action: PostCardEvent): void {
    switch (action.type) {
      case 'OPEN':
        return this.open(orgPostId);
      // The second argument is the post's own id: the comment is meant for the post itself. OPEN
      // leaves it out.
      case 'COMMENT':
        return this.open(orgPostId, orgPostId);
      case 'MENU':
        return void this.menus.open(post);
    }
  }

  private open(orgPostId: OrgPostId, toComment?: OrgPostId): void {
    // Set before the navigation, so that it is in place when the detail screen starts. A plain
    // OPEN writes undefined and thereby clears what an earlier COMMENT left: after COMMENT on one
    // post and OPEN on another, nothing remains of the first.
    this.memory.toComment = toComment;
    void this.news.gotoDetail(orgPostId);
  }
}
