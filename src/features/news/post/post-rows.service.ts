import { inject, Injectable } from '@angular/core';
import type { OrgPostId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { DAY } from '@core/time/time-units';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type PostModel, type PostProjection, PostService } from '@repositories/post/post.service';
import type { UnreadModel } from '@repositories/unread/unread-model';
import { UnreadService } from '@repositories/unread/unread.service';
import { combineLatest, distinctUntilChanged, map, type Observable, of, switchMap } from 'rxjs';
import { NewsMemory } from './news-memory.service';
import { type PostAuthor, postAuthor } from './post-author';
import { sortPosts } from './post-order';

/** A post in a list. */
export interface PostRow {
  /** In the list. */
  readonly index: number;
  readonly orgPostId: OrgPostId;
  readonly post: PostProjection;
  /** The whole post; absent until it is read. */
  readonly whole?: PostModel;
  readonly author?: PostAuthor;
  /** The user has not opened it yet. */
  readonly isNew: boolean;
  /** There are comments that the user has not seen. */
  readonly hasNewComments: boolean;
  /** Whether both are known. */
  readonly areMarksKnown: boolean;
}

/** An older post is no news, even if it was never opened. */
const NEWS_AGE = 7 * DAY;

/** How many posts are read in advance. */
const AHEAD = 10;

/** How many posts a list reads whole when the user sees this one. It grows in steps, so that few requests are sent. */
export function nextCount(lastSeen: { readonly index: number } = { index: -1 }, current = 0): number {
  return Math.max(current, Math.ceil((lastSeen.index + 1) / AHEAD + 1) * AHEAD);
}

/** The posts of an event as lists show them, in the order that the user has chosen. */
@Injectable({ providedIn: 'root' })
export class PostRowsService {
  private readonly posts = inject(PostService);
  private readonly profiles = inject(OrgProfileService);
  private readonly organizations = inject(OrganizationService);
  private readonly unread = inject(UnreadService);
  private readonly memory = inject(NewsMemory);
  private readonly time = inject(CurrentTimeFacade);
  private readonly isLoggedIn = inject(LoginService).isLoggedIn();

  /** Reads only the first `count` posts whole, with what belongs to them. */
  rows(orgId: string, count: Observable<number>): Observable<StatusArray<PostRow>> {
    const sorted = combineLatest([this.posts.list(orgId, true), this.memory.sortBy]).pipe(
      map(([{ array, status }, sortBy]) => new StatusArray(sortPosts(array, sortBy), status)),
    );
    return combineLatest([sorted, count.pipe(distinctUntilChanged())]).pipe(
      switchMap(([{ array, status }, until]) => {
        const near = array.slice(0, until);
        return combineLatest([
          this.posts.postMap(
            near.map(({ orgPostId }) => orgPostId),
            true,
          ),
          this.profiles.orgProfileProjectionMap(new Set(near.map(({ creator }) => creator)), true),
          this.organizations.organizationModel(orgId, true),
          this.unreadOf(near),
        ]).pipe(
          map(([posts, authors, org, unread]) => {
            const rows = array.map((post, index) => ({
              index,
              ...this.row(post, posts.get(post.orgPostId), postAuthor(authors.get(post.creator), org), unread.get(post.chatId)),
            }));
            return new StatusArray(rows.filter(isReadable), status);
          }),
        );
      }),
    );
  }

  private unreadOf(posts: readonly PostProjection[]): Observable<ReadonlyMap<PostProjection['chatId'], UnreadModel>> {
    if (!this.isLoggedIn) return of(new Map());
    return this.unread.unreadMap(
      posts.map(({ chatId }) => chatId),
      true,
    );
  }

  private row(post: PostProjection, whole?: PostModel, author?: PostAuthor, unread?: UnreadModel): Omit<PostRow, 'index'> {
    const isKnown = !!unread?.isNormal();
    const isNeverSeen = isKnown && unread!.isNeverSeen;
    return {
      orgPostId: post.orgPostId,
      post,
      whole,
      author,
      isNew: isNeverSeen && !post.iAmCreator && this.time.now.getTime() - post.ctime.getTime() < NEWS_AGE,
      hasNewComments: isKnown && !isNeverSeen && post.newsCount > unread!.count,
      areMarksKnown: isKnown,
    };
  }
}

/** Leaves out what was deleted or closed since the list was read. */
function isReadable({ whole }: PostRow): boolean {
  return !whole?.isSpecialExists() && !whole?.isSpecialPermission();
}
