import type { AddressBookEntryJson } from '../../../src/repositories/contact/contact.api';
import { newsAddress } from '../accounts/accounts';
import { blockersOf } from '../accounts/blocks';
import { zoneOf } from '../accounts/own-account';
import { isKnown } from '../chats/chat-access';
import { addInvited } from '../contacts/contacts.calls';
import { contactId } from '../contacts/contacts.data';
import { findFellow } from '../people/people-access';
import { type Caller, refuse } from '../../server/protocol';
import { profileIdOf } from '../../records/event-access';
import { timeIn, translate } from '../../records/present';
import type { World } from '../../world';
import { mailIn, systemMails } from '../emails/system-mails';
import { isVoting } from './meeting-state';
import type { Meeting } from './meetings.data';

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

/** Sends the invitation by e-mail as well. */
export function inviteByEmail(caller: Caller, meeting: Meeting, accountIds: readonly string[]): void {
  const { account, backend, world } = caller;
  const { eventId, nameSource } = meeting;
  for (const id of accountIds) {
    const guest = world.account.get(id);
    const entered = world.contact.get(contactId(account.id, id))?.email;
    const to = guest ? newsAddress(guest) : (entered ?? findFellow(caller, profileIdOf(id))?.email);
    const { locale = 'EN_US' } = guest ?? account;
    const facts = whenAndWhere(world, meeting, locale, zoneOf(guest ?? account));
    const mail = mailIn(locale, systemMails.meeting(account.name, translate(caller)(nameSource), isVoting(meeting), facts));
    if (to && id !== account.id) backend.sendLink({ to, ...mail }, { actionType: 'EVENT', eventId, actionTarget: 'INVITATION' });
  }
}

/** Empty while the time is not settled. */
function whenAndWhere(world: World, meeting: Meeting, locale: string, zoneOfReader: string): string {
  const { orgId, orgSpotId, period, placeSource, place, address } = meeting;
  if (!period) return '';
  const say = translate({ world, language: locale }, orgId);
  const spot = world.spot.get(orgSpotId ?? '');
  return [timeIn(world, orgId, locale, period, zoneOfReader), say(spot?.nameSource ?? placeSource), place, address]
    .filter(Boolean)
    .join(', ');
}
