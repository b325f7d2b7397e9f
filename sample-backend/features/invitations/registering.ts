import { recordsIn } from '../../records/entities';
import { changed } from '../../records/present';
import type { Caller } from '../../server/protocol';
import type { Account } from '../../world';
import { emailsOf, normalizedEmail, ownerOfEmail } from '../accounts/accounts';
import { fullName, member, type Named, type Person } from '../people/people.data';
import { memberId } from '../../records/event-access';
import type { Invite } from './invitations.data';

/** The invitation that an account has to an event, if any. */
export function invitationTo({ world }: Caller, orgId: string, account: Account): Invite | undefined {
  return recordsIn(world.invite, orgId).find(({ email }) => emailsOf(account).includes(email));
}

/**
 * The name by which organisers know somebody who has not said theirs yet: that of the given records, else of their invitation, else of their
 * registration.
 */
export function listedName(caller: Caller, orgId: string, account: Account, ...records: readonly (Named | undefined)[]): string {
  const registration = recordsIn(caller.world.booking, orgId).find(({ email }) => emailsOf(account).includes(normalizedEmail(email ?? '')));
  const names = [...records, invitationTo(caller, orgId, account), registration].map((it) => fullName(it ?? {}));
  return names.map((it) => it.trim()).find(Boolean) ?? '';
}

/** What organisers have entered about an invited person, for the profile in the event. What the account says about itself goes before it. */
export function asInvited(caller: Caller, orgId: string, account: Account): Partial<Person> {
  const invite = invitationTo(caller, orgId, account);
  if (!invite) return {};
  const { category, isVip, jobTitle, companyName, location, website, ticket } = invite;
  return {
    ...{ isVip, tickets: ticket ? [ticket] : [] },
    ...(category && { category }),
    ...(website && !account.website && { website }),
    ...(jobTitle && !account.jobTitle && { jobTitleSource: { EN_US: jobTitle } }),
    ...(companyName && !account.companyName && { companyNameSource: { EN_US: companyName } }),
    ...(location && !account.location && { locationSource: { EN_US: location } }),
  };
}

/** The invited person is in the event now. */
export function register(caller: Caller, orgId: string, account: Account): void {
  const invite = invitationTo(caller, orgId, account);
  if (!invite) return;
  const tickets = invite.ticket ? [invite.ticket] : [];
  caller.world.invite.set(invite.id, changed(invite, { status: 'REGISTERED', tickets }) as Invite);
}

/** Whoever is in the event already, as with a join code, is not waited for. */
export function registerMember(caller: Caller, { orgId, email, status }: Invite): void {
  const account = status === 'REGISTERED' ? undefined : ownerOfEmail(caller.backend, email);
  if (account && caller.world.person.has(memberId(orgId, account.id))) register(caller, orgId, account);
}

/** Makes an invited person a member of the event, without being asked. Returns whether that is possible: whether there is an account. */
export function letIn(caller: Caller, { orgId, email }: Invite): boolean {
  const account = ownerOfEmail(caller.backend, email);
  if (!account) return false;
  if (!caller.world.person.has(memberId(orgId, account.id))) {
    const name = account.name || listedName(caller, orgId, account);
    caller.backend.save('person', member(orgId, { ...account, name }, { isFirstRun: true, ...asInvited(caller, orgId, account) }));
    caller.backend.channels.tell(account.id, { type: 'FILOFAX_CHANGE', data: {} });
  }
  register(caller, orgId, account);
  return true;
}
