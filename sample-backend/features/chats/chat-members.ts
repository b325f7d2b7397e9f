import { ChatId, ChatType } from '../../../src/core/ids/chat-id';
import { hostsOf } from '../programme/discussions.data';
import type { Memberships } from './chats.data';
import { shownMembers } from './groups.data';
import { accountIdOf, profileIdOf } from '../../records/event-access';

/** The kind of a chat, and the ids that it is built from. */
export function partsOf(chatId: string): { readonly type?: ChatType; readonly ids: readonly [string, string, string] } {
  const [name, first = '', second = '', third = ''] = chatId.split('-');
  return { type: ChatType.getValueOrUndefined(name), ids: [first, second, third] };
}

/** The chat between the profiles of two people, if the given one is that of their accounts. */
export function profileChatOf(chatId: string): string | undefined {
  const { type, ids } = partsOf(chatId);
  return type === ChatType.PAIR ? `${ChatId.fromProfileId(profileIdOf(ids[0]), profileIdOf(ids[1]))}` : undefined;
}

/** The other way round. */
export function accountChatOf(chatId: string): string | undefined {
  const { type, ids } = partsOf(chatId);
  return type === ChatType.PROFILE ? `${ChatId.fromPairId(accountIdOf(ids[0]), accountIdOf(ids[1]))}` : undefined;
}

/** The accounts whose chat it is. Of a session these are its host and the people who have a seat, of an event its organisers. */
export function membersOf(world: Memberships, chatId: string): readonly string[] {
  const { type, ids } = partsOf(chatId);
  const [first, second, third] = ids;
  switch (type) {
    case ChatType.PAIR:
      return [...new Set([first, second])];
    case ChatType.PROFILE:
      return [accountIdOf(first), accountIdOf(second)];
    case ChatType.GROUP:
      return world.group.get(first)?.members ?? [];
    case ChatType.EVENT:
      return Object.keys(world.meeting.get(first)?.rsvp ?? {});
    case ChatType.LECTURE:
      return [...new Set([...hostsOf(world.session.get(second)), ...seatedIn(world, second)])];
    case ChatType.VENDOR_USER:
      return [...new Set([third, ...staffOf(world, second)])];
    case ChatType.VENDOR_ANON:
      return staffOf(world, second);
    case ChatType.ORGA:
      return world.event.get(first)?.admins ?? [];
    default:
      return [];
  }
}

/** The same as somebody sees them, who does not learn who has blocked them. */
export function membersFor(world: Memberships, chatId: string, reader: string): readonly string[] {
  const { type, ids } = partsOf(chatId);
  const group = type === ChatType.GROUP && world.group.get(ids[0]);
  return group ? shownMembers(group, reader) : membersOf(world, chatId);
}

function seatedIn({ seat }: Memberships, eventId: string): readonly string[] {
  return [...seat.values()].flatMap((it) => (it.eventId === eventId && it.state === 'ENROLLED' ? accountIdOf(it.profileId) : []));
}

function staffOf({ exhibitor }: Memberships, vendorId: string): readonly string[] {
  const { staff, admins } = exhibitor.get(vendorId) ?? {};
  return [...new Set([...(staff ?? []).map(accountIdOf), ...(admins ?? [])])];
}
