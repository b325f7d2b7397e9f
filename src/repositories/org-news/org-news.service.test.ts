/*
 * Runs OrgNewsService against a small fake backend under fake timers. `answer` serves both counts
 * from `counts` and logs each URL in `sent`; `start` subscribes to `hasNews` and hands out the
 * lists that collect what it and `markAsSeen` emit. `wait` moves the clock, so that pending timers
 * and promises run before the lists are compared.
 */
import { TestBed } from '@angular/core/testing';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import type { Call } from '@core/requests/call';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { orgNewsApi, seenNewsApi } from './org-news.api';
import { OrgNewsService } from './org-news.service';

describe('OrgNewsService', () => {
  const orgId = 'expo';
  let counts: { news: number; seen: number };
  let isRefused: boolean;
  let sent: readonly string[];

  const answer = ({ url }: Call<object, object>, request: object): object => {
    sent = [...sent, url];
    // `mtime` is the number of requests so far, so each reply carries a higher one than the
    // replies before it.
    const count = (posts: number) => ({ orgId, mtime: sent.length, posts });
    if (url === orgNewsApi.read.url) return { success: true, news: count(counts.news) };
    if (url === seenNewsApi.update.url && isRefused) return { success: false, reason: 'FORBIDDEN' };
    // Only the update sends `posts`; a read leaves the seen count as it is. A refused update has
    // returned above, so the count then stays at 3.
    if ('posts' in request) counts.seen = request.posts as number;
    return { success: true, seen: count(counts.seen) };
  };
  const start = (isLoggedIn = true) => {
    TestBed.configureTestingModule({
      providers: [provideStoreWith(answer), { provide: LoginService, useValue: { isLoggedIn: () => isLoggedIn } }],
    });
    const news = TestBed.inject(OrgNewsService);
    const [dots, marked]: [boolean[], number[]] = [[], []];
    news.hasNews(orgId).subscribe((hasNews) => dots.push(hasNews));
    const markAsSeen = () => news.markPostsAsSeen(orgId).subscribe(({ posts }) => marked.push(posts));
    return { dots, marked, markAsSeen };
  };
  const change = () => TestBed.inject(IncomingMessageService).handleReply([{ type: 'POST_CHANGE', data: { orgId, postId: 'rain' } }]);
  const wait = () => vi.advanceTimersByTimeAsync(1_000);

  beforeEach(() => {
    vi.useFakeTimers();
    counts = { news: 5, seen: 3 };
    isRefused = false;
    sent = [];
  });
  afterEach(() => void vi.useRealTimers());

  it('marks all posts as seen, and those that come while it is subscribed', async () => {
    const { dots, marked, markAsSeen } = start();
    await wait();
    expect(dots).toEqual([true]);
    markAsSeen();
    await wait();
    expect([dots, marked]).toEqual([[true, false], [5]]);
    // A sixth post against five seen makes the service's `unseen` emit 6, and the subscription
    // still open from `markAsSeen` sends that as a second update.
    counts.news = 6;
    change();
    await wait();
    expect([dots.at(-1), marked]).toEqual([false, [5, 6]]);
  });

  it('does not repeat a refused change', async () => {
    isRefused = true;
    const { dots, marked, markAsSeen } = start();
    markAsSeen();
    await wait();
    // The second wait gives a repeated update time to show up in `sent`.
    await wait();
    expect([dots, marked]).toEqual([[true], []]);
    expect(sent.filter((url) => url === seenNewsApi.update.url)).toHaveLength(1);
  });

  it('asks nothing about a visitor without an account, who has no news', async () => {
    const { dots, markAsSeen } = start(false);
    markAsSeen();
    await wait();
    expect(dots).toEqual([false]);
    // Without an account, the seen count falls back to the count of all posts: 5 is compared with
    // 5, and neither the read nor the update of seen posts is sent.
    expect(sent).toEqual([orgNewsApi.read.url]);
  });
});
