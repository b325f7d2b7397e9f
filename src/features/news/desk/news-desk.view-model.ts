import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { OrgPostId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { ViewState } from '@core/view-model/view-state';
import { AvailableOrgMenuService } from '@navigation/menu/available-org-menu.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { type EditPostDialogMode, NewsLibRouteService, newsScreens } from '@navigation/screens/news-lib-route.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { OrgNewsService } from '@repositories/org-news/org-news.service';
import { PostService } from '@repositories/post/post.service';
import { isPageNarrow } from '@ui-kit/layout/narrow-page';
import { combineLatest, filter, map, type Observable, shareReplay, take } from 'rxjs';
import { mayWritePosts } from '../post/may-write-posts';
import { NewsMemory } from '../post/news-memory.service';
import { postOrders } from '../post/post-order';
import { nextCount, type PostRow, PostRowsService } from '../post/post-rows.service';
import { PostSortMenuService } from '../post/post-sort-menu.service';

export interface NewsDeskView {
  readonly title: string;
  readonly canWrite: boolean;
  /** The order of the list. */
  readonly order: string;
  readonly rows: readonly PostRow[];
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
  /** The open post; undefined while the first one is not known, and where there is none. */
  readonly selected?: OrgPostId;
  /** There is no room beside the list, and no post is open. */
  readonly isListAlone: boolean;
}

export type NewsDeskEvent =
  | { readonly type: 'CREATE'; readonly mode: EditPostDialogMode }
  | { readonly type: 'OPEN'; readonly orgPostId: OrgPostId }
  | { readonly type: 'SORT'; readonly button: HTMLElement }
  /** The last post of the list that the user sees. */
  | { readonly type: 'SEEN'; readonly row: PostRow }
  | { readonly type: 'RETRY' };

/** The news of an event on a desktop. Without a post in the URL, it opens the first one beside the list. */
@Injectable()
export class NewsDeskViewModel {
  private readonly screen = injectScreen(newsScreens.detail);
  private readonly orgId = this.screen.params.orgId;
  private readonly login = inject(LoginService);
  private readonly posts = inject(PostService);
  private readonly news = inject(NewsLibRouteService);
  private readonly menu = inject(AvailableOrgMenuService);
  private readonly sortMenu = inject(PostSortMenuService);
  private readonly state = new ViewState({ count: nextCount() });

  private readonly selected = this.screen.changes.pipe(
    map(({ postId }: { readonly postId?: string }) => (postId ? OrgPostId.make(this.orgId, postId) : undefined)),
  );
  private readonly rows = inject(PostRowsService)
    .rows(this.orgId, this.state.select('count'))
    .pipe(shareReplay({ bufferSize: 1, refCount: true }));

  private readonly isNarrow = isPageNarrow();

  readonly view: Observable<NewsDeskView> = combineLatest([
    inject(OrganizationService).organizationModel(this.orgId, true),
    inject(NewsMemory).sortBy,
    this.rows,
    this.selected,
    this.isNarrow,
  ]).pipe(
    map(([org, sortBy, { array, status, isLoading }, selected, isNarrow]) => ({
      title: org ? this.menu.postsLabel(org) : this.screen.title,
      canWrite: !!org && mayWritePosts(org, this.login.isLoggedIn()),
      order: postOrders.find((it) => it.sortBy === sortBy)!.label,
      rows: this.withFirstMarks(array, selected),
      isLoading,
      hasFailed: status === 'ERROR',
      selected,
      isListAlone: isNarrow && !selected,
    })),
  );

  /** The open post, as it was when the user opened it. */
  private opened?: PostRow;

  constructor() {
    inject(OrgNewsService).markPostsAsSeen(this.orgId).pipe(takeUntilDestroyed()).subscribe();
    combineLatest([this.rows, this.selected, this.isNarrow])
      .pipe(
        map(([{ array }, selected, isNarrow]) => (selected || isNarrow ? undefined : array[0])),
        filter((first) => !!first),
        take(1),
        takeUntilDestroyed(),
      )
      .subscribe(({ orgPostId }) => void this.news.returnToDetail(orgPostId));
  }

  handle(event: NewsDeskEvent): void {
    switch (event.type) {
      case 'CREATE':
        return void this.news.gotoCreate(this.orgId, event.mode);
      case 'OPEN':
        return void this.news.gotoDetail(event.orgPostId);
      case 'SORT':
        return this.sortMenu.open(event.button);
      case 'SEEN':
        return this.state.update({ count: nextCount(event.row, this.state.value.count) });
      case 'RETRY':
        return this.posts.retryList(this.orgId);
    }
  }

  /** The open post keeps its marks while the user reads it. */
  private withFirstMarks(rows: readonly PostRow[], selected?: OrgPostId): readonly PostRow[] {
    const current = rows.find(({ orgPostId }) => orgPostId === selected);
    if (this.opened?.orgPostId !== selected) this.opened = current?.areMarksKnown ? current : undefined;
    if (!current || !this.opened) return rows;
    const { isNew, hasNewComments } = this.opened;
    return rows.map((row) => (row === current ? { ...row, isNew, hasNewComments } : row));
  }
}
