/*
 * Runs the chat calls of the sample backend end to end, using the request definitions that live
 * under src. A typical test opens a session per person, lets one of them write or change
 * something, and then compares three views: the answer to the call, what waits for the other
 * sessions or comes through their push stream, and what pages, lists and unread counts say.
 * Sessions share the backend's state, and fetching the waiting messages uses them up, so tests
 * often fetch and drop them just before the step they want to observe. The last tests build a
 * world directly and check its data without a backend.
 */
import { hyperlinkApi } from '../../../src/core/hyperlinks/hyperlink-calls.api';
import { channelApi } from '../../../src/core/push/channel.api';
import type { ChannelMessageJson } from '../../../src/core/requests/call';
import { authApi } from '../../../src/core/session/auth.api';
import { blockApi } from '../../../src/repositories/block/block.api';
import { type BlurbJson, chatApi } from '../../../src/repositories/chat/chat.api';
import { contactApi } from '../../../src/repositories/contact/contact.api';
import { eventApi } from '../../../src/repositories/event/event.api';
import { fullProfileApi } from '../../../src/repositories/full-profile/full-profile.api';
import { groupApi } from '../../../src/repositories/group/group.api';
import { profileApi } from '../../../src/repositories/org-profile/profile.api';
import { signedUrlApi } from '../../../src/repositories/file/signed-url.api';
import { tempFileApi } from '../../../src/repositories/file/temp-file.api';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import { unreadApi } from '../../../src/repositories/unread/unread.api';
import { expect, type SampleBackend, test } from '../../fixtures';
import { Tokens } from '../../server/tokens';
import { createWorld } from '../../world';
import { membersOf } from './chat-members';
import { newsFor, readStateOf } from './show-chat';

/**
 * The chat that the helpers use unless told otherwise. The order of the names is part of the id:
 * PAIR-ben-anna is not found.
 */
const chatId = 'PAIR-anna-ben';

/** Somebody who chats, in a session of their own. */
async function chatter(backend: SampleBackend, name: string, headers?: Readonly<Record<string, string>>) {
  // Headers that are passed in win, and the name is then not used. Visitors need this, because
  // they have a token but no name to sign in with.
  const own = headers ?? (await backend.as(name));
  const me = {
    headers: own,
    // The progressId defaults to the text, so sending the same text twice counts as a repetition
    // of one message. To write the same text as a second message, pass a progressId of its own.
    send: (text: string, { to = chatId, progressId = text }: { to?: string; progressId?: string } = {}) =>
      backend.post(chatApi.addBlurb, { chatId: to, progressId, blurb: { blurbType: 'TEXT', preview: text, fulltext: null } }, own),
    /** A page of messages. */
    page: async (request: Partial<Parameters<NonNullable<(typeof chatApi.blurbs)['types']>>[0]> = {}) => {
      // The request is spread last, so whatever a test passes replaces the defaults, which ask for
      // the newest 20 messages of any type.
      const reply = await backend.post(chatApi.blurbs, { chatId, cursor: null, blurbType: null, limit: 20, ...request }, own);
      // A refusal becomes an exception here. Tests that expect one have to post the call
      // themselves and look at the reason.
      if (!reply.success) throw new Error(reply.reason);
      return reply.chat;
    },
    // Pages run from old to new, so the message written last is the last text.
    texts: async (id = chatId, limit = 3) => (await me.page({ chatId: id, limit })).blurbs.map(({ preview }) => preview),
    /** The messages that wait for this session. */
    news: async () => (await backend.post(channelApi.heartbeat, { progressId: '' }, own)).channel ?? [],
    chats: async (since: number | null = null) => {
      // With since at null the whole list is asked for, otherwise what has changed after that
      // time. A refused call looks the same as an empty list.
      const reply = await backend.post(chatApi.list, { cursor: null, since, limit: 100 }, own);
      return reply.success ? reply.chats : [];
    },
    unread: async (id = chatId) => {
      const reply = await backend.post(unreadApi.read, { chatIdList: [id] }, own);
      // The call can succeed while the entry for this one chat does not, so both are checked. In
      // either case the result is undefined.
      const state = reply.success && reply.unreadById[id];
      return state && state.success ? state.model : undefined;
    },
  };
  await me.news(); // begins the session
  return me;
}

/** Opens a push stream. The returned function waits for the next message of a type. */
async function listen(serverUrl: string, headers: Readonly<Record<string, string>>, signal: AbortSignal) {
  // The stream belongs to the session in the headers. Aborting the signal is what ends it, so each
  // test that listens does so at its end.
  const { body } = await fetch(`${serverUrl}/sample/push-stream`, { headers, signal });
  const reader = body!.pipeThrough(new TextDecoderStream()).getReader();
  // Waiting for the first chunk makes sure that the server has the stream registered before the
  // test sends anything. Its content is dropped.
  await reader.read(); // it is open
  return async (type: string) => {
    // The text is gathered over several reads, since a chunk can end in the middle of a line. It
    // starts empty on each call, so lines that came along with an earlier find are gone.
    for (let text = ''; ;) {
      text += (await reader.read()).value ?? '';
      const found = text.split('\n').find((line) => line.includes(`"type":"${type}"`));
      // A line that has not arrived in full is left for the next round, as half of it could not be
      // parsed. Lines are bare JSON, without a prefix.
      if (found?.endsWith('}')) return JSON.parse(found) as ChannelMessageJson;
    }
  };
}

const typesOf = (messages: readonly ChannelMessageJson[]) => messages.map(({ type }) => type);

test('a text reaches everybody once, however often it is sent', async ({ backend }) => {
  // Anna is here twice, in two sessions, to see that her other device is told as well.
  const [anna, ben, annasPhone] = [await chatter(backend, 'anna'), await chatter(backend, 'ben'), await chatter(backend, 'anna')];
  // The message is stored although the answer says that it failed, as if the real answer had been
  // lost on the way. This holds for one call; the next one gets through.
  await backend.control('fail', { path: chatApi.addBlurb.url, isCarriedOut: true, reason: 'RATE_LIMIT_EXCEEDED' });
  expect(await anna.send('Hello')).toMatchObject({ reason: 'RATE_LIMIT_EXCEEDED' });

  // The same progressId as in the failed attempt, so the backend answers with the message it
  // already has instead of adding another.
  const sent = await anna.send('Hello');
  const [progress, message] = sent.channel ?? [];
  expect(progress).toMatchObject({ type: 'CHAT_PROGRESS', data: { chatId, progressId: 'Hello', blurbId: expect.any(String) } });
  expect(message).toMatchObject({ type: 'CHAT_MESSAGE', data: { chatId, blurb: { accountId: 'anna', preview: 'Hello' } } });
  expect((await anna.send('Hello')).channel).toEqual(sent.channel);

  // An array has to match in length too, so this proves that three attempts have brought Ben one
  // message.
  expect((await ben.news()).filter(({ type }) => type === 'CHAT_MESSAGE')).toMatchObject([{ data: { blurb: { preview: 'Hello' } } }]);
  // The sender's other session gets the progress as well as the message, in the same order as the
  // answer to the sender.
  expect(typesOf(await annasPhone.news())).toEqual(['CHAT_PROGRESS', 'CHAT_MESSAGE']);
  expect(await ben.texts()).toEqual([expect.any(String), expect.any(String), 'Hello']);
});

test('texts of the same moment keep their order', async ({ backend }) => {
  const [anna, ben] = [await chatter(backend, 'anna'), await chatter(backend, 'ben')];
  const texts = Array.from({ length: 10 }, (_, i) => `${i}`);
  for (const text of texts) await anna.send(text);
  const { blurbs } = await ben.page({ limit: 10 });
  expect(blurbs.map(({ preview }) => preview)).toEqual(texts);
  // Ten messages in quick succession may fall into the same millisecond. Each still needs a time
  // of its own, because order is judged by time.
  expect(new Set(blurbs.map(({ time }) => time)).size).toBe(10);
  // The copy matters: sort works in place, and without it the list would be compared with itself.
  expect(blurbs).toEqual([...blurbs].sort((a, b) => a.time - b.time));
});

test('an open push stream brings messages at once, to the sender as well', async ({ backend, serverUrl }) => {
  const [anna, ben] = [await chatter(backend, 'anna'), await chatter(backend, 'ben')];
  const closing = new AbortController();
  // Both streams have to be open before Anna sends, or her message could pass before anybody
  // listens.
  const [toAnna, toBen] = await Promise.all([anna, ben].map(({ headers }) => listen(serverUrl, headers, closing.signal)));
  const sent = await anna.send('Are you there?');
  expect(typesOf(sent.channel ?? [])).toEqual(['CHAT_PROGRESS', 'CHAT_MESSAGE']);
  // Anna's stream repeats what the answer has brought her already: entry 0 is the progress, entry
  // 1 the message. Whoever receives both has to cope with the same message twice.
  expect(await toAnna!('CHAT_MESSAGE')).toEqual(sent.channel?.[1]);
  expect(await toBen!('CHAT_MESSAGE')).toMatchObject({ data: { blurb: { preview: 'Are you there?' } } });
  closing.abort();
});

test('a chat is for its members', async ({ backend }) => {
  // Makes a token for an anonymous visitor. The sessionId decides which exhibitor chat is theirs:
  // visitor1 may read the chat whose id ends in visitor1, while visitor2, with an otherwise equal
  // token, may not.
  const bearer = (sessionId: string) => {
    const jwt = new Tokens('sample-password').sign({ sub: 'anon', scope: ['ORG_ANON'], sessionId, orgId: 'expo' });
    return { authorization: `Bearer ${jwt}` };
  };
  const callers: Record<string, Readonly<Record<string, string>>> = { visitor: bearer('visitor1'), stranger: bearer('visitor2') };
  const ask = async (name: string, id: string) => {
    // Signs in at the first question and keeps the headers for later ones. Both visitors are
    // already in the record, so they are not signed in by name.
    callers[name] ??= await backend.as(name);
    const request = { chatId: id, cursor: null, blurbType: null, limit: 1 };
    const reply = await backend.post(chatApi.blurbs, request, callers[name]);
    return reply.success ? 'OK' : reply.reason;
  };
  // Each chat id with the answer that each person should get. Outsiders learn as little as
  // possible: Ben gets NOT_FOUND for a pair that has no messages yet, while Sam gets FORBIDDEN for
  // one that has.
  const cases = {
    'PAIR-anna-ben': { anna: 'OK', sam: 'FORBIDDEN', visitor: 'FORBIDDEN' },
    // Nobody has written yet.
    'PAIR-anna-olga': { anna: 'OK', olga: 'OK', ben: 'NOT_FOUND' },
    'PAIR-anna-nina': { anna: 'NOT_FOUND', nina: 'NOT_FOUND' },
    'PAIR-anna-anna': { anna: 'OK', ben: 'NOT_FOUND' },
    'PAIR-ben-anna': { anna: 'NOT_FOUND' },
    'PROFILE-annaPrf-person3Prf': { anna: 'OK', ben: 'FORBIDDEN' },
    'GROUP-elmsund': { anna: 'OK', ben: 'FORBIDDEN' },
    'GROUP-other': { anna: 'NOT_FOUND' },
    'EVENT-meeting1': { anna: 'OK', ben: 'FORBIDDEN' },
    'LECTURE-expo-session0': { anna: 'OK', ben: 'OK', nina: 'FORBIDDEN' },
    'LECTURE-expo-session11': { anna: 'FORBIDDEN', olga: 'OK' }, // a draft
    'LECTURE-summit-session0': { anna: 'NOT_FOUND' },
    'VENDOR_USER-expo-exhibitor0-anna': { anna: 'OK', vera: 'OK', ben: 'FORBIDDEN', olga: 'FORBIDDEN' },
    'VENDOR_ANON-expo-exhibitor0-visitor1': { visitor: 'OK', stranger: 'FORBIDDEN', vera: 'OK', anna: 'FORBIDDEN' },
    'ORGA-expo': { anna: 'OK', nina: 'FORBIDDEN' },
    HOLOGRAM: { anna: 'NOT_FOUND' },
  };
  for (const [id, expected] of Object.entries(cases)) {
    // The people of one chat ask in parallel. Their names differ, as they are keys of one object,
    // so nobody is signed in twice at the same time.
    const answers = await Promise.all(Object.keys(expected).map(async (name) => [name, await ask(name, id)]));
    // The id is compared along with the answers so that a failing case shows which chat it was.
    expect([id, Object.fromEntries(answers)]).toEqual([id, expected]);
  }

  // Two switches of different reach: the first closes the chat of session0 and leaves session1
  // open, the second closes session1 too but not discussion0.
  await backend.control('change', { kind: 'session', id: 'session0', fields: { commentChat: false } });
  expect(await ask('anna', 'LECTURE-expo-session0')).toBe('FORBIDDEN');
  expect(await ask('anna', 'LECTURE-expo-session1')).toBe('OK');
  await backend.control('change', { kind: 'event', id: 'expo', fields: { lectures: { isChatEnabled: false } } });
  expect(await ask('anna', 'LECTURE-expo-session1')).toBe('FORBIDDEN');
  expect(await ask('anna', 'LECTURE-expo-discussion0')).toBe('OK');
  const visitor = await chatter(backend, '', callers['visitor']);
  // The right to write is tested apart from the right to read: a visitor can write to the
  // exhibitor in her own chat, but not into a lecture.
  expect(await visitor.send('Thank you', { to: 'VENDOR_ANON-expo-exhibitor0-visitor1' })).toMatchObject({ success: true });
  expect(await visitor.send('Hello', { to: 'LECTURE-expo-session21' })).toMatchObject({ reason: 'FORBIDDEN' });
});

test('not everybody can be written to by strangers', async ({ backend }) => {
  const [anna, ben, sam, vera] = await Promise.all(['anna', 'ben', 'sam', 'vera'].map((name) => chatter(backend, name)));
  const change = (kind: 'account' | 'exhibitor' | 'person', id: string, fields: object) => backend.control('change', { kind, id, fields });
  // Sends to all the given chats at once and returns one entry per chat in the order of the ids:
  // true, or the reason for the refusal.
  const write = async (who = ben!, ...chatIds: readonly string[]) => {
    const replies = await Promise.all(chatIds.map((to) => who.send('Hello', { to })));
    return replies.map((it) => it.success || it.reason);
  };
  await change('account', 'sam', { isReachableChat: false });
  // Puts an account among the contacts of the person whose headers are used, by default Sam's.
  const add = (accountId: string, { headers } = sam!) => {
    const entry = { accountId, firstName: '', lastName: '', email: null, source: 'NONE' as const };
    return backend.post(contactApi.manage, { contacts: { add: [entry], remove: [] } }, headers);
  };
  /** Whether others read in Sam's profile that they can write to him. */
  const mayWrite = async ({ headers } = vera!) => {
    const reply = await backend.post(fullProfileApi.read, { profileId: 'samPrf' }, headers);
    return reply.success && reply.isReachableChat;
  };
  // That Vera has Sam among her contacts does not help her. He has turned strangers off, so it is
  // his side that counts, in the chat of accounts and in that of profiles.
  await add('sam', vera);
  expect([await write(vera, 'PAIR-sam-vera', 'PROFILE-samPrf-veraPrf'), await mayWrite()]).toEqual([['FORBIDDEN', 'FORBIDDEN'], false]);
  // The entries are awaited from left to right, and the order is the point: Sam writes first,
  // which turns his profile's answer to true for Vera, and then she can write back.
  expect([await write(sam, 'PAIR-sam-vera'), await mayWrite(), await write(vera, 'PAIR-sam-vera')]).toEqual([[true], true, [true]]);
  // The second way in, again step by step: Ben is refused, Sam adds him as a contact, and from
  // then on Ben can write without Sam having written first.
  expect([await write(ben, 'PAIR-ben-sam'), await add('ben'), await mayWrite(ben), await write(ben, 'PAIR-ben-sam')]).toEqual([
    ['FORBIDDEN'],
    expect.objectContaining({ success: true }),
    true,
    [true],
  ]);

  const vips = ['person5', 'person25', 'person45'].map((id) => `PAIR-ben-${id}`);
  expect(await write(ben, ...vips)).toEqual(['FORBIDDEN', 'FORBIDDEN', true]); // the last one is at an exhibitor's booth
  // Being a VIP himself opens the two chats that were refused to Ben a moment ago.
  await change('person', 'expo-benPrf', { isVip: true });
  expect(await write(ben, ...vips)).toEqual(vips.map(() => true));

  const booth = (id: number) => `VENDOR_USER-expo-exhibitor${id}-anna`;
  await change('exhibitor', 'exhibitor20', { quota: { vendorChat: 'NONE', directCallV2: 'REGISTERED_USERS' } });
  await change('exhibitor', 'exhibitor21', { quota: { vendorChat: 'NONE' } });
  await change('exhibitor', 'exhibitor22', { isPublished: false });
  // Exhibitor 19 is unchanged and serves as the comparison. Number 20 has no chat but still takes
  // direct calls, so its chat is forbidden, while the one without that setting and the unpublished
  // one are not found.
  expect(await write(anna, ...[19, 20, 21, 22].map(booth))).toEqual([true, 'FORBIDDEN', 'NOT_FOUND', 'NOT_FOUND']);
});

test('who comes by the link for visitors can write to an exhibitor', async ({ backend }) => {
  // The definition is reused with another address, that of the visitors' link. The answer names
  // the hyperlink that is then exchanged for a token, without any headers.
  const link = await backend.post({ ...hyperlinkApi.ofAddress, url: '/go/visitors' }, {});
  const reply = await backend.post(authApi.useOrgAnonLink, { hyperlink: link.success ? link.hyperlink : '' });
  const jwt = reply.success ? reply.jwt : '';
  const visitor = await chatter(backend, '', { authorization: `Bearer ${jwt}` });
  // The id of a visitor's chat ends in the session id, which here is known to nobody but the
  // backend until it is read out of the token.
  const to = `VENDOR_ANON-expo-exhibitor0-${new Tokens('sample-password').read(jwt)?.sessionId}`;
  expect(await visitor.send('Hello', { to })).toMatchObject({ success: true });
  expect(await visitor.texts(to)).toEqual(['Hello']);
});

test('an empty or endless text is refused', async ({ backend }) => {
  const anna = await chatter(backend, 'anna');
  const outcomes = await Promise.all(
    [' \n', 'a'.repeat(20_001), 'a'.repeat(20_000)].map((text, i) => anna.send(text, { progressId: `${i}` })),
  );
  expect(outcomes.map((it) => it.success || it.reason)).toEqual(['BAD_REQUEST', 'BAD_REQUEST', true]);
});

// The chat starts with 300 messages, so pages of 70 make five rounds: four full ones and a last
// one of 20.
test('pages go back to the first message, also while others write', async ({ backend }) => {
  const [anna, ben] = [await chatter(backend, 'anna'), await chatter(backend, 'ben')];
  const read: BlurbJson[] = [];
  let cursor: string | null | undefined = null;
  do {
    const page = await anna.page({ cursor: cursor ?? null, limit: 70 });
    // The first page is the newest, and each further one is older, so it goes in front. Within a
    // page the order is already from old to new.
    read.unshift(...page.blurbs);
    cursor = page.cursor;
    // Each new message would shift pages that were counted from the end, and one message would
    // come twice. The ids below, 300 and all different, show that the cursor keeps its place.
    await ben.send(`Meanwhile ${read.length}`);
  } while (cursor);
  expect([read.length, new Set(read.map(({ blurbId }) => blurbId)).size]).toEqual([300, 300]);
  expect(read).toEqual([...read].sort((a, b) => a.time - b.time));
});

test('lists bring less of a message than it has', async ({ backend }) => {
  const anna = await chatter(backend, 'anna');
  // For each type, one field that a page leaves out and that reading the single message brings.
  const fields = { LINK: 'url', EMAIL: 'subject', FILE: 'filename' } as const;
  for (const blurbType of ['LINK', 'EMAIL', 'FILE'] as const) {
    const { blurbs } = await anna.page({ blurbType });
    // Also fails for an empty page, since its set would be empty, so the first message can be
    // relied on below.
    expect(new Set(blurbs.map((it) => it.blurbType))).toEqual(new Set([blurbType]));
    const whole = await backend.post(chatApi.readBlurb, { chatId, blurbId: blurbs[0]!.blurbId }, anna.headers);
    expect([blurbs[0]?.[fields[blurbType]], whole]).toEqual([
      undefined,
      expect.objectContaining({ blurb: expect.objectContaining({ [fields[blurbType]]: expect.any(String) }) }),
    ]);
  }
});

test('a page that the sample knows gets a preview', async ({ backend }) => {
  const anna = await chatter(backend, 'anna');
  // The answer holds the progress first and the message second. The blurb in the message shows
  // what type the backend has made of the text.
  const kindOf = async (text: string) => ((await anna.send(text)).channel?.[1]?.data as { blurb: BlurbJson }).blurb;
  // The bracket and the full stop after the address must not become part of it, or the page would
  // not be recognised.
  expect(await kindOf('Look (https://quayline.test).')).toMatchObject({ blurbType: 'LINK', title: 'Quayline', domain: 'quayline.test' });
  expect(await kindOf('Look at https://unknown.test')).toMatchObject({ blurbType: 'TEXT' });
});

test('who reads a chat clears it on all devices, and the other side learns of it', async ({ backend }) => {
  const [anna, phone, ben] = [await chatter(backend, 'anna'), await chatter(backend, 'anna'), await chatter(backend, 'ben')];
  await ben.send('One');
  await ben.send('Two');
  // What is unread is the difference between newsCount, the messages that count for Anna, and
  // count, those she has read. Ben has written two, so count is two behind.
  const { newsCount } = (await anna.chats()).find((it) => it.chatId === chatId)!;
  expect((await anna.unread())?.count).toBe(newsCount - 2);
  // Both queues are emptied so that what comes next is due to the reading alone.
  await Promise.all([phone.news(), ben.news()]);

  const overrides = { isVisible: null, sortTimeIf: null, sortTimeThen: null };
  // A count beyond the number of messages is cut down to it. The next call, with a count of 1,
  // changes nothing, because what has been read does not become unread again.
  await backend.post(unreadApi.write, { chatId, count: newsCount + 5, ...overrides }, anna.headers);
  await backend.post(unreadApi.write, { chatId, count: 1, ...overrides }, anna.headers);
  expect(await anna.unread()).toMatchObject({ count: newsCount, isSilent: false });
  // One message for two calls: the second one had no effect, so it is not announced.
  expect(await phone.news()).toEqual([{ type: 'UNREAD', data: { chatId } }]);
  const [news] = await ben.news();
  const { blurbs, readUntilTime } = await ben.page({ limit: 1 });
  // Ben is told the time up to which Anna has read, which is that of the newest message, and a
  // page of the chat tells him the same.
  expect([news, readUntilTime]).toEqual([{ type: 'READ_UNTIL', data: { chatId, readUntil: blurbs[0]!.time } }, blurbs[0]!.time]);

  await backend.post(unreadApi.update, { chatId, isSilent: true }, anna.headers);
  // Silence is a setting of one person. The other side's state stays as it was.
  expect([(await anna.unread())?.isSilent, (await ben.unread())?.isSilent]).toEqual([true, false]);
});

test('who reads a chat clears it in the other tabs of the browser', async ({ backend, serverUrl }) => {
  const [anna, ben] = [await chatter(backend, 'anna'), await chatter(backend, 'ben')];
  const closing = new AbortController();
  // The stream uses the same headers as the call below, so both belong to one session, as tabs of
  // a browser do. The phone in the test before had a session of its own.
  const toAnna = await listen(serverUrl, anna.headers, closing.signal);
  await ben.send('One');
  const { newsCount } = (await anna.chats()).find((it) => it.chatId === chatId)!;
  const read = { chatId, count: newsCount, isVisible: null, sortTimeIf: null, sortTimeThen: null };
  await backend.post(unreadApi.write, read, anna.headers);
  expect(await toAnna('UNREAD')).toMatchObject({ data: { chatId } });
  closing.abort();
});

test('what a blocked stranger writes opens no chat', async ({ backend }) => {
  const [anna, olga] = [await chatter(backend, 'anna'), await chatter(backend, 'olga')];
  const to = 'PAIR-anna-olga';
  const nobody = { blockAccounts: [], unblockAccounts: [], blockProfiles: [], unblockProfiles: [] };
  await backend.post(blockApi.update, { ...nobody, blockAccounts: ['olga'] }, anna.headers);
  await olga.send('Hello', { to });
  // Gives undefined if the chat is not listed at all. Anna's false therefore means that the chat
  // is in her list, but hidden.
  const isVisible = async ({ chats }: typeof anna) => (await chats()).find((it) => it.chatId === to)?.isVisible;
  expect([await isVisible(anna), await isVisible(olga)]).toEqual([false, true]);
});

test('an answer marks a chat as answered, and leaves unread what its author has not seen', async ({ backend }) => {
  const anna = await chatter(backend, 'anna');
  const to = 'PAIR-anna-person46';
  const { newsCount } = (await anna.chats()).find((it) => it.chatId === to)!;
  expect(await anna.unread(to)).toMatchObject({ count: newsCount - 1, isRepliedTo: false });
  await anna.send('No, thank you', { to });
  // Her own answer is no news to her, so neither number moves: the one message that was unread
  // before remains unread, and only isRepliedTo changes.
  expect(await anna.unread(to)).toMatchObject({ count: newsCount - 1, isRepliedTo: true });
  expect((await anna.chats()).find((it) => it.chatId === to)).toMatchObject({ newsCount });
});

test('after an outage, only the chats that have changed are listed', async ({ backend }) => {
  const [anna, ben] = [await chatter(backend, 'anna'), await chatter(backend, 'ben')];
  // The starting point is taken from the server's answer, not from the clock of the test, so the
  // two need not agree.
  const { atime = 0 } = await backend.post(channelApi.heartbeat, { progressId: '' }, anna.headers);
  expect(await anna.chats(atime)).toEqual([]);
  await ben.send('Are you back?');
  expect(await anna.chats(atime)).toMatchObject([{ chatId, latest: { preview: 'Are you back?' } }]);
});

test('people take back what they have written, and admins what was written in their group', async ({ backend }) => {
  const [anna, ben] = [await chatter(backend, 'anna'), await chatter(backend, 'ben')];
  const remove = ({ headers }: typeof anna, id: string, blurbId: string) =>
    backend.post(chatApi.deleteBlurb, { chatId: id, blurbId }, headers);
  // The first entry of the answer is the progress, which carries the id that the message has been
  // given.
  const { blurbId } = ((await anna.send('Wrong chat')).channel?.[0]?.data ?? {}) as { blurbId: string };
  expect(await remove(ben, chatId, blurbId)).toMatchObject({ reason: 'FORBIDDEN' });
  const before = (await ben.chats()).find((it) => it.chatId === chatId)!;
  const seen = { chatId, count: before.newsCount, isVisible: null, sortTimeIf: null, sortTimeThen: null };
  // Ben has to have read everything, this message included, before it is taken back. The opposite
  // case has a test of its own below.
  await backend.post(unreadApi.write, seen, ben.headers);
  await Promise.all([anna.news(), ben.news()]);
  expect(await remove(anna, chatId, blurbId)).toMatchObject({ channel: [{ type: 'CHAT_REDACT', data: { chatId, blurbs: [blurbId] } }] });
  // Taking back the same message again succeeds, so a client can repeat the call if it got no
  // answer.
  expect(await remove(anna, chatId, blurbId)).toMatchObject({ success: true });
  // For who has seen it, the number of messages never falls, or the next one would not be news.
  expect((await ben.news())[0]).toMatchObject({ type: 'CHAT_REDACT', data: { newsCount: before.newsCount, blurbs: [blurbId] } });
  expect(await ben.texts()).not.toContain('Wrong chat');
  // The same text means the same progressId. A late repetition must not bring the message back, so
  // the answer reports its removal instead.
  expect(typesOf((await anna.send('Wrong chat')).channel ?? [])).toEqual(['CHAT_PROGRESS', 'CHAT_REDACT']);

  // Finds a message that is not Anna's, as her own she could take back anywhere. In elmsund she
  // may remove it, in nightTable not.
  const oldest = async (id: string) => (await anna.page({ chatId: id, limit: 99 })).blurbs.find((it) => it.accountId !== 'anna')!.blurbId;
  expect(await remove(anna, 'GROUP-elmsund', await oldest('GROUP-elmsund'))).toMatchObject({ success: true });
  expect(await remove(anna, 'GROUP-nightTable', await oldest('GROUP-nightTable'))).toMatchObject({ reason: 'FORBIDDEN' });
});

test('a message that is taken back before somebody has seen it leaves nothing unread', async ({ backend }) => {
  const [anna, ben] = [await chatter(backend, 'anna'), await chatter(backend, 'ben')];
  const listed = async () => (await ben.chats()).find((it) => it.chatId === chatId)!;
  // The state before the message, to which the list has to return once it is gone.
  const { newsCount, sortTime } = await listed();
  const { blurbId } = ((await anna.send('Wrong chat')).channel?.[0]?.data ?? {}) as { blurbId: string };
  expect(await listed()).toMatchObject({ newsCount: newsCount + 1 });
  await ben.news();
  // Also if the first answer was lost.
  for (let i = 0; i < 2; i++) await backend.post(chatApi.deleteBlurb, { chatId, blurbId }, anna.headers);
  // One redaction for two calls, with the number and the sort time from before. Ben had not read
  // the message, so here the number does fall.
  expect(await ben.news()).toMatchObject([{ type: 'CHAT_REDACT', data: { blurbs: [blurbId], newsCount, sortTime } }]);
  expect(await listed()).toMatchObject({ newsCount, sortTime });
  await anna.send('The right one');
  // The next message counts as exactly one unread, which would go wrong if the number had stayed
  // up or the count had run ahead.
  expect((await listed()).newsCount - (await ben.unread())!.count).toBe(1);
});

// Groups and events take new members through different calls, but the unread count has to start in
// the same way, so one test runs for both.
for (const { to, name, call, request } of [
  { to: 'GROUP-elmsund', name: 'ben', call: groupApi.membership, request: { groupId: 'elmsund' } },
  { to: 'EVENT-meeting2', name: 'olga', call: eventApi.membership, request: { eventId: 'meeting2' } },
])
  test(`to whoever comes into ${to}, only what is written from then on is unread`, async ({ backend }) => {
    const [anna, newcomer] = [await chatter(backend, 'anna'), await chatter(backend, name)];
    await anna.send('Before', { to });
    const addMembers = [{ accountId: name, firstName: '', lastName: '', email: null, source: 'NONE' }];
    const others = { removeMembers: [], addAdmins: [], removeAdmins: [] };
    // The two calls differ in the name of the id field. The casts let one line serve both, at the
    // price that the compiler does not check this request.
    const added = await backend.post(call as typeof groupApi.membership, { ...request, addMembers, ...others } as never, anna.headers);
    expect(added).toMatchObject({ success: true });
    // The total comes from a page of the chat and is compared with the newcomer's own count. The
    // message sent before they joined must not show in the difference.
    const unread = async () => (await newcomer.page({ chatId: to })).newsCount - (await newcomer.unread(to))!.count;
    expect(await unread()).toBe(1); // that they have come
    await anna.send('After', { to });
    expect(await unread()).toBe(2);
  });

test('who opens the chat of two accounts ends that of their profiles, and contacts never have one', async ({ backend }) => {
  const [anna, vera, sam] = [await chatter(backend, 'anna'), await chatter(backend, 'vera'), await chatter(backend, 'sam')];
  const [oldChatId, newChatId] = ['PROFILE-annaPrf-veraPrf', 'PAIR-anna-vera'];
  await anna.send('Hello', { to: oldChatId });
  // Opening the chat of the accounts is what moves the conversation: the message written to the
  // profiles is found there.
  expect(await vera.texts(newChatId)).toEqual(['Hello']);
  expect(await anna.news()).toContainEqual({ type: 'CHAT_SUPERSEDED', data: { oldChatId, newChatId } });
  await vera.send('Hello Anna', { to: newChatId });
  expect(await anna.texts(newChatId)).toEqual(['Hello', 'Hello Anna']);
  // The old chat can still be read and names its successor, but it is hidden and, as the next line
  // shows, takes no more messages.
  expect(await anna.page({ chatId: oldChatId })).toMatchObject({ supersededBy: newChatId, isVisible: false });
  expect(await anna.send('Are you there?', { to: oldChatId })).toMatchObject({ reason: 'FORBIDDEN' });
  // Anna and Ben have a chat of their accounts from the start, so the one of their profiles points
  // there without anybody having opened anything.
  expect(await anna.page({ chatId: 'PROFILE-annaPrf-benPrf' })).toMatchObject({ supersededBy: chatId });

  const ofProfiles = 'PROFILE-samPrf-veraPrf';
  expect(await vera.page({ chatId: ofProfiles })).toMatchObject({ supersededBy: null });
  expect(await backend.post(contactApi.accept, { accountId: 'vera' }, sam.headers)).toMatchObject({ success: true });
  // Becoming contacts is enough for the change, although neither of them has opened or written to
  // the new chat.
  expect(await vera.page({ chatId: ofProfiles })).toMatchObject({ supersededBy: 'PAIR-sam-vera' });
});

test('a message is shared with each person in their chat with the user', async ({ backend }) => {
  const [anna, sam] = [await chatter(backend, 'anna'), await chatter(backend, 'sam')];
  const idOf = async (blurbType: 'IMAGE' | 'FILE') => (await anna.page({ blurbType })).blurbs[0]!.blurbId;
  const [picture, file] = [await idOf('IMAGE'), await idOf('FILE')];
  // Copies one message of the Anna and Ben chat to the given people, by default the picture.
  const share = (accountIds: readonly string[], blurbId = picture) => {
    const participants = accountIds.map((accountId) => ({ accountId, firstName: '', lastName: '', email: null, source: 'NONE' as const }));
    return backend.post(chatApi.copyBlurb, { chatId, blurbId, participants }, anna.headers);
  };
  // One recipient who cannot be found stops the whole call. Sam gets nothing either, which his
  // empty news confirm below.
  expect(await share(['sam', 'nina'])).toMatchObject({ reason: 'NOT_FOUND' });
  expect(await share([])).toMatchObject({ reason: 'NOT_FOUND' });
  // Of the two messages, only the picture can be shared; the file is refused for its type.
  expect(await share(['sam'], file)).toMatchObject({ reason: 'BAD_REQUEST' });
  expect(typesOf(await sam.news())).toEqual([]);

  const shared = { type: 'CHAT_MESSAGE', data: { chatId: 'PAIR-anna-sam', blurb: { blurbType: 'IMAGE', accountId: 'anna' } } };
  const reply = await share(['sam', 'person7']);
  expect(reply.success && reply.channel).toContainEqual(
    expect.objectContaining({ data: expect.objectContaining({ chatId: 'PAIR-anna-person7' }) }),
  );
  expect(await sam.news()).toMatchObject([shared]);

  // Somebody without an account, known by an e-mail address from the phone's contacts, is accepted
  // as a recipient too.
  const lena = { accountId: null, firstName: 'Lena', lastName: '', email: 'lena@depot.test', source: 'PHONE' as const };
  expect(await backend.post(chatApi.copyBlurb, { chatId, blurbId: picture, participants: [lena] }, anna.headers)).toMatchObject({
    success: true,
  });
});

test('pictures and files are for those who read the chat', async ({ backend, request }) => {
  const [anna, sam] = [await chatter(backend, 'anna'), await chatter(backend, 'sam')];
  const { blurbs } = await anna.page({ blurbType: 'IMAGE' });
  const ask = (headers: Readonly<Record<string, string>>, blurbId = blurbs[0]!.blurbId) =>
    backend.post(signedUrlApi.blurb, { chatId, blurbId }, headers);
  expect(await ask(sam.headers)).toMatchObject({ reason: 'FORBIDDEN' });
  const [text] = (await anna.page({ blurbType: 'TEXT' })).blurbs;
  // Anna may read the chat, so she is not forbidden. A text simply has no file to sign an address
  // for.
  expect(await ask(anna.headers, text!.blurbId)).toMatchObject({ reason: 'NOT_FOUND' });
  const answer = await ask(anna.headers);
  // The address is fetched without the session's headers, so its signature has to be enough.
  expect((await request.get((answer.success && answer.file.url) || '')).headers()['content-type']).toBe('image/jpeg');
});

test('uploaded files are sent once, by who has uploaded them', async ({ backend }) => {
  const [anna, ben] = [await chatter(backend, 'anna'), await chatter(backend, 'ben')];
  const upload = (data: Buffer, type: string) => backend.upload(data, type, anna.headers);
  const add = ({ headers }: typeof anna, tempFileId: string, name: string) =>
    backend.post(tempFileApi.add, { tempFileType: 'GENERIC', tempFileId, name, isOriginal: true }, headers);
  const pdf = await upload(Buffer.from('%PDF-1.7'), 'application/pdf');
  // Of a PNG, the start tells the size: here 2400 × 600.
  const png = await upload(Buffer.from('89504e470d0a1a0a0000000d494844520000096000000258', 'hex'), 'image/png');

  const blurbs = [
    { blurbType: 'TEXT', preview: 'The contract', fulltext: null },
    { blurbType: 'FILE', caption: 'Page one', fileId: pdf },
    { blurbType: 'IMAGE', caption: '', fileId: png },
  ] as const;
  const send = ({ headers }: typeof anna, progressId: string) =>
    backend.post(chatApi.addFilesBlurb, { chatId, blurbs, progressId }, headers);
  // Uploading alone is not enough: a file has to be added under a name before it can be sent, and
  // Ben can neither add nor send what Anna has uploaded.
  expect(await send(anna, '1')).toMatchObject({ reason: 'NOT_FOUND' });
  expect(await add(ben, pdf, 'Contract.pdf')).toMatchObject({ reason: 'NOT_FOUND' });
  // Adding the same file twice gives the same result, as a repeated request should.
  for (let i = 0; i < 2; i++) expect(await add(anna, pdf, 'Contract.pdf')).toMatchObject({ file: { fileId: pdf, fileType: 'BINARY' } });
  await add(anna, png, 'Signatures.png');
  expect(await send(ben, '1')).toMatchObject({ reason: 'NOT_FOUND' });

  const sent = await send(anna, '1');
  // Each of the three parts becomes a message of its own with its own progress, so six entries
  // come back, in the order of the parts.
  expect(typesOf(sent.channel ?? [])).toEqual(blurbs.flatMap(() => ['CHAT_PROGRESS', 'CHAT_MESSAGE']));
  expect((await send(anna, '1')).channel).toEqual(sent.channel);
  // The same progressId got the first answer again. A new one asks for a new message, and the
  // files have been used up by then.
  expect(await send(anna, '2')).toMatchObject({ reason: 'NOT_FOUND' });
  const { blurbs: latest } = await ben.page({ limit: 3 });
  // The picture is four times as wide as high, and both sizes keep that: 600 wide gives 150, and
  // 1200 wide gives 300.
  const sizes = { mobileWidth: 600, mobileHeight: 150, desktopWidth: 1200, desktopHeight: 300 };
  expect(latest).toMatchObject([{ preview: 'The contract' }, { caption: 'Page one' }, { blurbType: 'IMAGE', isOriginal: true, ...sizes }]);
  const { blurbId } = latest[1]!;
  const document = await backend.post(chatApi.readBlurb, { chatId, blurbId }, ben.headers);
  // The size is the eight characters that were uploaded as the PDF. The name is the one given when
  // the file was added.
  expect(document).toMatchObject({ blurb: { filename: 'Contract.pdf', size: 8, mimeType: 'PDF' } });
  expect(await backend.post(signedUrlApi.blurb, { chatId, blurbId }, ben.headers)).toMatchObject({ success: true });
});

test('who has subscribed to a chat hears of its messages', async ({ backend }) => {
  const [anna, ben] = [await chatter(backend, 'anna'), await chatter(backend, 'ben')];
  const to = 'LECTURE-expo-session0';
  // Each call replaces the whole list of subscribed chats, so calling it without ids ends the
  // subscription.
  const subscribe = (...chatIds: string[]) => backend.post(channelApi.subscribe, { chatIds, orgIds: [] }, anna.headers);
  expect(await subscribe('PAIR-ben-vera')).toMatchObject({ reason: 'FORBIDDEN' });
  await ben.send('One', { to });
  await subscribe(to);
  await ben.send('Two', { to });
  await subscribe();
  await ben.send('Three', { to });
  expect(await anna.news()).toEqual([]); // the answer to the last call has brought it
  await subscribe(to);
  await ben.send('Four', { to });
  // A subscription brings messages but does not put the chat into her list, hence isVisible is
  // false.
  expect(await anna.news()).toMatchObject([{ type: 'CHAT_MESSAGE', data: { chatId: to, isVisible: false, blurb: { preview: 'Four' } } }]);

  // Leaving the event ends the subscription to its lecture, though Anna has not unsubscribed. Her
  // waiting messages are fetched first so that an empty result means something.
  await backend.post(orgProfileApi.leave, { orgId: 'expo' }, anna.headers);
  await anna.news();
  await ben.send('Five', { to });
  expect(await anna.news()).toEqual([]);
});

test('who has left the event still knows whom they have chatted with', async ({ backend }) => {
  const [anna, ben] = [await backend.as('anna'), await backend.as('ben')];
  const left = await backend.post(orgProfileApi.leave, { orgId: 'expo' }, anna);
  expect(left).toMatchObject({ success: true });
  const namesFor = async (headers: Readonly<Record<string, string>>, ...profileIdList: string[]) => {
    const reply = await backend.post(profileApi.read, { profileIdList }, headers);
    // One entry per profile: the first name, or false if that profile could not be read. A refusal
    // of one does not affect the others.
    return reply.success && profileIdList.map((id) => reply.profileById[id]?.success && reply.profileById[id].model.firstName);
  };
  expect(await namesFor(anna, 'person3Prf', 'person49Prf')).toEqual(['Kenji', false]);
  expect(await namesFor(ben, 'annaPrf')).toEqual(['Anna']);
});

// Just after midnight, during the day and just before the next midnight, because a world built
// around the current time is most likely to slip at the ends of a day.
for (const time of ['00:05', '11:10', '23:58'])
  test(`started at ${time}, all that the chats name exists, and nothing was written in the future`, () => {
    // The offset is written out, so the moment is the same in whatever time zone the tests run.
    const now = Date.parse(`2026-06-17T${time}+02:00`);
    const world = createWorld('small', now);
    const people = new Set([...world.account.keys(), ...[...world.person.values()].map(({ accountId }) => accountId), 'anonymous']);
    const faults = [...world.chat.values()].flatMap((chat) =>
      chat.messages.flatMap(({ accountId, added = [], userId = 'anna', fileId, linkId, time: written, blurbId }, i) => {
        // Times have to rise strictly from message to message, the first being compared with 0,
        // and the last has to lie before now.
        const isInOrder = written < now && written > (chat.messages[i - 1]?.time ?? 0);
        const isMember = people.has(accountId) && [...added, userId].every((it) => people.has(it));
        const isThere = (!fileId || world.file.has(fileId)) && (!linkId || world.meeting.has(linkId.identifier));
        return isInOrder && isMember && isThere ? [] : `${chat.id} ${blurbId}`;
      }),
    );
    // Faults are collected as chat and message ids instead of stopping at the first, so one run
    // names them all.
    expect(faults).toEqual([]);
    const isUnread = (id: string) => newsFor('anna', world.chat.get(id)!).length > readStateOf(world, 'anna', id).count;
    // Whatever the hour, Anna starts with exactly three chats that have more news than she has
    // read.
    expect([...world.chat.keys()].filter((id) => membersOf(world, id).includes('anna') && isUnread(id)).length).toBe(3);
  });

test('in the large world, Anna has a thousand chats', () => {
  const world = createWorld('large');
  const own = [...world.chat.values()].filter(({ id }) => membersOf(world, id).includes('anna'));
  // The size is part of what the large world promises: 1,000 chats for Anna, the longest with
  // 5,000 messages.
  expect([own.length, Math.max(...own.map(({ messages }) => messages.length))]).toEqual([1_000, 5_000]);
});
