import { inject, Injectable } from '@angular/core';
import { combineLatest, distinctUntilChanged, EMPTY, filter, map, type Observable, of, switchMap } from 'rxjs';
import { MessageType } from '@core/messages/message-type.api';
import { LoginService } from '@core/session/login.service';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { orgNewsApi, type PostCountJson, seenNewsApi } from './org-news.api';

const count = {
  id: plainId,
  empty: { orgId: '', mtime: 0, posts: 0 },
  model: ({ posts }: PostCountJson) => ({ posts }),
  reloadOn: [MessageType.POST_CHANGE, ({ orgId }: { orgId: string }) => [orgId]],
} as const;

@Injectable({ providedIn: 'root' })
class OrgNews extends entityService({ ...count, name: 'news', api: orgNewsApi }) {}

@Injectable({ providedIn: 'root' })
class SeenNews extends entityService({ ...count, name: 'seen', api: seenNewsApi }) {}

/** A placeholder, with no posts, when the count could not be read. */
export type PostCount = ModelOf<OrgNews>;

/** How many posts an event has, and how many of them the user has seen. */
@Injectable({ providedIn: 'root' })
export class OrgNewsService {
  private readonly all = inject(OrgNews);
  private readonly own = inject(SeenNews);
  private readonly login = inject(LoginService);

  news(orgId: string): Observable<PostCount> {
    return this.all.newsModel(orgId, true).pipe(filter((it) => !!it));
  }

  /** For visitors without an account, all posts count as seen. */
  seen(orgId: string): Observable<PostCount> {
    return this.login.isLoggedIn() ? this.own.seenModel(orgId, true).pipe(filter((it) => !!it)) : this.news(orgId);
  }

  /** Whether there are posts that the user has not seen. */
  hasNews(orgId: string): Observable<boolean> {
    return this.unseen(orgId).pipe(
      map((posts) => !!posts),
      distinctUntilChanged(),
    );
  }

  /** The event that the user is in, while it has posts that the user has not seen. */
  eventWithNews(orgIds: Observable<string | undefined>): Observable<string | undefined> {
    return orgIds.pipe(
      switchMap((orgId) => (orgId ? this.hasNews(orgId).pipe(map((hasNews) => (hasNews ? orgId : undefined))) : of(undefined))),
    );
  }

  /** Marks all posts as seen, also those to come, for as long as it is subscribed. Emits the new count each time. */
  markPostsAsSeen(orgId: string): Observable<PostCount> {
    if (!this.login.isLoggedIn()) return EMPTY;
    return this.unseen(orgId).pipe(
      switchMap((posts) => (posts ? this.own.update(orgId, { posts }) : EMPTY)),
      map((change) => (change.status === 'SUCCESS' ? change.model : undefined)),
      filter((it) => !!it),
    );
  }

  /** The number of all posts when some are unseen, else 0. */
  private unseen(orgId: string): Observable<number> {
    return combineLatest([this.news(orgId), this.seen(orgId)]).pipe(
      map(([news, seen]) => (news.isNormal() && seen.isNormal() && news.posts > seen.posts ? news.posts : 0)),
      distinctUntilChanged(),
    );
  }
}
