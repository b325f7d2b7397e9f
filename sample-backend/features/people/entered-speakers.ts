import { searchText } from '../../../src/core/values/search-text';
import { recordsIn } from '../../records/entities';
import type { Caller } from '../../server/protocol';
import type { Account, World } from '../../world/world';
import { emailsOf, normalizedEmail } from '../accounts/accounts';
import { ticketOf } from '../events/event-access';
import type { Person } from './people.data';

/** The speaker whom organisers have entered with an e-mail address of the account. Undefined if the account has the speaker's profile already. */
export function enteredSpeaker({ person }: World, orgId: string, account: Account): Person | undefined {
  const emails = emailsOf(account);
  return recordsIn(person, orgId).find((it) => it.isPhony && emails.includes(normalizedEmail(it.email ?? '')));
}

/** Whether the caller may join the event without an invitation: with a ticket, or as a speaker. */
export function isExpected(caller: Caller, orgId: string): boolean {
  const account = caller.world.account.get(caller.claims?.accountId ?? '');
  return !!ticketOf(caller, orgId) || !!(account && enteredSpeaker(caller.world, orgId, account));
}

/** Whether the caller may be this speaker, who has no account: they have the same name. */
export function isNamesake({ claims, world }: Caller, { isPhony, isSpeaker, isPublished, firstName, lastName }: Person): boolean {
  if (!isPhony || !isSpeaker || !isPublished) return false;
  const name = world.account.get(claims?.accountId ?? '')?.name;
  return !!name && searchText(name) === searchText(`${firstName ?? ''} ${lastName ?? ''}`.trim());
}

/** The caller's own profile takes the place of an entered speaker, also in sessions and at exhibitors. */
export function takePlaceOf({ account, backend, world }: Caller, speaker: Person): void {
  const renamed = <T>(record: T) =>
    JSON.parse(JSON.stringify(record), (_, value: unknown) => (value === speaker.profileId ? account.id : value)) as T;
  const names = (record: object) => JSON.stringify(record).includes(JSON.stringify(speaker.profileId));
  for (const it of recordsIn(world.session, speaker.orgId).filter(names)) backend.save('session', renamed(it));
  for (const it of recordsIn(world.exhibitor, speaker.orgId).filter(names)) backend.save('exhibitor', renamed(it));
  backend.remove('person', speaker);
}
