import { searchText } from '../../../src/core/values/search-text';
import { recordsIn } from '../../records/entities';
import { only } from '../../records/present';
import type { Caller } from '../../server/protocol';
import type { Account, World } from '../../world';
import { emailsOf, newsAddress, normalizedEmail } from '../accounts/accounts';
import { ticketOf } from '../tickets/joining-ticket';
import { fullName, type Person } from './people.data';
import { mailIn, systemMails } from '../emails/system-mails';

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

/** Whether the caller could be this speaker, who has no account: they have the same name. That proves nothing, as everybody chooses theirs. */
export function isNamesake({ claims, world }: Caller, speaker: Person): boolean {
  if (!speaker.isPhony || !speaker.isSpeaker || !speaker.isPublished) return false;
  const name = world.account.get(claims?.accountId ?? '')?.name;
  return !!name && searchText(name) === searchText(fullName(speaker));
}

/** The caller says to be this speaker. The organisers agree by entering the caller's address. */
export function claim({ account, backend, world }: Caller, speaker: Person): void {
  const { orgId, profileId, claimedBy = [] } = speaker;
  world.person.set(speaker.id, { ...speaker, claimedBy: [...claimedBy, account.id] });
  for (const id of world.event.get(orgId)?.admins ?? []) {
    const admin = world.account.get(id);
    const to = newsAddress(admin);
    const mail = mailIn(admin?.locale, systemMails.speaker(account.email, fullName(speaker)));
    if (to) backend.sendLink({ to, ...mail }, { actionType: 'ORG_PROFILE', orgId, profileId, actionTarget: 'PROFILE' });
  }
}

/** A participant's profile with what the organisers have entered of them as a speaker. */
export function asSpeaker(speaker: Person, held: Person): Person {
  return { ...speaker, ...filled(held), isSpeaker: true };
}

/** Without what is empty, so that a speaker keeps what the organisers have entered. */
function filled<T extends object>(record: T): T {
  const isEmpty = (value: unknown) => value === '' || (typeof value === 'object' && !Object.keys(value ?? {}).length);
  return only(record, (field) => !isEmpty(Reflect.get(record, field)));
}

/** The profile of an account takes the place of an entered speaker, also in sessions and at exhibitors. */
export function takePlaceOf({ backend, world }: Pick<Caller, 'backend' | 'world'>, speaker: Person, profileId: string): void {
  const renamed = <T>(record: T) =>
    JSON.parse(JSON.stringify(record), (_, value: unknown) => (value === speaker.profileId ? profileId : value)) as T;
  const names = (record: object) => JSON.stringify(record).includes(JSON.stringify(speaker.profileId));
  for (const it of recordsIn(world.session, speaker.orgId).filter(names)) backend.save('session', renamed(it));
  for (const it of recordsIn(world.exhibitor, speaker.orgId).filter(names)) backend.save('exhibitor', renamed(it));
  backend.remove('person', speaker);
}
