import { TestBed } from '@angular/core/testing';
import { LoginService } from '@core/session/login.service';
import type { Call } from '@core/requests/call';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { DAY } from '@core/time/time-units';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { organizationApi } from '@repositories/organization/organization.api';
import { postApi, type PostJson } from '@repositories/post/post.api';
import { unreadApi } from '@repositories/unread/unread.api';
import { BehaviorSubject } from 'rxjs';
import { NewsMemory } from './news-memory.service';
import type { PostSortBy } from './post-order';
import { nextCount, type PostRow, PostRowsService } from './post-rows.service';

const start = Date.now();
const post = (postId: string, age: number, mtime: number, newsCount: number): PostJson => ({
  postId,
  ctime: start - age * DAY,
  mtime: start + mtime,
  creator: 'olga',
  name: postId,
  newsCount,
});
const listed = [post('new', 1, 1, 0), post('read', 2, 3, 3), post('gone', 3, 0, 9), post('old', 30, 2, 5)];

describe('PostRowsService', () => {
  const counts: Readonly<Record<string, number>> = { new: -1, read: 2, old: -1 };
  let asked: string[];
  let postPermission: 'ADMIN' | 'MEMBER';
  let isOlgaHere: boolean;

  const answer = ({ url }: Call<object, object>, request: object): object => {
    const { postIdList = [], chatIdList = [], profileIdList = [] } = request as Record<string, readonly string[]>;
    const each = (ids: readonly string[], read: (id: string) => object | undefined) =>
      Object.fromEntries(ids.map((id) => [id, read(id) ? { success: true, model: read(id) } : { success: false, reason: 'NOT_FOUND' }]));
    switch (url) {
      case postApi.list.url:
        return { success: true, posts: listed, more: false };
      case postApi.read.url:
        asked.push(...postIdList);
        return {
          success: true,
          postById: each(postIdList, (id) => (id === 'gone' ? undefined : { ...listed.find((it) => it.postId === id), description: '' })),
        };
      case unreadApi.read.url:
        return { success: true, unreadById: each(chatIdList, (chatId) => ({ chatId, count: counts[chatId.split('-')[2]!], time: 1 })) };
      case orgProfileApi.read.url:
        return {
          success: true,
          profileById: each(profileIdList, (profileId) => (isOlgaHere ? { profileId, mtime: 1, firstName: 'Olga' } : undefined)),
        };
      case organizationApi.read.url: {
        const model = { orgId: 'expo', mtime: 1, posts: { isEnabled: true, postPermission } };
        return { success: true, organizationById: { expo: { success: true, model } } };
      }
      default:
        throw new Error(url);
    }
  };

  async function rows(sortBy: PostSortBy, { isLoggedIn = true, count = 10 } = {}): Promise<readonly PostRow[]> {
    asked = [];
    TestBed.configureTestingModule({
      providers: [
        provideStoreWith(answer),
        { provide: LoginService, useValue: { isLoggedIn: () => isLoggedIn, profileId: () => 'anna' } },
        { provide: NewsMemory, useValue: { sortBy: new BehaviorSubject(sortBy) } },
      ],
    });
    let latest: readonly PostRow[] = [];
    TestBed.inject(PostRowsService)
      .rows('expo', new BehaviorSubject(count))
      .subscribe(({ array }) => (latest = array));
    await vi.advanceTimersByTimeAsync(2_000);
    return latest;
  }

  beforeEach(() => {
    vi.useFakeTimers({ now: start });
    postPermission = 'ADMIN';
    isOlgaHere = true;
  });
  afterEach(() => void vi.useRealTimers());

  it.each<[PostSortBy, readonly string[]]>([
    ['NEWEST_FIRST', ['new', 'read', 'old']],
    ['ACTIVITY', ['read', 'old', 'new']],
    ['POPULARITY', ['old', 'read', 'new']],
  ])('sorts by %s, without posts that no longer exist', async (sortBy, order) => {
    expect((await rows(sortBy)).map(({ post }) => post.name)).toEqual(order);
  });

  it('marks what the user has not seen, unless it is old', async () => {
    const marks = (await rows('NEWEST_FIRST')).map(({ post, isNew, hasNewComments }) => [post.name, isNew, hasNewComments]);
    expect(marks).toEqual([
      ['new', true, false],
      ['read', false, true],
      ['old', false, false],
    ]);
  });

  it('shows visitors all posts without marks', async () => {
    const all = await rows('NEWEST_FIRST', { isLoggedIn: false });
    expect(all.map(({ whole, isNew, hasNewComments }) => [!!whole, isNew, hasNewComments])).toEqual(Array(3).fill([true, false, false]));
  });

  it.each([
    ['ADMIN', true, 'Olga'],
    ['ADMIN', false, 'Organiser'],
    ['MEMBER', true, 'Olga'],
    ['MEMBER', false, 'Somebody'],
  ] as const)('where %s may write, and the author is still there: %s, it names %s', async (permission, isHere, name) => {
    [postPermission, isOlgaHere] = [permission, isHere];
    expect((await rows('NEWEST_FIRST')).map(({ author }) => author?.fullName)).toEqual([name, name, name]);
  });

  it('reads whole only the posts that are wanted', async () => {
    const all = await rows('NEWEST_FIRST', { count: 1 });
    expect([asked, all.length]).toEqual([['new'], 4]);
  });
});

it('reads more posts in steps, and never fewer', () => {
  expect([nextCount(), nextCount({ index: 3 }, 10), nextCount({ index: 12 }, 20), nextCount({ index: 0 }, 30)]).toEqual([10, 20, 30, 30]);
});
