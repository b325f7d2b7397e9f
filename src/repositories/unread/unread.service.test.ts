import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { StatusArray } from '@core/store/status-array';
import { MINUTE } from '@core/time/time-units';
import { BehaviorSubject, lastValueFrom } from 'rxjs';
import type { ChatProjectionModel } from '../chat/chat-model';
import { ChatService } from '../chat/chat.service';
import { InboxUnreadCountService } from './inbox-unread-count.service';
import { UnreadModel } from './unread-model';
import { unreadApi, type UnreadJson } from './unread.api';
import { UnreadService } from './unread.service';

const chatId = ChatId.fromGroupId('crew');
const state = (json: Partial<UnreadJson> = {}): UnreadJson => ({
  ...{ chatId: `${chatId}`, count: 3, time: 1, isVisible: null, isSilent: false, sortTimeIf: null, sortTimeThen: null, isRepliedTo: false },
  ...json,
});
const chatWith = (fields: Partial<ChatProjectionModel> = {}) =>
  ({ chatId, newsCount: 5, iAmMemberOrEnrolled: true, isVisible: true, isNormal: () => true, ...fields }) as ChatProjectionModel;

describe('UnreadModel', () => {
  it.each([
    ['some news', {}, {}, 2, true],
    ['a chat that was never opened', { count: -1 }, {}, 5, true],
    ['more seen than there is', { count: 7 }, {}, 0, false],
    ['a silenced chat', { isSilent: true }, {}, 2, false],
    ['a chat of others', { count: -1 }, { iAmMemberOrEnrolled: false }, 0, false],
  ])('counts %s', (_, json, chat, count, isUnread) => {
    const unread = new UnreadModel(state(json));
    expect([unread.unreadCount(chatWith(chat)), unread.isUnread(chatWith(chat))]).toEqual([count, isUnread]);
  });

  it('overrides where a chat is sorted only until the chat moves on', () => {
    const unread = new UnreadModel(state({ sortTimeIf: 1000, sortTimeThen: 0 }));
    expect([1000, 1001].map((time) => unread.overrideSortTime({ sortTime: new Date(time) }).getTime())).toEqual([0, 1001]);
  });
});

describe('UnreadService', () => {
  let answers: Map<object, (request: never) => object>;
  let writes: object[];
  let shown: UnreadModel | undefined;
  const service = () => TestBed.inject(UnreadService);
  const held = (json: UnreadJson) => ({ success: true, unreadById: { [`${chatId}`]: { success: true, model: json } } });

  beforeEach(() => {
    vi.useFakeTimers();
    writes = [];
    answers = new Map<object, (request: never) => object>([
      [unreadApi.read, () => held(state())],
      [unreadApi.write, (request) => (writes.push(request), { success: true, unread: state(request) })],
    ]);
    TestBed.configureTestingModule({ providers: provideStoreWith((call, request) => answers.get(call)?.(request as never) ?? {}) });
    service()
      .unread(chatId, true)
      .subscribe((unread) => (shown = unread));
    vi.advanceTimersByTime(400);
  });

  afterEach(() => vi.useRealTimers());

  it('counts a chat as read at once, and repeats a write that was lost', () => {
    const write = answers.get(unreadApi.write)!;
    answers.set(unreadApi.write, () => ({ success: false }));
    service().updateNewsCount(shown!, 5);
    expect([shown?.count, writes]).toEqual([5, []]);

    // The backend does not know it yet.
    TestBed.inject(IncomingMessageService).handleReply([{ type: MessageType.UNREAD, data: { chatId: `${chatId}` } }]);
    vi.advanceTimersByTime(400);
    expect(shown?.count).toBe(5);

    answers.set(unreadApi.write, write);
    vi.advanceTimersByTime(MINUTE);
    expect(writes).toEqual([{ chatId: 'GROUP-crew', count: 5, isVisible: null, sortTimeIf: null, sortTimeThen: null }]);
    vi.advanceTimersByTime(MINUTE);
    service().updateNewsCount(shown!, 5);
    service().updateNewsCount(shown!, 4);
    expect(writes).toHaveLength(1);
  });

  it('follows what the user reads on another device', () => {
    answers.set(unreadApi.read, () => held(state({ count: 5 })));
    TestBed.inject(IncomingMessageService).handleReply([{ type: MessageType.UNREAD, data: { chatId: `${chatId}` } }]);
    vi.advanceTimersByTime(400);
    expect(shown?.count).toBe(5);
  });

  it('takes a chat without a state as never opened, and a state that could not be read as nothing unread', () => {
    const isUnreadAfter = (reason: string) => {
      answers.set(unreadApi.read, () => ({ success: true, unreadById: { [`${chatId}`]: { success: false, reason } } }));
      TestBed.inject(IncomingMessageService).handleReply([{ type: MessageType.UNREAD, data: { chatId: `${chatId}` } }]);
      vi.advanceTimersByTime(400);
      return shown?.isUnread(chatWith());
    };
    expect([isUnreadAfter('NOT_FOUND'), isUnreadAfter('FORBIDDEN')]).toEqual([true, false]);
  });

  it('silences a chat once the backend has agreed', async () => {
    answers.set(unreadApi.update, () => ({ success: false, reason: 'FORBIDDEN' }));
    expect(await lastValueFrom(service().updateSilent(chatId, true))).toMatchObject({ status: 'ERROR' });
    expect(shown?.isSilent).toBe(false);
    answers.set(unreadApi.update, (request) => ({ success: true, unread: state(request) }));
    expect(await lastValueFrom(service().updateSilent(chatId, true))).toMatchObject({ status: 'SUCCESS' });
    expect(shown?.isSilent).toBe(true);
  });
});

it('counts the unread chats that the inbox shows', () => {
  vi.useFakeTimers();
  const ids = ['read', 'unread', 'silent', 'hidden', 'new'];
  const jsonOf = (id: string) =>
    state({ chatId: `GROUP-${id}`, count: id === 'read' ? 5 : 0, isSilent: id === 'silent', isVisible: id === 'hidden' ? false : null });
  const chats = new BehaviorSubject(new StatusArray([] as readonly ChatProjectionModel[], 'COMPLETE'));
  const pages = [ids.slice(0, 2), ids.slice(2, 4)].map((page, i) => ({
    success: true,
    unread: [...page.map(jsonOf), { ...jsonOf('x'), chatId: 'HOLOGRAM-x' }],
    more: !i,
    cursor: 'next',
  }));
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith((call: object) =>
        call === unreadApi.list ? pages.shift()! : { success: true, unreadById: { 'GROUP-new': { success: true, model: jsonOf('new') } } },
      ),
      { provide: ChatService, useValue: { chats: () => chats } },
    ],
  });
  const counts: number[] = [];
  TestBed.inject(InboxUnreadCountService).count.subscribe((count) => counts.push(count));
  chats.next(
    new StatusArray(
      ids.map((id) => chatWith({ chatId: ChatId.fromGroupId(id) })),
      'COMPLETE',
    ),
  );
  vi.advanceTimersByTime(400);
  expect(counts).toEqual([0, 1, 2]);
  vi.useRealTimers();
});
