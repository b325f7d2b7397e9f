import type { AddressBookEntryJson } from '../../../src/repositories/contact/contact.api';
import { blockersOf } from '../accounts/blocks';
import { isKnown } from '../chats/chat-access';
import { addInvited } from '../contacts/contacts.calls';
import { type Caller, refuse } from '../../server/protocol';

/**
 * The accounts of the people whom the caller invites. Somebody without an account is invited by e-mail, and gets into the caller's address
 * book. Who has blocked the caller gets no invitation.
 */
export function inviteesOf(caller: Caller, entries: readonly AddressBookEntryJson[]): readonly string[] {
  const { account, world } = caller;
  const ids = entries.map((entry) => {
    if (!entry.accountId) return addInvited(caller, entry);
    if (entry.accountId !== account.id && !isKnown(caller, entry.accountId)) throw refuse('NOT_FOUND');
    return entry.accountId;
  });
  const blockers = blockersOf(world, account.id);
  return [...new Set(ids)].filter((id) => !blockers.includes(id));
}
