import { ChatType } from '../../../src/core/ids/chat-id';
import { answeredCalls, blurbTypeOf } from '../../../src/repositories/chat/blurb-type';
import type { BlurbJson, BlurbPreviewJson, ChatJson, ChatListJson } from '../../../src/repositories/chat/chat.api';
import { messageFontSize, messageMarkup } from '../../../src/repositories/chat/message-markup';
import { only } from '../../records/present';
import type { World } from '../../world';
import { callIn, type PhoneCall } from '../calls/calls.data';
import { asRead, hearsOf } from '../accounts/blocks';
import { seatId } from '../seats/seats';
import { receivedBy } from './chat-access';
import { membersFor, membersOf, partsOf, profileChatOf } from './chat-members';
import { type Chat, type Message, type ReadState, readStateId } from './chats.data';
import { profileIdOf } from '../../records/event-access';

/** How much of a long text lists bring, of a message and of the latest one of a chat. */
const [MESSAGE_LENGTH, LATEST_LENGTH] = [600, 120];

/**
 * The messages that are news to a reader until they have seen them. The chat of a session or an event has none. All comments on a post
 * count, as their number is shown.
 */
export function newsFor(reader: string, chat: Chat): readonly Message[] {
  if (partsOf(chat.id).type === ChatType.POST) return receivedBy(reader, chat);
  if (isOfMany(chat)) return [];
  return receivedBy(reader, chat).filter(
    ({ accountId, blurbType }) => accountId !== reader && !answeredCalls.includes(blurbTypeOf(blurbType)),
  );
}

/** People can read and subscribe to it without being members. */
export function isOfMany({ id }: Pick<Chat, 'id'>): boolean {
  const { type } = partsOf(id);
  return type === ChatType.LECTURE || type === ChatType.ORGA || type === ChatType.POST;
}

/** A chat as it stands in the list of a reader. */
export function showListed(world: World, reader: string, chat: Chat): ChatListJson {
  const { id, ctime, mtime, messages, supersededBy } = chat;
  const [received, news] = [receivedBy(reader, chat), newsFor(reader, chat)];
  const latest = received.findLast((it) => !it.isDeleted);
  return {
    chatId: id,
    newsCount: news.length,
    newsTime: news.at(-1)?.time ?? 0,
    latest: latest ? preview(asRead(reader, latest)) : { blurbType: 'NONE', accountId: reader, time: 0 },
    time: mtime,
    mtime,
    sortTime: received.at(-1)?.time ?? ctime,
    // What a blocked stranger has written opens no chat.
    isVisible: !!ctime && !supersededBy && (!messages.length || !!received.length) && membersOf(world, id).includes(reader),
  };
}

export function showChat(world: World, reader: string, chat: Chat): ChatJson {
  const { type, ids } = partsOf(chat.id);
  const call = callIn(world, chat.id);
  return {
    ...showListed(world, reader, chat),
    members: membersFor(world, chat.id, reader),
    enrollmentState: (type === ChatType.LECTURE && world.seat.get(seatId(ids[1], profileIdOf(reader)))?.state) || 'NONE',
    readUntilTime: readUntil(world, reader, chat),
    supersededBy: chat.supersededBy ?? null,
    phoneId: call && showsCall(world, reader, call) ? call.id : null,
  };
}

/** Whether a chat tells somebody that this call runs there. In a group it is also the others', whoever has started it. */
export function showsCall(world: World, reader: string, call: PhoneCall): boolean {
  const { chatId } = call;
  return isOfMany({ id: chatId }) || partsOf(chatId).type === ChatType.GROUP || hearsOf(world, reader, call);
}

/** The time of the newest message that all other members have seen. */
export function readUntil(world: World, reader: string, chat: Chat): number {
  if (isOfMany(chat)) return 0;
  const others = membersFor(world, chat.id, reader).filter((it) => it !== reader);
  const times = others.map((it) => newsFor(it, chat)[readStateOf(world, it, chat.id).count - 1]?.time ?? 0);
  return times.length ? Math.min(...times) : 0;
}

export function readStateOf({ readState }: World, accountId: string, chatId: string): ReadState {
  const id = readStateId(accountId, chatId);
  const unseen = { count: -1, time: 0, isVisible: null, isSilent: false, sortTimeIf: null, sortTimeThen: null, isRepliedTo: false };
  const ofProfiles = readState.get(readStateId(accountId, profileChatOf(chatId) ?? ''));
  return readState.get(id) ?? { ...unseen, ...ofProfiles, id, accountId, chatId };
}

/** Whether a message counts among the unread ones of an account. */
export function isUnseen(world: World, accountId: string, chat: Chat, blurbId: string): boolean {
  return newsFor(accountId, chat).findIndex((it) => it.blurbId === blurbId) >= Math.max(0, readStateOf(world, accountId, chat.id).count);
}

/** A message as the latest of its chat. */
function preview({ blurbType, accountId, time, eventType, linkId, isPoll, ...own }: Message): BlurbPreviewJson {
  const { text, caption, added, removed, userId } = own;
  const start = (caption ?? text ?? '').slice(0, LATEST_LENGTH);
  const people = added?.length ? ['add', ...added].join() : removed?.length ? ['remove', ...removed].join() : userId;
  return {
    blurbType: blurbType as BlurbJson['blurbType'],
    accountId,
    time,
    preview: people ?? (blurbType === 'EMAIL' ? messageMarkup(start) : start),
    ...(eventType && { eventType, linkId, isPoll }),
  };
}

const internal = ['text', 'fileId', 'attachments', 'page', 'progressId', 'hiddenFrom', 'missedBy', 'formerTexts', 'isDeleted'];
const notInLists = [
  ...['url', 'domain', 'title', 'description', 'subject', 'isReply', 'hasAttachments'],
  ...['filename', 'fileType', 'mimeType', 'size'],
];

/** A message as its readers get it; lists bring less of it. */
export function showMessage(reader: string, message: Message, isListed: boolean): BlurbJson {
  const { blurbType, text } = message;
  const left = isListed ? [...internal, ...notInLists] : internal;
  const shown = only({ ...asRead(reader, message), blurbType: blurbType as BlurbJson['blurbType'] }, (field) => !left.includes(field));
  if (text === undefined) return shown;
  const start = text.slice(0, MESSAGE_LENGTH);
  if (blurbType === 'EMAIL') return { ...shown, preview: messageMarkup(start), ...(!isListed && { fulltext: messageMarkup(text) }) };
  return {
    ...shown,
    preview: start,
    fulltext: text.length > MESSAGE_LENGTH ? text : null,
    markup: messageMarkup(text),
    fontSize: messageFontSize(text),
  };
}
