/*
 * Checks how the chat services keep chats and messages complete through pages, outages, refusals
 * and pushes. Two table tests parse single messages; the others inject the real services and let
 * `ChatBackend` answer their requests, record them in `reads` and push events. A test typically
 * writes messages to the backend, subscribes, disturbs the connection or the answers, and compares
 * what the subscriber then holds. Without an `override` answers come synchronously, so results are
 * checked right after a call; the fake clock is advanced for retries and delayed updates. An
 * `override` that returns undefined leaves the answer to the backend.
 */
import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { log } from '@core/log/logger';
import type { ListStatus } from '@core/store/status-array';
import { ChatBackend } from './chat-backend.testing';
import type { BlurbModel } from './blurb-model';
import { blurbFromJson } from './blurb-json';
import { BlurbType } from './blurb-type';
import { BlurbService } from './blurb.service';
import type { ChatModel, ChatProjectionModel } from './chat-model';
import { ChatService } from './chat.service';
import { type BlurbJson, chatApi, NO_ACCOUNT_ID } from './chat.api';
import { SupersededChatResolverService } from './superseded-chat-resolver.service';

// `NO_ACCOUNT_ID` names nobody, so it counts as the user's own message only if both hold: the chat
// is a `VENDOR_ANON` one and the reader has no account. The second and third rows each break one
// of the two conditions.
it.each([
  ['VENDOR_ANON-expo-booth-visitor', undefined, true],
  ['VENDOR_ANON-expo-booth-visitor', 'vera', false],
  ['LECTURE-expo-talk', undefined, false],
])('knows the messages of a visitor without an account: in %s, for %s', (chatId, ownAccountId, isMyself) => {
  const json = { blurbType: 'TEXT', blurbId: 'm1', accountId: NO_ACCOUNT_ID, time: 1 } as const;
  expect(blurbFromJson(json, ChatId.parse(chatId), ownAccountId)).toMatchObject({ isMyself });
});

it.each([
  ['an email of which the list brought the start', { preview: '<p>Dear <b>Anna</b></p>' }, 'Dear Anna'],
  ['a whole email', { preview: '<p>Dear</p>', fulltext: '<p>Dear Anna,</p><p>1 &lt; 2</p>' }, 'Dear Anna,\n1 < 2'],
])('reads the HTML of %s, and has its text for copying', (_, texts, fulltext) => {
  const json = { blurbType: 'EMAIL', blurbId: 'm1', accountId: 'ben', time: 1, ...texts } as const;
  // Properties keep the order in which they were written, so the last value is `fulltext` where
  // the row has one and `preview` otherwise.
  const html = Object.values(texts).at(-1);
  expect(blurbFromJson(json, ChatId.parse('PAIR-anna-ben'), 'anna')).toMatchObject({ html, fulltext });
});

describe('chats', () => {
  // Taken from the real clock, before the timers are faked, and 1,000 seconds back. Message 90,
  // the highest number used, gets a time 90 seconds after this and so still lies in the past.
  const start = Date.now() - 1_000_000;
  let backend: ChatBackend;
  let shown: readonly BlurbModel[];
  let status: ListStatus;

  /** The numbers of messages, the newest first. */
  const numbers = (from: number, to: number) => Array.from({ length: from - to + 1 }, (_, i) => `${from - i}`);
  // Adds messages to the backend without pushing them, oldest first and one second apart. The
  // client learns of them by a read or a separate `push`, which is how the tests create gaps.
  const write = (from: number, to: number) => {
    for (let i = from; i <= to; i++) backend.write(`${i}`, 'ben', start + 1000 * i);
  };
  // A message without a `fulltext` is represented by its type, so system and unknown messages can
  // be compared in the same list.
  const texts = () => shown.map((it) => ('fulltext' in it ? it.fulltext : it.blurbType));
  // Returns the subscription, so that a test can close the chat again. `shown` and `status` keep
  // their last values after that.
  const open = () =>
    TestBed.inject(BlurbService)
      .blurbs(backend.chatId)
      .subscribe((list) => ({ array: shown, status } = list));
  // A failure without a `reason` stands for a missing answer, which is tried again. With a
  // `reason` it is a refusal, which is not repeated within the same connection.
  const failing = () => ({ success: false });

  beforeEach(() => {
    // The clock has to be faked before the services exist, so that the timers they start are ones
    // the tests can advance.
    vi.useFakeTimers();
    localStorage.clear();
    backend = new ChatBackend();
    backend.loadPage();
  });

  afterEach(() => vi.useRealTimers());

  // A page has 20 messages: 45 to 26, 25 to 6, then 5 to 1. The last `listMore` finds the list
  // complete and must not read, hence three reads for four calls.
  it('reads pages down to the first message', () => {
    write(1, 45);
    open();
    expect([texts(), status]).toEqual([numbers(45, 26), 'PARTIAL']);
    TestBed.inject(BlurbService).listMore(backend.chatId);
    expect(texts()).toEqual(numbers(45, 6));
    TestBed.inject(BlurbService).listMore(backend.chatId);
    TestBed.inject(BlurbService).listMore(backend.chatId);
    expect([texts(), status, backend.reads.length]).toEqual([numbers(45, 1), 'COMPLETE', 3]);
  });

  // Messages 30 to 11 are held before the outage. With 5 missed, the page 35 to 16 already reaches
  // 30. With 50 missed, the pages 80 to 61, 60 to 41 and 40 to 21 are needed to get there.
  it.each([
    ['a few messages', 5, 1],
    ['more than a page', 50, 3],
  ])('reads all that was missed during an outage: %s', (_, missed, pages) => {
    write(1, 30);
    open();
    const before = shown;
    write(31, 30 + missed);
    backend.reads = [];
    backend.reconnect();
    expect([texts(), backend.reads.length]).toEqual([numbers(30 + missed, 11), pages]);
    // Message 11 lies below the pages read, and must stay the same object rather than be rebuilt.
    expect(shown.at(-1)).toBe(before.at(-1));
  });

  // The 30 pushed messages, 61 to 90, are more than a page. The newest page, 90 to 71, thus meets
  // only pushed ones, and meeting a held message is no proof that the gap is closed: reading has
  // to go on down to 30.
  it('finds the gap also when newer messages have come before it is read', () => {
    write(1, 30);
    open().unsubscribe();
    write(31, 60);
    backend.reconnect();
    for (let i = 61; i <= 90; i++) backend.push(backend.arrival(backend.write(`${i}`, 'ben', start + 1000 * i)));
    open();
    expect(texts()).toEqual(numbers(90, 11));
  });

  it.each([false, true])(
    'finds a lost message also before an own one, which comes with an answer; while a page is read: %s',
    (isReading) => {
      write(1, 30);
      // Message 31 is written but not pushed, while the user's own 32 arrives. The list then holds
      // 32 directly above 30.
      const arrive = () => {
        write(31, 31);
        backend.push(backend.arrival(backend.write('32', 'anna', start + 32_000)));
      };
      if (isReading)
        backend.override = (url, request) => {
          // Cleared first, so that just this one read is intercepted. The page is taken before the
          // arrival and therefore ends at 30, as if 32 had come while the answer was on its way.
          backend.override = undefined;
          const page = backend.read(url, request);
          arrive();
          return page;
        };
      open();
      if (!isReading) arrive();
      // Brings the newest page to exactly 51 to 32. It touches the held 32 but not the lost 31, so
      // a catch-up that stopped at the first known message would leave 31 out.
      write(33, 51);
      backend.reconnect();
      expect(texts()).toEqual(numbers(51, 11));
    },
  );

  // Anna is a member, so what she holds stays current while the chat is closed and the second
  // opening needs no read. Eve is not, and has to read again.
  it("reads a chat again that is opened again, unless the user is a member: others' messages are pushed only while it is open", () => {
    write(1, 3);
    for (const [accountId, reads] of [
      ['anna', 1],
      ['eve', 2],
    ] as const) {
      backend.accountId = accountId;
      backend.loadPage();
      backend.reads = [];
      open().unsubscribe();
      open();
      expect(backend.reads.length).toBe(reads);
    }
  });

  it('tries a failed catch-up again, after a pause and at the next connection', () => {
    write(1, 30);
    open();
    write(31, 80);
    // Counts from the catch-up on, as the first page was read before the override was set. The
    // attempt gets 80 to 61, then fails, and the retry within a second must still close the gap
    // down to 30.
    let reads = 0;
    // The second page of the first attempt fails.
    backend.override = () => (++reads === 2 ? failing() : undefined);
    backend.reconnect();
    vi.advanceTimersByTime(1000);
    expect(texts()).toEqual(numbers(80, 11));

    write(81, 81);
    backend.override = failing;
    backend.reconnect();
    expect(texts()).toEqual(numbers(80, 11));
    backend.override = undefined;
    // The clock is not advanced here: a new connection reads at once instead of waiting for the
    // pause after the failure to end.
    backend.reconnect();
    expect(texts()).toEqual(numbers(81, 11));
  });

  it('knows whether the newest messages are held, or cannot be', () => {
    let areHeld: boolean | undefined;
    TestBed.inject(BlurbService)
      .areNewestHeld(backend.chatId)
      .subscribe((it) => (areHeld = it));
    backend.override = failing;
    open();
    expect(areHeld).toBe(false);
    backend.override = undefined;
    vi.advanceTimersByTime(1000);
    expect(areHeld).toBe(true);

    backend.override = failing;
    backend.reconnect();
    expect(areHeld).toBe(false);
    // A refusal counts as held: no later answer in this connection would bring more, so whoever
    // waits for the newest messages must not wait forever.
    backend.override = () => ({ success: false, reason: 'FORBIDDEN' });
    backend.reconnect();
    expect(areHeld).toBe(true);
  });

  it('leaves no gap after messages that came before the chat was first read', () => {
    backend.override = failing;
    open();
    expect(status).toBe('ERROR');
    write(1, 1);
    backend.push(backend.arrival(backend.messages[0]!));
    expect(texts()).toEqual(['1']);
    write(2, 30);
    backend.override = undefined;
    vi.advanceTimersByTime(1000);
    // Message 1 is no longer shown. The page ends at 11, and keeping 1 below it would hide that 2
    // to 10 are absent; `PARTIAL` tells that older ones can still be read.
    expect([texts(), status]).toEqual([numbers(30, 11), 'PARTIAL']);
  });

  it('takes messages away that were deleted, also during an outage', () => {
    write(1, 5);
    open();
    const [, second, , fourth] = backend.messages as [BlurbJson, BlurbJson, BlurbJson, BlurbJson];
    backend.push({ type: 'CHAT_REDACT', data: { ...backend.chatJson(), blurbs: [second.blurbId] } });
    expect(texts()).toEqual(['5', '4', '3', '1']);
    // Message 4 vanishes without an event, so its absence from a page that spans its place has to
    // reveal the deletion. `HeldChat` remembers the id of 2, so a page that still contained it
    // could not bring it back.
    backend.messages = backend.messages.filter((it) => it !== fourth);
    backend.reconnect();
    expect(texts()).toEqual(['5', '3', '1']);
  });

  it('has the whole of a file also among the files alone, though its rest is read once', () => {
    const { blurbId, time, accountId } = backend.write('');
    const start: BlurbJson = { blurbType: 'FILE', blurbId, time, accountId, caption: 'Plan' };
    backend.messages = [start];
    // Answers just the request for the rest of a message; pages come from the backend and carry
    // the caption without the file name.
    backend.override = (url) =>
      url === chatApi.readBlurb.url ? { success: true, blurb: { ...start, filename: 'plan.pdf', size: 1 } } : undefined;
    const blurbs = TestBed.inject(BlurbService);
    blurbs.blurbs(backend.chatId).subscribe(({ array }) => array.forEach((it) => blurbs.complete(it)));
    // The second list gets the short form from its page. `HeldChat.received` swaps in the complete
    // message that the first list already has, since the rest is not read a second time.
    blurbs.blurbs(backend.chatId, BlurbType.FILE).subscribe(({ array }) => (shown = array));
    expect(shown).toMatchObject([{ file: { filename: 'plan.pdf' } }]);
  });

  it('shows a message that cannot be read as one of an unknown kind, and logs no content', () => {
    const error = vi.spyOn(log, 'error').mockReturnValue();
    write(1, 1);
    // An unknown type, an unknown value in a known type, and a preview that is not a text. Each
    // must cost one placeholder, not the whole page.
    const broken = [
      { blurbType: 'HOLOGRAM' },
      { blurbType: 'SYS_EVENT_RSVP', reply: 'PERHAPS' },
      { blurbType: 'TEXT', preview: { secret: 1 } },
    ];
    // The word is both the text of these messages and a key in the malformed preview, so a log
    // entry that quoted either would fail the last check.
    broken.forEach((it) => Object.assign(backend.write('secret'), it));
    Object.assign(backend.write(''), { blurbType: 'BlurbType.SYS_CANCEL_EVENT', eventType: 'EventType.GENERIC' });
    open();
    expect(texts()).toEqual([BlurbType.SYS_CANCEL_EVENT, BlurbType.UNKNOWN, BlurbType.UNKNOWN, BlurbType.UNKNOWN, '1']);
    expect(shown[0]).toMatchObject({ eventType: 'EventType.GENERIC' });
    expect(JSON.stringify(error.mock.calls)).toContain('SYS_EVENT_RSVP');
    expect(JSON.stringify(error.mock.calls)).not.toContain('secret');
  });

  // A refusal is final for the connection, so one read is made even after a second has passed.
  // Without a reason the read is repeated once in that second, which makes two.
  it.each([
    ['ListBlurbReason.FORBIDDEN', 'isSpecialPermission', 1],
    ['ListBlurbReason.NOT_FOUND', 'isSpecialExists', 1],
    [undefined, 'isSpecialOutage', 2],
  ] as const)('has a placeholder for a chat that cannot be read: %s', (reason, isSpecial, reads) => {
    let chat: ChatModel | undefined;
    backend.override = () => ({ success: false, reason });
    TestBed.inject(ChatService)
      .chatModel(backend.chatId, true)
      .subscribe((it) => (chat = it));
    vi.advanceTimersByTime(1000);
    expect([chat?.isNormal(), chat?.[isSpecial](), backend.reads.length]).toEqual([false, true, reads]);
    backend.override = undefined;
    // A new connection lifts the refusal too, and the placeholder gives way to the real chat.
    backend.reconnect();
    expect([chat?.isNormal(), chat?.members]).toEqual([true, ['anna', 'ben']]);
  });

  it('reads other chats at once while one cannot be read', () => {
    const broken = `${ChatId.fromGroupId('broken')}`;
    const isBroken = ({ chatId }: { readonly chatId: string }) => chatId === broken;
    backend.override = (_, request) => (isBroken(request) ? failing() : undefined);
    TestBed.inject(BlurbService).blurbs(ChatId.parse(broken)).subscribe();
    vi.advanceTimersByTime(20_000);
    const tries = () => backend.reads.filter(([, request]) => isBroken(request)).length;
    // A constant pause of one second would give about twenty tries in this time; five mean that
    // the pauses grow.
    expect(tries()).toBe(5);
    write(1, 1);
    // Has to be answered without advancing the clock: the pause of the broken chat must not hold
    // up a first read of another.
    open();
    expect([texts(), status]).toEqual([['1'], 'COMPLETE']);
  });

  it('still knows a chat after it was refused to read on', () => {
    write(1, 30);
    open();
    let chat: ChatModel | undefined;
    TestBed.inject(ChatService)
      .chatModel(backend.chatId, false)
      .subscribe((it) => (chat = it));
    // Refuses an older page, after the chat itself was read. The message list reports the error,
    // but the chat must not turn into a placeholder.
    backend.override = () => ({ success: false, reason: 'ListBlurbReason.RATE_LIMIT_EXCEEDED' });
    TestBed.inject(BlurbService).listMore(backend.chatId);
    expect([status, chat?.isNormal()]).toEqual(['ERROR', true]);
  });

  it('follows a chat to the one that has replaced it', () => {
    const old = ChatId.fromProfileId('p1', 'p2');
    let current: ChatId | undefined;
    backend.override = (_, { chatId }) => ({
      success: true,
      chat: { ...backend.chatJson(), chatId, members: [], blurbs: [], more: false },
    });
    TestBed.inject(SupersededChatResolverService)
      .resolve(old)
      .subscribe((it) => (current = it));
    expect(current).toBe(old);
    backend.push({ type: 'CHAT_SUPERSEDED', data: { oldChatId: `${old}`, newChatId: `${backend.chatId}` } });
    // `toBe` compares identity: the id that arrived as text must end up as the same object as
    // `backend.chatId`. Maps keyed by `ChatId`, such as the one for e-mail addresses in
    // `ChatService`, rely on this as well.
    expect(current).toBe(backend.chatId);
  });

  it('has one row for a chat that was replaced, and in it also what was written in the old one meanwhile', () => {
    const old = `${ChatId.fromProfileId('p1', 'p2')}`;
    let rows: readonly string[] = [];
    write(1, 1);
    open();
    backend.listed = [{ ...backend.chatJson(), chatId: old, newsCount: 1 }];
    TestBed.inject(ChatService)
      .chats(true)
      .subscribe(({ array }) => (rows = array.map(({ chatId }) => `${chatId}`)));
    // Just message 3 is pushed below, in the same delivery as the replacement. Message 2 can
    // therefore only come from a read of the new chat.
    write(2, 3);
    backend.push(backend.arrival(backend.messages[2]!), {
      type: 'CHAT_SUPERSEDED',
      data: { oldChatId: old, newChatId: `${backend.chatId}` },
    });
    vi.advanceTimersByTime(1000);
    expect([texts(), rows]).toEqual([numbers(3, 1), [`${backend.chatId}`]]);
  });

  describe('the list', () => {
    let chats: readonly ChatProjectionModel[];
    const listed = (name: string, time: number) => ({ ...backend.chatJson(), chatId: `GROUP-${name}`, time });
    const names = () => chats.map(({ chatId }) => chatId.groupId()).join('');
    const openList = () =>
      TestBed.inject(ChatService)
        .chats(true)
        .subscribe((list) => ({ array: chats, status } = list));

    it('is read page by page, and after an outage only what has changed since', () => {
      // Keyed by the cursor as text, so the first page, whose cursor is null, is found under
      // `null`.
      const pages: Record<string, object> = {
        null: { chats: [listed('a', 5), listed('b', 4)], cursor: 'next', atime: 50_000 },
        next: { chats: [listed('c', 3)], atime: 60_000 },
      };
      backend.override = (_, { cursor }) => ({ success: true, ...pages[`${cursor}`] });
      openList();
      expect([names(), status]).toEqual(['ab', 'PARTIAL']);
      TestBed.inject(ChatService).listMore();
      expect([names(), status]).toEqual(['abc', 'COMPLETE']);

      const [a] = chats;
      pages['null'] = { chats: [listed('d', 70_000)], cursor: 'next', atime: 80_000 };
      pages['next'] = { chats: [listed('b', 65_000), listed('a', 5)], atime: 90_000 };
      backend.reads = [];
      backend.reconnect();
      // The first page was answered at 50,000, and one second is taken off for changes saved just
      // after the answer: 49,000. The 60,000 of the second page is not used, as a change made
      // between the two pages could be missed. The same `since` goes with both cursors.
      expect(backend.reads.map(([, { cursor, since }]) => [cursor, since])).toEqual([
        [null, 49_000],
        ['next', 49_000],
      ]);
      expect([names(), chats[1]?.mtime.getTime()]).toEqual(['abcd', 65_000]);
      expect(chats[0]).toBe(a);
      backend.reconnect();
      // Again the time of the first page counts, 80,000 less one second, and not the 90,000 of the
      // last.
      expect(backend.reads[2]?.[1].since).toBe(79_000);
    });

    it('reads a page again that got no answer', () => {
      backend.override = (_, { cursor }) => (cursor ? failing() : { success: true, chats: [listed('a', 5)], cursor: 'next' });
      openList();
      TestBed.inject(ChatService).listMore();
      expect([names(), status]).toEqual(['a', 'ERROR']);
      // The failed read left the cursor in place, so the retry asks for the second page again and
      // adds `b` to `a` instead of starting over.
      backend.override = () => ({ success: true, chats: [listed('b', 4)] });
      vi.advanceTimersByTime(1000);
      expect([names(), status]).toEqual(['ab', 'COMPLETE']);
    });

    it('takes a new message, an unknown chat with it, and no older state', () => {
      openList();
      const message = { ...backend.arrival(backend.write('Hi')) };
      backend.push(message);
      expect(chats[0]?.latest.preview).toBe('Hi');
      const [held] = chats;
      // First an older state without its latest message, then the same message once more. Neither
      // may replace the row, which the identity check below would notice.
      backend.push({ type: 'CHAT_MESSAGE', data: { ...(message.data as object), time: 1, latest: undefined } }, message);
      expect(chats[0]).toBe(held);
    });

    it('is made anew a few times, not for each message, when an announcement comes back from everybody', () => {
      let updates = 0;
      openList().add(
        TestBed.inject(ChatService)
          .chats(false)
          .subscribe(() => updates++),
      );
      // Drops the updates that subscribing itself caused, so that those from the 1,000 pushes
      // alone are counted.
      updates = 0;
      const announced = Array.from({ length: 1000 }, (_, i) => ({ ...listed(`${i}`, 10), blurb: backend.write('Hello', 'anna') }));
      for (const data of announced) backend.push({ type: 'CHAT_MESSAGE', data });
      vi.advanceTimersByTime(1000);
      expect(chats.map(({ chatId }) => `${chatId}`)).toEqual(announced.map(({ chatId }) => chatId));
      expect(updates).toBeLessThan(5);
    });

    it('no longer has a group that the user has left', () => {
      backend.listed = [listed('a', 5)];
      openList();
      const left = { chatId: 'GROUP-a', members: [], isMember: false, added: [] };
      backend.push({ type: 'CHAT_MEMBERSHIP', data: left });
      // The row stays in the list and is marked as not visible; whoever shows the list has to look
      // at that flag.
      expect(chats[0]).toMatchObject({ isVisible: false, iAmMemberOrEnrolled: false });
    });

    // A missing profile means the user. `isMember` is false in all three rows, so the profile in
    // `enrollment` alone decides whether the chat stays visible.
    it.each([
      ['the user, whom it does not name', undefined, false],
      ['the user', 'annaProfile', false],
      ['somebody else', 'benProfile', true],
    ])('follows a seat in a session that was given up by %s', (_, profileId, isVisible) => {
      backend.listed = [{ ...listed('a', 5), chatId: 'LECTURE-expo-talk' }];
      openList();
      const enrollment = { chatId: 'LECTURE-expo-talk', state: 'NONE', mtime: 6, profileId };
      backend.push({ type: 'CHAT_MEMBERSHIP', data: { chatId: 'LECTURE-expo-talk', members: [], isMember: false, added: [], enrollment } });
      expect(chats[0]?.isVisible).toBe(isVisible);
    });
  });
});
