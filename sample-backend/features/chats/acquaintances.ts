import type { PersonJson } from '../../../src/repositories/org-profile/person';
import type { Caller } from '../../server/protocol';
import { accountJson } from '../accounts/own-account';
import { showPerson } from '../people/people-access';
import type { Person } from '../people/people.data';
import { isKnown, mayRead, readerOf, receivedBy } from './chat-access';
import { membersOf } from './chat-members';
import type { Chat } from './chats.data';
import { profileIdOf } from '../../records/event-access';

/** Name and picture of somebody who need not be in an event with the caller. Chats keep them when one of the two leaves it, or it ends. */
export function findAcquaintance(caller: Caller, accountId: string): (PersonJson & Pick<Person, 'email'>) | undefined {
  const { backend, world } = caller;
  if (accountId !== readerOf(caller) && !isKnown(caller, accountId) && !isInChatOf(caller, accountId)) return undefined;
  const profileId = profileIdOf(accountId);
  const account = world.account.get(accountId);
  if (!account) {
    const person = [...world.person.values(), ...world.formerPerson.values()].find((it) => it.profileId === profileId);
    return person && showPerson(caller, person, 'list');
  }
  const { firstName, lastName, photo } = accountJson(backend, account);
  return { profileId, accountId, mtime: 0, firstName: firstName ?? '', lastName: lastName ?? '', photo, isRegistered: true };
}

/** Whether the caller reads a chat that the other is in, or has written in. */
function isInChatOf(caller: Caller, id: string): boolean {
  const { world } = caller;
  // Some chats have thousands of messages, of which hardly any are theirs.
  const hasWritten = ({ messages }: Chat) =>
    receivedBy(readerOf(caller), { messages: messages.filter(({ accountId }) => accountId === id) }).length > 0;
  return [...world.chat.values()].some((it) => (membersOf(world, it.id).includes(id) || hasWritten(it)) && mayRead(caller, it.id));
}
