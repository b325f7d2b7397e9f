import { ChatType } from '../../../src/core/ids/chat-id';
import type { BlurbPreviewJson, ChatJson, ChatListJson } from '../../../src/repositories/chat/chat.api';
import { NO_ACCOUNT_ID } from '../../../src/repositories/chat/chat.api';
import { Caller, refuse } from '../../server/protocol';
import type { World } from '../../world/world';
import { contactId } from '../contacts/contacts.data';
import { rightsOf } from '../events/event-access';
import { findFellow } from '../people/people-access';
import { visibleSession } from '../programme/session-access';
import { seatId } from '../seats/seats';
import { Chat, Message, ReadState, readStateId } from './chats.data';
import { previewOf } from './show-message';

/** Who reads: an account's id, or that of visitors without one. */
export function readerOf({ claims }: Caller): string {
  return claims?.accountId ?? NO_ACCOUNT_ID;
}

/** The kind of a chat, and the ids that it is built from. */
function partsOf(chatId: string): { readonly type?: ChatType; readonly ids: readonly string[] } {
  const [name = '', ...ids] = chatId.split('-');
  return { type: ChatType.getValueOrUndefined(name), ids };
}

/** The accounts whose chat it is. Of the chat of a session, those who have a seat in it; of that of an event, its organisers. */
export function membersOf(world: World, chatId: string): readonly string[] {
  const {
    type,
    ids: [first = '', second = '', third = ''],
  } = partsOf(chatId);
  switch (type) {
    case ChatType.PAIR:
    case ChatType.PROFILE: // the profile of an account has the account's id
      return [first, second];
    case ChatType.GROUP:
      return world.group.get(first)?.members ?? [];
    case ChatType.EVENT:
      return Object.keys(world.meeting.get(first)?.rsvp ?? {});
    case ChatType.LECTURE:
      return [...world.seat.values()].flatMap((it) => (it.eventId === second && it.state === 'ENROLLED' ? it.profileId : []));
    case ChatType.VENDOR_USER:
    case ChatType.VENDOR_ANON: {
      const { staff = [], admins = [] } = world.exhibitor.get(second) ?? {};
      return [...new Set([...(staff ?? []), ...(admins ?? []), ...(type === ChatType.VENDOR_USER ? [third] : [])])];
    }
    case ChatType.ORGA:
      return world.event.get(first)?.admins ?? [];
    default:
      return [];
  }
}

/** The chat, which may be without messages yet. Refuses callers who may not read it. */
export function findChat(caller: Caller, chatId: string): Chat {
  const { world } = caller;
  const chat = world.chat.get(chatId);
  if (!exists(caller, chatId) && !chat) throw refuse('NOT_FOUND');
  if (!membersOf(world, chatId).includes(readerOf(caller)) && !isGuest(caller, chatId)) throw refuse('FORBIDDEN');
  return chat ?? { id: chatId, ctime: 0, mtime: 0, messages: [] };
}

/** Two people who may know each other have a chat from the start, and so does everything that people chat about. */
function exists(caller: Caller, chatId: string): boolean {
  const { world } = caller;
  const {
    type,
    ids: [first = '', second = '', third = ''],
  } = partsOf(chatId);
  switch (type) {
    case ChatType.PAIR:
    case ChatType.PROFILE: {
      const reader = readerOf(caller);
      return first < second && [first, second].includes(reader) && isKnown(caller, first === reader ? second : first);
    }
    case ChatType.GROUP:
      return world.group.has(first);
    case ChatType.EVENT:
      return world.meeting.has(first);
    case ChatType.LECTURE:
      return world.session.get(second)?.orgId === first;
    case ChatType.VENDOR_USER:
    case ChatType.VENDOR_ANON:
      return !!third && world.exhibitor.get(second)?.orgId === first;
    case ChatType.ORGA:
      return world.event.has(first);
    default:
      return false;
  }
}

function isKnown(caller: Caller, accountId: string): boolean {
  const { account, world } = caller;
  const isContact = world.contact.has(contactId(account.id, accountId)) || world.contact.has(contactId(accountId, account.id));
  return isContact || !!findFellow(caller, accountId);
}

/** Who is no member, and may chat all the same. */
function isGuest(caller: Caller, chatId: string): boolean {
  const { claims, world } = caller;
  const {
    type,
    ids: [orgId = '', second = '', third = ''],
  } = partsOf(chatId);
  switch (type) {
    case ChatType.LECTURE:
      // Refuses those who may not see the session.
      return !!world.session.get(second)?.commentChat && !!visibleSession(caller, orgId, second);
    case ChatType.VENDOR_ANON:
      return rightsOf(caller, orgId).isVisitor && claims?.sessionId === third;
    case ChatType.ORGA:
      return rightsOf(caller, orgId).isMember;
    default:
      return false;
  }
}

/** The messages that have reached a reader, with those that were deleted since. */
export function receivedBy(reader: string, { messages }: Chat): readonly Message[] {
  return messages.filter(({ hiddenFrom }) => !hiddenFrom?.includes(reader));
}

/** A chat as it stands in the list of a reader. */
export function showListed(world: World, reader: string, chat: Chat): ChatListJson {
  const received = receivedBy(reader, chat);
  const latest = received.findLast((it) => !it.isDeleted);
  const newsTime = received.at(-1)?.time ?? 0;
  const none: BlurbPreviewJson = { blurbType: 'NONE', accountId: reader, time: 0 };
  return {
    chatId: chat.id,
    newsCount: received.length,
    newsTime,
    latest: latest ? previewOf(latest) : none,
    time: chat.mtime,
    mtime: chat.mtime,
    sortTime: newsTime || chat.ctime,
    isVisible: !!chat.ctime && !chat.supersededBy && membersOf(world, chat.id).includes(reader),
  };
}

export function showChat(world: World, reader: string, chat: Chat): ChatJson {
  const { type, ids } = partsOf(chat.id);
  const seat = type === ChatType.LECTURE ? world.seat.get(seatId(ids[1] ?? '', reader)) : undefined;
  return {
    ...showListed(world, reader, chat),
    members: membersOf(world, chat.id),
    enrollmentState: seat?.state ?? 'NONE',
    readUntilTime: readUntil(world, reader, chat),
    supersededBy: chat.supersededBy ?? null,
    phoneId: chat.phoneId ?? null,
  };
}

/** The time of the newest message that all other members have seen. */
export function readUntil(world: World, reader: string, chat: Chat): number {
  const others = membersOf(world, chat.id).filter((it) => it !== reader);
  const times = others.map((it) => receivedBy(it, chat)[(world.readState.get(readStateId(it, chat.id))?.count ?? 0) - 1]?.time ?? 0);
  return times.length ? Math.min(...times) : 0;
}

export function readStateOf({ readState }: World, accountId: string, chatId: string): ReadState {
  const id = readStateId(accountId, chatId);
  const never = { count: -1, time: 0, isVisible: null, isSilent: false, sortTimeIf: null, sortTimeThen: null, isRepliedTo: false };
  return readState.get(id) ?? { id, accountId, chatId, ...never };
}
