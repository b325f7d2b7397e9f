import type { ChannelMessageJson } from '../../../src/core/requests/call';
import { ChatType } from '../../../src/core/ids/chat-id';
import type { ChatMessages, ChatMutationJson } from '../../../src/repositories/chat/chat.api';
import type { TokenClaims } from '../../../src/core/session/claims.api';
import { NO_ACCOUNT_ID } from '../../../src/repositories/chat/chat.api';
import { newId } from '../../records/entities';
import type { Backend } from '../../server/backend';
import { listenerOf } from '../../server/channels';
import { clock } from '../../server/clock';
import { type Caller, callerWith, refuse } from '../../server/protocol';
import type { World } from '../../world';
import { blockersOf } from '../accounts/blocks';
import { findChat, heldChat, isClosed, mayRead, readerOf, receivedBy } from './chat-access';
import { membersOf, partsOf, profileChatOf } from './chat-members';
import type { Chat, Message, ReadState } from './chats.data';
import { mayBegin } from './first-messages';
import { isOfMany, isUnseen, newsFor, readStateOf, readUntil, showListed, showMessage } from './show-chat';

type Content = Omit<Message, 'blurbId' | 'accountId' | 'time'>;

/**
 * Adds what the caller has written to a chat, and tells the others. Returns what the answer carries: for each message its id, and itself. A
 * `progressId` that comes again stands for the same messages, so `contents` is not asked a second time.
 */
export function send(
  caller: Caller,
  chatId: string,
  progressId: string,
  contents: () => readonly Content[],
): readonly ChannelMessageJson[] {
  const { backend, claims, world } = caller;
  const author = readerOf(caller);
  const isSame = (it: Message) => it.progressId === progressId && it.accountId === author;
  const chat = openChat(caller, chatId);
  const isNew = !chat.messages.some(isSame);
  if (isNew) for (const content of contents()) write(caller, chatId, { ...content, progressId });
  const saved = world.chat.get(chatId)!;
  const answer = saved.messages.filter(isSame).flatMap((message) => [
    chatMessage('CHAT_PROGRESS', { chatId, progressId, blurbId: message.blurbId }),
    // It may have been deleted on another device since.
    message.isDeleted ? redaction(world, author, saved, [message.blurbId]) : arrival(world, author, saved, message),
  ]);
  const listener = claims && listenerOf(claims);
  if (isNew && listener) answer.forEach((message) => backend.channels.tell(listener, message, claims));
  return answer;
}

/** The chat that the caller opens. Two people have one chat: as soon as one of them opens that of their accounts, both write there. */
export function enterChat(caller: Caller, chatId: string): Chat {
  const chat = findChat(caller, chatId);
  if (chat.ctime && !caller.world.chat.has(chatId)) put(caller, chat);
  return chat;
}

/** A chat in which the caller may write. */
export function openChat(caller: Caller, chatId: string): Chat {
  const chat = findChat(caller, chatId);
  const isForMembers = partsOf(chatId).type !== ChatType.VENDOR_ANON;
  if (chat.supersededBy || isClosed(caller, chatId) || (isForMembers && readerOf(caller) === NO_ACCOUNT_ID)) throw refuse('FORBIDDEN');
  if (!chat.messages.length && !mayBegin(caller, chatId)) throw refuse('FORBIDDEN');
  return chat;
}

/** Adds a message to a chat. Everybody but its author hears of it here. */
function write(caller: Caller, chatId: string, content: Content): void {
  const author = readerOf(caller);
  const added = add(caller, chatId, author, content);
  if (author !== NO_ACCOUNT_ID) {
    // The author has seen this one. It may have waited for a connection, so that others have written what they have not seen.
    const own = newsFor(author, added.chat).filter(({ blurbId }) => blurbId === added.message.blurbId);
    const { count } = readStateOf(caller.world, author, chatId);
    saveReadState(caller, chatId, { count: Math.max(0, count) + own.length, isRepliedTo: true });
  }
  announce(caller, added, (reader) => reader !== author);
}

/** What a chat reports of a change of its members. */
export function changeOf(oldMembers: readonly string[], newMembers: readonly string[]) {
  const without = (all: readonly string[], some: readonly string[]) => all.filter((it) => !some.includes(it));
  return { oldMembers, newMembers, added: without(newMembers, oldMembers), removed: without(oldMembers, newMembers) };
}

/**
 * Adds a message in which the system tells what somebody has done. They hear of it like everybody else. `hiddenFrom` are accounts that read
 * it elsewhere.
 */
export function report(backend: Backend, chatId: string, accountId: string, content: Content, hiddenFrom: readonly string[] = []): void {
  const place = { backend, world: backend.world };
  announce(place, add(place, chatId, accountId, { ...content, hiddenFrom }), () => true);
}

type Place = Pick<Caller, 'backend' | 'world'>;
interface Added {
  readonly chat: Chat;
  readonly message: Message;
}

function add(place: Place, chatId: string, author: string, content: Content): Added {
  const { world } = place;
  const chat = heldChat(world, chatId) ?? { id: chatId, ctime: 0, mtime: 0, messages: [] };
  const time = Math.max(clock.now(), (chat.messages.at(-1)?.time ?? 0) + 1);
  const hiddenFrom = [...(content.hiddenFrom ?? []), ...blockersOf(world, author)];
  const message: Message = { ...content, blurbId: newId(), accountId: author, time, hiddenFrom };
  const saved = { ...chat, ctime: chat.ctime || time, mtime: Math.max(time, chat.mtime + 1), messages: [...chat.messages, message] };
  put(place, saved);
  tellOfComments(place, chatId);
  return { chat: saved, message };
}

function announce(place: Place, { chat, message }: Added, isTold: (reader: string) => boolean): void {
  for (const [listener, reader] of readersOf(place, chat.id))
    if (isTold(reader) && !message.hiddenFrom?.includes(reader))
      place.backend.channels.tell(listener, arrival(place.world, reader, chat, message));
}

/** Takes messages back. Returns what the answer carries. */
export function redact(caller: Caller, chat: Chat, blurbId: string): readonly ChannelMessageJson[] {
  const { backend, claims, world } = caller;
  const missedBy = membersOf(world, chat.id).filter((it) => it !== readerOf(caller) && isUnseen(world, it, chat, blurbId));
  const messages = chat.messages.map((it) => (it.blurbId === blurbId && !it.isDeleted ? { ...it, isDeleted: true, missedBy } : it));
  const saved = { ...chat, mtime: Math.max(clock.now(), chat.mtime + 1), messages };
  world.chat.set(chat.id, saved);
  tellOfComments(caller, chat.id);
  const hasReceived = (reader: string) => receivedBy(reader, chat).some((it) => it.blurbId === blurbId);
  for (const [listener, reader] of readersOf(caller, chat.id))
    if (hasReceived(reader)) backend.channels.tell(listener, redaction(world, reader, saved, [blurbId]), claims);
  return [redaction(world, readerOf(caller), saved, [blurbId])];
}

/** For people who come into a chat: what stands there already is no news to them. Those who have been there before go on where they were. */
export function beginReading({ backend, world }: Place, chatId: string, accountIds: readonly string[]): void {
  const chat = heldChat(world, chatId);
  for (const accountId of chat ? accountIds : []) {
    const held = readStateOf(world, accountId, chatId);
    if (held.count >= 0) continue;
    world.readState.set(held.id, { ...held, count: newsFor(accountId, chat!).length, time: clock.now() });
    backend.channels.tell(accountId, { type: 'UNREAD', data: { chatId } });
  }
}

/** Changes what the caller has seen of a chat, and tells their other tabs and those whose messages were read. */
export function saveReadState(caller: Caller, chatId: string, changes: Partial<ReadState>): ReadState {
  const { account, backend, claims, world } = caller;
  const chat = findChat(caller, chatId);
  const held = readStateOf(world, account.id, chatId);
  if (Object.entries(changes).every(([field, value]) => Reflect.get(held, field) === value)) return held;
  const others = [...readersOf(caller, chatId)].filter(([, reader]) => reader !== account.id);
  const until = () => others.map(([, reader]) => readUntil(world, reader, chat));
  const before = until();
  const saved = { ...held, ...changes, time: clock.now() };
  world.readState.set(saved.id, saved);
  backend.channels.tell(account.id, { type: 'UNREAD', data: { chatId } }, claims);
  until().forEach((readUntil, i) => {
    if (readUntil !== before[i]) backend.channels.tell(others[i]![0], chatMessage('READ_UNTIL', { chatId, readUntil }));
  });
  return saved;
}

/** Who hears of a chat, by the ids under which they listen: its members, and in chats of many those who have subscribed to it. */
export function readersOf({ backend, world }: Place, chatId: string): ReadonlyMap<string, string> {
  const { type, ids } = partsOf(chatId);
  const visitor: TokenClaims = { sub: 'anon', scope: ['ORG_ANON'], orgId: ids[0], sessionId: ids[2] };
  // Invented people have no account, and never log in.
  const members = membersOf(world, chatId).filter((it) => world.account.has(it));
  const readers: readonly TokenClaims[] = [
    ...members.map((accountId) => ({ scope: ['LOGIN'], accountId })),
    ...(type === ChatType.VENDOR_ANON ? [visitor] : []),
    ...(isOfMany({ id: chatId }) ? backend.channels.subscribersOf(chatId) : []),
  ];
  // Somebody can have left the event, and still have its chat open.
  const listening = readers.filter((claims) => mayRead(callerWith(claims, backend), chatId));
  return new Map(listening.map((claims) => [listenerOf(claims)!, claims.accountId ?? NO_ACCOUNT_ID]));
}

/** Lists show how many comments a post has. */
function tellOfComments({ backend, world }: Place, chatId: string): void {
  const { type, ids } = partsOf(chatId);
  const post = type === ChatType.POST && world.post.get(ids[1]);
  if (post) backend.save('post', post);
}

/** Keeps a chat. That of two accounts takes the place of the one between their profiles, which they can have open also without a message. */
function put({ backend, world }: Place, chat: Chat): void {
  const oldChatId = world.chat.has(chat.id) ? undefined : profileChatOf(chat.id);
  world.chat.set(chat.id, chat);
  if (!oldChatId) return;
  const old = world.chat.get(oldChatId);
  if (old) world.chat.set(oldChatId, { ...old, supersededBy: chat.id, mtime: clock.now() });
  for (const member of membersOf(world, chat.id))
    backend.channels.tell(member, chatMessage('CHAT_SUPERSEDED', { oldChatId, newChatId: chat.id }));
}

export function chatMessage<T extends keyof ChatMessages>(type: T, data: ChatMessages[T]): ChannelMessageJson {
  return { type, data };
}

function arrival(world: World, reader: string, chat: Chat, message: Message): ChannelMessageJson {
  return chatMessage('CHAT_MESSAGE', { ...mutation(world, reader, chat), blurb: showMessage(reader, message, false) });
}

function redaction(world: World, reader: string, chat: Chat, blurbs: readonly string[]): ChannelMessageJson {
  return chatMessage('CHAT_REDACT', { ...mutation(world, reader, chat), blurbs });
}

function mutation(world: World, reader: string, chat: Chat): ChatMutationJson {
  return { ...showListed(world, reader, chat), time: chat.mtime };
}
