/*
 * Lets an account enter an event and stores its person record there. Members get in, as do holders
 * of a ticket for one of their addresses and people with a code or an invitation; a disabled event
 * admits organisers only.
 */
import type { JoinOrgAuthJson } from '../../src/repositories/organization/organization.api';
import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { emailsOf } from '../accounts';
import { localeOf, present, rightsOf } from '../entities';
import { enterEvent } from '../own-account';
import { member, personId } from '../people';
import { Caller, on, refuse } from '../protocol';

function isInvited({ account, world, backend }: Caller, orgId: string, { hyperlink, conferenceCode }: JoinOrgAuthJson): boolean {
  // A code decides alone: if it is wrong, a hyperlink sent with it is not looked at.
  if (conferenceCode) return world.conferenceCode.get(conferenceCode)?.orgId === orgId;
  if (!hyperlink) return false;
  const { action } = backend.links.read(hyperlink, 'ORG_INVITE');
  // An invitation with an `ownerEmail` counts only for an account that has this address.
  return action.orgId === orgId && (!action.ownerEmail || emailsOf(account).includes(action.ownerEmail));
}

on(orgProfileApi.join, ['LOGIN'], ({ orgId, auth }, caller) => {
  const { account, world, backend } = caller;
  const event = world.event.get(orgId);
  if (!event) return refuse('NOT_FOUND');
  const { isMember, isOrganiser } = rightsOf(caller, orgId);
  const ticket = [...world.ticket.values()].find((it) => it.orgId === orgId && emailsOf(account).includes(it.email ?? ''));
  if (event.isDisabled && !isOrganiser) return refuse('FORBIDDEN');
  if (!isMember && !ticket && !isInvited(caller, orgId, auth)) return refuse('FORBIDDEN');

  const held = world.person.get(personId(orgId, account.id)) ?? member(orgId, account);
  // Joining again keeps the record and adds what is new: held tickets A and B and a ticket with B
  // and C give A, B and C.
  const person = { ...held, tickets: [...new Set([...(held.tickets ?? []), ...(ticket?.tickets ?? [])])] };
  world.person.set(person.id, person);
  if (ticket) world.ticket.set(ticket.id, { ...ticket, isUsed: true });
  world.account.set(account.id, { ...account, ...enterEvent(account, orgId), lastJoinedOrgId: orgId });
  backend.channels.tell(account.id, { type: 'FILOFAX_CHANGE', data: {} });
  return { profile: present(person, localeOf(caller), true) };
});
