import type { ChatMutationJson } from '../../../src/repositories/chat/chat.api';
import type { ChannelMessageJson } from '../../../src/core/requests/call';
import { newId } from '../../records/entities';
import { clock } from '../../server/clock';
import type { Caller } from '../../server/protocol';
import { findChat, membersOf, readerOf, readStateOf, receivedBy, showListed } from './chat-access';
import type { Chat, Message } from './chats.data';
import { showMessage } from './show-message';

/** Adds messages to a chat, and tells everybody who reads it. Returns what the sender's answer carries. */
export function send(
  caller: Caller,
  chatId: string,
  progressId: string,
  contents: readonly Pick<Message, 'blurbType' | 'text'>[],
): readonly ChannelMessageJson[] {
  const { world } = caller;
  const reader = readerOf(caller);
  const chat = findChat(caller, chatId);
  const isSame = (it: Message) => it.progressId === progressId && it.accountId === reader;
  if (!chat.messages.some(isSame)) contents.forEach((content) => add(caller, chatId, { ...content, progressId }));
  const saved = world.chat.get(chatId)!;
  return saved.messages
    .filter(isSame)
    .flatMap((message): readonly ChannelMessageJson[] => [
      { type: 'CHAT_PROGRESS', data: { chatId, progressId, blurbId: message.blurbId } },
      messageTo(caller, reader, saved, message),
    ]);
}

function messageTo({ world }: Caller, reader: string, chat: Chat, message: Message): ChannelMessageJson {
  return { type: 'CHAT_MESSAGE', data: { ...mutationOf(world, reader, chat), blurb: showMessage(message, false) } };
}

function mutationOf(world: Caller['world'], reader: string, chat: Chat): ChatMutationJson {
  return { ...showListed(world, reader, chat), time: chat.mtime };
}

function add(caller: Caller, chatId: string, content: Pick<Message, 'blurbType' | 'text' | 'progressId'>): void {
  const { backend, world } = caller;
  const author = readerOf(caller);
  const chat = findChat(caller, chatId);
  const time = Math.max(clock.now(), (chat.messages.at(-1)?.time ?? 0) + 1);
  const message: Message = { blurbId: newId(), accountId: author, time, ...content };
  const saved: Chat = { ...chat, ctime: chat.ctime || time, mtime: time, messages: [...chat.messages, message] };
  world.chat.set(chatId, saved);
  const state = readStateOf(world, author, chatId);
  world.readState.set(state.id, { ...state, count: receivedBy(author, saved).length, time, isRepliedTo: true });
  for (const member of membersOf(world, chatId)) {
    if (member !== author) backend.channels.tell(member, messageTo(caller, member, saved, message));
  }
}
