import { ChatType } from '../../../src/core/ids/chat-id';
import { NO_ACCOUNT_ID } from '../../../src/repositories/chat/chat.api';
import { type Caller, refuse } from '../../server/protocol';
import { contactId } from '../contacts/contacts.data';
import { accountIdOf, mayEnter, profileIdOf, rightsOf } from '../../records/event-access';
import { findFellow } from '../people/people-access';
import { maySeeSession } from '../programme/session-access';
import type { World } from '../../world';
import { accountChatOf, membersOf, partsOf, profileChatOf } from './chat-members';
import { haveMeeting } from '../meetings/meeting-state';
import { hostsOf } from '../programme/discussions.data';
import type { Chat, Message } from './chats.data';
import { isGroupFellow } from './groups.data';

/** Who reads: an account's id, or that of all visitors without one. */
export function readerOf({ claims }: Caller): string {
  return claims?.accountId ?? NO_ACCOUNT_ID;
}

/** The chat of two accounts begins with what they have written to each other as profiles. */
export function heldChat({ chat }: World, chatId: string): Chat | undefined {
  const ofProfiles = chat.get(profileChatOf(chatId) ?? '');
  return chat.get(chatId) ?? (ofProfiles && { ...ofProfiles, id: chatId });
}

/** A chat that the caller may read. People who know each other, and everything that people chat about, have theirs from the start. */
export function findChat(caller: Caller, chatId: string): Chat {
  const { world } = caller;
  const chat = heldChat(world, chatId);
  if (!chat && !exists(caller, chatId)) throw refuse('NOT_FOUND');
  if (!mayRead(caller, chatId)) throw refuse('FORBIDDEN');
  return chat ?? { id: chatId, ctime: 0, mtime: 0, messages: [], supersededBy: usualChat(world, chatId) };
}

/** Contacts, and people who have a chat of their accounts, use that one, not a new one of their profiles. */
function usualChat(world: World, chatId: string): string | undefined {
  const ofAccounts = accountChatOf(chatId);
  if (!ofAccounts) return undefined;
  const [first = '', second = ''] = membersOf(world, chatId);
  const areContacts = world.contact.has(contactId(first, second)) || world.contact.has(contactId(second, first));
  return areContacts || world.chat.has(ofAccounts) ? ofAccounts : undefined;
}

function exists(caller: Caller, chatId: string): boolean {
  const { world } = caller;
  const { type, ids } = partsOf(chatId);
  const [first, second, third] = ids;
  const reader = readerOf(caller);
  switch (type) {
    case ChatType.PAIR:
      // The chat with oneself holds the user's notes.
      return (first === reader && second === reader) || (first < second && isPairOf(caller, first, second));
    case ChatType.PROFILE:
      return first < second && isPairOf(caller, accountIdOf(first), accountIdOf(second));
    case ChatType.GROUP:
      return world.group.has(first);
    case ChatType.EVENT:
      return world.meeting.has(first);
    case ChatType.LECTURE:
      return world.session.get(second)?.orgId === first;
    case ChatType.VENDOR_USER:
      if (world.exhibitor.get(second)?.orgId !== first) return false;
      if (third !== reader) return isKnown(caller, third);
      return mayEnter(caller, first) && (hasPerk(world, second, 'vendorChat') || hasPerk(world, second, 'directCallV2'));
    case ChatType.VENDOR_ANON:
      return world.exhibitor.get(second)?.orgId === first && !!third && hasPerk(world, second, 'vendorChat', 'ANONYMOUS_USERS');
    case ChatType.ORGA:
      return world.event.has(first);
    case ChatType.POST:
      return world.post.get(second)?.orgId === first;
    default:
      return false;
  }
}

function isPairOf(caller: Caller, first: string, second: string): boolean {
  const reader = readerOf(caller);
  return [first, second].includes(reader) && isKnown(caller, first === reader ? second : first);
}

/** Whether these users may chat with an exhibitor, or call it. */
export function hasPerk({ exhibitor }: World, vendorId: string, perk: 'vendorChat' | 'directCallV2', users = 'REGISTERED_USERS'): boolean {
  const { isPublished, quota } = exhibitor.get(vendorId) ?? {};
  return !!isPublished && [users, 'REGISTERED_AND_ANONYMOUS_USERS'].includes(quota?.[perk] ?? 'NONE');
}

/** People know each other from an event, or in person. */
export function isKnown(caller: Caller, accountId: string): boolean {
  return isAcquainted(caller, accountId) || !!findFellow(caller, profileIdOf(accountId))?.accountId;
}

/** Whether somebody has the caller in the address book. */
function isContactOf(caller: Caller, accountId: string): boolean {
  return caller.world.contact.has(contactId(accountId, readerOf(caller)));
}

function haveChat(caller: Caller, accountId: string): boolean {
  return !!heldChat(caller.world, `PAIR-${[readerOf(caller), accountId].sort().join('-')}`);
}

/** Some people let only their contacts write to them, and those with whom they have a chat. */
export function isReachable(caller: Caller, accountId: string): boolean {
  const isOpen = caller.world.account.get(accountId)?.isReachableChat !== false;
  return isOpen || isContactOf(caller, accountId) || haveChat(caller, accountId);
}

/** From a group, a meeting or a chat, or as contacts. */
export function isAcquainted(caller: Caller, accountId: string): boolean {
  const { world } = caller;
  const reader = readerOf(caller);
  return (
    world.contact.has(contactId(reader, accountId)) ||
    isContactOf(caller, accountId) ||
    haveChat(caller, accountId) ||
    isGroupFellow(world.group.values(), reader, accountId) ||
    haveMeeting(world, reader, accountId)
  );
}

export function mayRead(caller: Caller, chatId: string): boolean {
  const { claims, world } = caller;
  const { type, ids } = partsOf(chatId);
  const [orgId, second, third] = ids;
  if (type === ChatType.LECTURE) {
    const session = world.session.get(second);
    // Discussions have theirs in any event: only the chat tells who is in the call.
    const hasChats = !!world.event.get(orgId)?.lectures?.isChatEnabled || hostsOf(session).length > 0;
    return hasChats && !!session?.commentChat && maySeeSession(caller, session);
  }
  if (type === ChatType.ORGA) return rightsOf(caller, orgId).isMember;
  if (type === ChatType.POST) return mayEnter(caller, orgId);
  if (type === ChatType.VENDOR_ANON && rightsOf(caller, orgId).isVisitor) return claims?.sessionId === third;
  return membersOf(world, chatId).includes(readerOf(caller));
}

/** The chats that the caller is in, without those of events that are closed for the caller. */
export function ownChats(caller: Caller): readonly Chat[] {
  const { account, world } = caller;
  return [...world.chat.values()].filter(({ id }) => membersOf(world, id).includes(account.id) && mayRead(caller, id));
}

/** Comments on a post can be switched off. */
export function isClosed({ world }: Caller, chatId: string): boolean {
  const { type, ids } = partsOf(chatId);
  return type === ChatType.POST && world.post.get(ids[1])?.isChatEnabled === false;
}

/** The messages that have reached a reader, with those that were deleted after that. */
export function receivedBy(reader: string, { messages }: Pick<Chat, 'messages'>): readonly Message[] {
  return messages.filter(({ hiddenFrom, missedBy }) => !hiddenFrom?.includes(reader) && !missedBy?.includes(reader));
}

/** A message that the caller may have read, also if it was deleted since. */
export function findMessage(caller: Caller, { messages }: Chat, blurbId: string): Message {
  const message = messages.find((it) => it.blurbId === blurbId);
  if (!message || message.hiddenFrom?.includes(readerOf(caller))) throw refuse('NOT_FOUND');
  return message;
}
