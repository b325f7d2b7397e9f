import type { PersonJson } from '../../../src/repositories/org-profile/person';
import type { Caller } from '../../server/protocol';
import { accountJson } from '../accounts/own-account';
import { showPerson } from '../people/people-access';
import type { Person } from '../people/people.data';
import { isKnown, mayRead, readerOf, receivedBy } from './chat-access';
import { membersOf } from './chat-members';

/** Name and picture of somebody who need not be in an event with the caller. Chats keep them when one of the two leaves it, or it ends. */
export function findAcquaintance(caller: Caller, id: string): (PersonJson & Pick<Person, 'email'>) | undefined {
  const { backend, world } = caller;
  if (id !== readerOf(caller) && !isKnown(caller, id) && !isInChatOf(caller, id)) return undefined;
  const account = world.account.get(id);
  if (!account) {
    const person = [...world.person.values(), ...world.formerPerson.values()].find((it) => it.profileId === id);
    return person && showPerson(caller, person, 'list');
  }
  const { firstName, lastName, photo } = accountJson(backend, account);
  return { profileId: id, accountId: id, mtime: 0, firstName: firstName ?? '', lastName: lastName ?? '', photo, isRegistered: true };
}

/** Whether the caller reads a chat that the other is in, or has written in. */
function isInChatOf(caller: Caller, id: string): boolean {
  const { world } = caller;
  const reader = readerOf(caller);
  const names = (chat: Parameters<typeof receivedBy>[1]) =>
    membersOf(world, chat.id).includes(id) || receivedBy(reader, chat).some(({ accountId }) => accountId === id);
  return [...world.chat.values()].some((chat) => names(chat) && mayRead(caller, chat.id));
}
