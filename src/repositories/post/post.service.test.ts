/*
 * Checks how PostService completes a listed post by reading it, and what stands in for one that
 * does not exist. The store gets one fixed answer per test.
 */
import { TestBed } from '@angular/core/testing';
import { OrgPostId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import type { PostJson } from './post.api';
import { type PostModel, PostService } from './post.service';

describe('PostService', () => {
  const id = OrgPostId.make('expo', 'rain');
  // It has no `description`, which marks it as a list entry: `model` yields undefined for it.
  const listed: PostJson = { postId: 'rain', mtime: 1, ctime: 1, creator: 'olga', name: 'Rain', newsCount: 2 };
  const read = (answer: object) => {
    TestBed.configureTestingModule({ providers: provideStoreWith(() => ({ success: true, postById: { rain: answer } })) });
    const posts = TestBed.inject(PostService);
    let post: PostModel | undefined;
    posts.postModel(id, true).subscribe((it) => (post = it));
    // A function, because the variable changes after `read` has returned.
    return { posts, post: () => post };
  };

  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('reads the whole of a post that a list has brought', async () => {
    const video = { url: '/talk.mp4', urlSource: { EN_US: '/talk.mp4' }, size: null };
    const { posts, post } = read({ success: true, model: { ...listed, description: '<p>Take two umbrellas.</p>', video } });
    posts.put('expo', [listed], {});
    expect(post()).toBeUndefined();
    // The read is deferred, and its answer needs pending promises to run as well as timers.
    await vi.advanceTimersByTimeAsync(1_000);
    expect(post()).toMatchObject({ name: 'Rain', newsCount: 2, isChatEnabled: true, pushMessage: false, video: { url: '/talk.mp4' } });
  });

  // The values come from `empty`, which closes the comments explicitly; an absent `isChatEnabled`
  // would mean open.
  it('has an empty post without comments in place of one that does not exist', async () => {
    const { post } = read({ success: false, reason: 'NOT_FOUND' });
    await vi.advanceTimersByTimeAsync(1_000);
    expect(post()?.isSpecialExists()).toBe(true);
    expect(post()).toMatchObject({ name: '', isChatEnabled: false, gallery: { items: [] } });
  });
});
