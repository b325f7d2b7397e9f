/*
 * Tests how `InboxRows.make` sorts, filters and reuses rows. The helpers build chats and unread
 * states from short names, and `names` turns the rows back into a string, so that one expectation
 * covers both content and order.
 */
import { ChatId } from '@core/ids/chat-id';
import type { ChatProjectionModel } from '@repositories/chat/chat-model';
import { UnreadModel } from '@repositories/unread/unread-model';
import type { UnreadJson } from '@repositories/unread/unread.api';
import { InboxRows } from './inbox-row';

const idOf = (name: string) => ChatId.fromGroupId(name);

/**
 * The cast hides that other fields are missing: if `make` begins to read one of them, it gets
 * undefined here.
 */
function chat(name: string, sortTime: number, fields: Partial<ChatProjectionModel> = {}): ChatProjectionModel {
  const common = {
    chatId: idOf(name),
    sortTime: new Date(sortTime),
    isVisible: true,
    isEmpty: false,
    iAmMemberOrEnrolled: true,
    isNormal: () => true,
  };
  return { ...common, ...fields } as ChatProjectionModel;
}

/**
 * Takes the short name as `chatId` and makes the real id of it, so that the keys match those of
 * `chat`.
 */
function unreads(...states: readonly Partial<UnreadJson>[]): ReadonlyMap<ChatId, UnreadModel> {
  const json = { count: 0, time: 0, isVisible: null, isSilent: false, sortTimeIf: null, sortTimeThen: null, isRepliedTo: false };
  const models = states.map(({ chatId = '', ...state }) => new UnreadModel({ ...json, ...state, chatId: `${idOf(chatId)}` }));
  return new Map(models.map((model) => [model.chatId, model]));
}

const names = (rows: ReturnType<InboxRows['make']>) => rows.map((row) => row.chat.chatId.groupId()).join();

it('lists the latest chat first, also by the time that the user has given it', () => {
  // The given time 9 holds while the chat's own time is 1, so a passes b with 3. Once a has the
  // time 2, the condition fails and b stays first.
  const moved = unreads({ chatId: 'a', sortTimeIf: 1, sortTimeThen: 9 });
  expect(names(new InboxRows().make([chat('a', 1), chat('b', 3), chat('c', 2)], new Map()))).toBe('b,c,a');
  expect(names(new InboxRows().make([chat('a', 1), chat('b', 3)], moved))).toBe('a,b');
  expect(names(new InboxRows().make([chat('a', 2), chat('b', 3)], moved))).toBe('b,a');
});

it('leaves out empty and hidden chats, but not the open one', () => {
  const chats = [
    chat('empty', 5, { isEmpty: true }),
    chat('hidden', 4, { isVisible: false }),
    chat('kept', 3, { isVisible: false }),
    chat('gone', 2),
  ];
  // Each override contradicts the chat's own `isVisible` and wins.
  const states = unreads({ chatId: 'kept', isVisible: true }, { chatId: 'gone', isVisible: false });
  expect(names(new InboxRows().make(chats, states))).toBe('kept');
  expect(names(new InboxRows().make(chats, states, idOf('empty')))).toBe('empty,kept');
});

it('leaves out the open group that the user was taken out of', () => {
  const chats = [chat('left', 2, { isVisible: false, iAmMemberOrEnrolled: false }), chat('a', 1)];
  expect(names(new InboxRows().make(chats, new Map(), idOf('left')))).toBe('a');
});

it('keeps the rows of unchanged chats when a message moves another one up', () => {
  // Both calls need the same instance, as it holds the earlier rows. At first b leads with 2, then
  // a with 3; `toBe` shows that b's row is the same object.
  const rows = new InboxRows();
  const [a, b] = [chat('a', 1), chat('b', 2)];
  const before = rows.make([a, b], new Map());
  const after = rows.make([chat('a', 3), b], new Map());
  expect(names(after)).toBe('a,b');
  expect(after[1]).toBe(before[0]);
  expect(after[0]).not.toBe(before[1]);
});
