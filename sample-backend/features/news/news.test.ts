/*
 * Plays the news calls through a sample backend as visitor, participant and organiser, and checks
 * what each gets back and which messages reach the others. The helpers throw when a whole call
 * fails, so a broken setup ends a test at once, while refusals under test are compared as reason
 * strings. Steps within a test build on each other: waiting messages are fetched before the action
 * whose messages count, and removals come after the checks that need the post. The last two tests
 * build worlds directly, without a backend.
 */
import { channelApi } from '../../../src/core/push/channel.api';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { orgNewsApi, seenNewsApi } from '../../../src/repositories/org-news/org-news.api';
import { postApi, type PostJson } from '../../../src/repositories/post/post.api';
import { expect, type SampleBackend, test, visitor } from '../../fixtures';
import { createWorld } from '../../world';
import { accountIdOf, memberId } from '../../records/event-access';
import { postChatId } from './posts.data';

type Headers = Readonly<Record<string, string>>;

const orgId = 'expo';
/**
 * The description mixes Markdown with HTML, so that one post shows both that stars become bold and
 * that typed tags stay text.
 */
const newPost = {
  ...{ orgId, name: { EN_US: 'Rain' }, description: { EN_US: 'Take *two* umbrellas.\n\nOr <b>none</b>.' }, video: {} },
  ...{ gallery: [], isChatEnabled: true, pushMessage: false },
};

async function create(backend: SampleBackend, author: Headers, fields: Partial<typeof newPost> = {}) {
  const reply = await backend.post(postApi.create, { ...newPost, ...fields }, author);
  if (!reply.success) throw new Error(reply.reason);
  return reply.post;
}

/**
 * A reply can succeed while a single post in it is refused. Such a refusal is returned as its
 * reason, so callers get either a post or a string.
 */
async function read(backend: SampleBackend, postId: string, reader: Headers, source = false) {
  const reply = await backend.post(postApi.read, { orgId, postIdList: [postId], source }, reader);
  if (!reply.success) throw new Error(reply.reason);
  const answer = reply.postById[postId]!;
  return answer.success ? answer.model : answer.reason;
}

function comment(backend: SampleBackend, postId: string, text: string, author: Headers) {
  const blurb = { blurbType: 'TEXT', preview: text, fulltext: null } as const;
  // The reply is passed on unchecked, because some tests expect a refusal and others need the
  // channel messages in it.
  return backend.post(chatApi.addBlurb, { chatId: `${postChatId(orgId, postId)}`, progressId: text, blurb }, author);
}

/** The messages that wait for a session. */
async function messages(backend: SampleBackend, listener: Headers) {
  // Messages come once: a second call brings only what has arrived since the first, which the
  // tests use to isolate the effect of one action.
  return (await backend.post(channelApi.heartbeat, { progressId: '' }, listener)).channel ?? [];
}

test('participants and visitors read the news, organisers write them', async ({ backend }) => {
  const [anna, nina, olga] = [await backend.as('anna'), await backend.as('nina'), await backend.as('olga')];
  // Removal comes last, since the update before it needs post0 to exist. A success becomes true
  // and a refusal its reason.
  const outcomes = async (caller: Headers) => {
    const replies = [
      await backend.post(postApi.list, { orgId, limit: 2, cursor: '' }, caller),
      await backend.post(postApi.create, newPost, caller),
      await backend.post(postApi.update, { orgId, postId: 'post0', isChatEnabled: false }, caller),
      await backend.post(postApi.remove, { orgId, postId: 'post0' }, caller),
    ];
    return replies.map((reply) => reply.success || reply.reason);
  };
  const scope = 'AUTH_INSUFFICIENT_SCOPE';
  // Visitors lack the LOGIN scope that the three writing calls ask for, hence a different reason
  // from the FORBIDDEN of people with an account.
  expect(await outcomes(visitor)).toEqual([true, scope, scope, scope]);
  expect(await outcomes(nina)).toEqual(Array(4).fill('FORBIDDEN'));
  expect(await outcomes(anna)).toEqual([true, 'FORBIDDEN', 'FORBIDDEN', 'FORBIDDEN']);
  // Anna may read this post, but its source is for those who may edit it.
  expect(await read(backend, 'post0', anna, true)).toBe('FORBIDDEN');
  expect(await read(backend, 'post0', visitor)).toMatchObject({ description: expect.any(String) });
  // Olga has to be the last caller, because her removal succeeds and post0 is gone afterwards.
  expect(await outcomes(olga)).toEqual(Array(4).fill(true));
  expect(await read(backend, 'post0', olga)).toBe('NOT_FOUND');
});

test('where participants may write, they change their own posts only', async ({ backend }) => {
  const [anna, ben] = [await backend.as('anna'), await backend.as('ben')];
  await backend.control('change', { kind: 'event', id: orgId, fields: { posts: { isEnabled: true, postPermission: 'MEMBER' } } });
  const { postId } = await create(backend, anna);
  const change = (id: string, author: Headers) => backend.post(postApi.update, { orgId, postId: id, name: { EN_US: 'Sun' } }, author);
  expect(await change(postId, anna)).toMatchObject({ post: { name: 'Sun' } });
  // Both directions count: Ben fails on Anna's post, and Anna on one by an organiser, although
  // members may now write.
  expect([await change(postId, ben), await change('post0', anna)]).toMatchObject([{ reason: 'FORBIDDEN' }, { reason: 'FORBIDDEN' }]);
  // The permission to write does not include push messages, which stay with organisers.
  expect(await backend.post(postApi.create, { ...newPost, pushMessage: true }, anna)).toMatchObject({ reason: 'FORBIDDEN' });
});

test('a new post reaches everybody, with a push message if it asks for one', async ({ backend }) => {
  const [anna, olga] = [await backend.as('anna'), await backend.as('olga')];
  await messages(backend, anna);
  const tempFileId = await backend.upload(Buffer.from('89504e470d0a1a0a0000000d49484452', 'hex'), 'image/png', olga);

  const picture = { action: 'ADD_IMAGE', tempFileId, name: 'rain.png' } as const;
  const reply = await backend.post(postApi.create, { ...newPost, gallery: [picture], pushMessage: true }, olga);
  const postId = reply.success ? reply.post.postId : '';
  const change = { type: 'POST_CHANGE', data: { orgId, postId } };
  const link = { title: 'Rain', body: 'Sample Expo', hyperlink: expect.any(String) };
  // The change comes first, because the post is saved before participants are told. The title is
  // that of the post, the body the name of the event.
  expect(await messages(backend, anna)).toMatchObject([change, { type: 'NOTIFICATION', data: link }]);
  // In the preview, bold tags vanish without a gap, the border between paragraphs becomes one
  // space, and the escaped tags are turned back into the characters that were typed.
  expect(await read(backend, postId, anna)).toMatchObject({
    description: '<p>Take <b>two</b> umbrellas.</p><p>Or &lt;b&gt;none&lt;/b&gt;.</p>',
    preview: 'Take two umbrellas. Or <b>none</b>.',
    gallery: { items: [{ galleryItemType: 'IMAGE', url: expect.stringContaining(tempFileId) }] },
  });

  await create(backend, olga);
  expect((await messages(backend, anna)).map(({ type }) => type)).toEqual(['POST_CHANGE']);
});

test('an update leaves the other fields as they are, and embeds no script', async ({ backend }) => {
  const [ben, olga] = [await backend.as('ben'), await backend.as('olga')];
  const { postId } = await create(backend, olga, { video: { EN_US: 'https://videos.test/rain' } });
  const update = (fields: object) => backend.post(postApi.update, { orgId, postId, ...fields }, olga);
  expect(await update({ name: { EN_US: 'Rain', DE_DE: 'Regen' } })).toMatchObject({ success: true });
  // Ben reads German and gets the new title, but the video has only an English address, so he is
  // given that one.
  expect(await read(backend, postId, ben)).toMatchObject({ name: 'Regen', video: { kind: 'EMBED', url: 'https://videos.test/rain' } });
  expect(await read(backend, postId, olga)).toMatchObject({ name: 'Rain' });
  expect(await update({ video: { EN_US: 'javascript:alert(1)' } })).toMatchObject({ reason: 'BAD_REQUEST' });
  // The post also had a German title by now. The refusal shows that a sent title replaces all
  // languages: had "Regen" stayed, the title would not be blank.
  expect(await update({ name: { EN_US: ' ' } })).toMatchObject({ reason: 'BAD_REQUEST' });
  // An empty map removes the video, whereas a missing field would keep it. The name is still
  // "Rain", so the refused updates have stored nothing.
  expect(await update({ video: {} })).toMatchObject({ post: { name: 'Rain', video: null } });
});

test('everybody sees how many comments a post has', async ({ backend }) => {
  const [anna, ben, olga] = [await backend.as('anna'), await backend.as('ben'), await backend.as('olga')];
  const { postId } = await create(backend, olga);
  await messages(backend, ben);
  const sent = await comment(backend, postId, 'Hello', anna);
  expect(sent).toMatchObject({ success: true });
  expect(await messages(backend, ben)).toMatchObject([{ type: 'POST_CHANGE', data: { postId } }]);
  const commented = await read(backend, postId, visitor);
  expect(commented).toMatchObject({ newsCount: 1 });
  expect(await comment(backend, postId, 'Hello', visitor)).toMatchObject({ reason: 'FORBIDDEN' });

  // The sender learns the id of the new comment from the channel messages that come with the
  // reply, not from a field of its own.
  const blurb = sent.channel?.find(({ type }) => type === 'CHAT_PROGRESS')?.data as { readonly blurbId: string };
  const deletion = { chatId: `${postChatId(orgId, postId)}`, blurbId: blurb.blurbId };
  expect(await backend.post(chatApi.deleteBlurb, deletion, ben)).toMatchObject({ reason: 'FORBIDDEN' });
  // Olga did not write this comment, but an organiser may delete it. Ben, another participant, may
  // not.
  expect(await backend.post(chatApi.deleteBlurb, deletion, olga)).toMatchObject({ success: true });
  const after = await read(backend, postId, ben);
  expect(after).toMatchObject({ newsCount: 0 });
  // The count falls while the time of change must rise, or apps would keep the older record with
  // its comment.
  expect((after as PostJson).mtime).toBeGreaterThan((commented as PostJson).mtime);

  await backend.post(postApi.update, { orgId, postId, isChatEnabled: false }, olga);
  expect(await comment(backend, postId, 'Too late', anna)).toMatchObject({ reason: 'FORBIDDEN' });
});

test('a new post is news again, also after a seen one was deleted', async ({ backend }) => {
  const [anna, olga] = [await backend.as('anna'), await backend.as('olga')];
  // Gives the number of all posts and of those Anna has seen, or false in place of a number if a
  // call is refused.
  const counts = async () => {
    const [all, own] = [await backend.post(orgNewsApi.read, { orgId }, anna), await backend.post(seenNewsApi.read, { orgId }, anna)];
    return [all.success && all.news.posts, own.success && own.seen.posts];
  };
  const [posts, seen] = (await counts()) as [number, number];
  // Without an unseen post at the start, the update below would have nothing to raise.
  expect(seen).toBeLessThan(posts);
  await backend.post(seenNewsApi.update, { orgId, posts }, anna);
  expect(await counts()).toEqual([posts, posts]);
  await backend.post(postApi.remove, { orgId, postId: 'post3' }, olga);
  await create(backend, olga);
  // With 12 posts, all seen, one removal leaves 11 seen, and the new post makes 12 in all. A
  // stored number of 12 would have hidden the new one.
  expect(await counts()).toEqual([posts, posts - 1]);
  expect(await backend.post(seenNewsApi.update, { orgId, posts: 0 }, anna)).toMatchObject({ seen: { posts: posts - 1 } });
});

// Some posts are dated in minutes before the start, others by day and time, so the hour of the
// start matters. At 00:05, a post written 170 minutes earlier belongs to the previous day, at
// 21:15.
for (const time of ['00:05', '11:10', '23:58'])
  test(`started at ${time}, posts are written by organisers, and comments after them by people with an account`, () => {
    const now = Date.parse(`2026-06-17T${time}+02:00`);
    const world = createWorld('small', now);
    const posts = [...world.post.values()];
    expect(posts).toHaveLength(12);
    // Collects the ids of posts that break a rule, so that a failure names them. A post without a
    // chat has no comments and passes that part.
    const faults = posts.flatMap(({ id, creator, ctime }) => {
      const comments = world.chat.get(`${postChatId(orgId, id)}`)?.messages ?? [];
      const isWritten = ctime < now && !!world.event.get(orgId)?.admins?.includes(accountIdOf(creator));
      const isAnswered = comments.every((it) => it.time > ctime && !!world.person.get(memberId(orgId, it.accountId))?.accountId);
      return isWritten && isAnswered ? [] : id;
    });
    expect(faults).toEqual([]);
  });

test('the large world has 500 posts, of which the newest are written by hand', () => {
  const posts = [...createWorld('large').post.values()].sort((a, b) => b.ctime - a.ctime);
  // Sorted from the newest, the twelve handwritten posts take places 0 to 11, so post0, the oldest
  // of them, stands at 11.
  expect([posts.length, posts[0]!.id, posts[11]!.id]).toEqual([500, 'post11', 'post0']);
});
