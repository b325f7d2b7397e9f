import type { JoinOrgAuthJson, OrganizationJson } from '../../../src/repositories/organization/organization.api';
import type { EntityRecord } from '../../records/entities';
import { personId } from '../people/people.data';
import { Caller, refuse } from '../../server/protocol';

/** The caller's roles in an event. Visitors have no account, and enter by a link. An edit link gives none of these roles. */
export function rightsOf(caller: Caller, orgId: string) {
  const { claims, world } = caller;
  const accountId = hasOnlyEditLink(caller) ? undefined : claims?.accountId;
  const isPlatformAdmin = !!accountId && !!world.account.get(accountId)?.isPlatformAdmin;
  const isOrganiser = isPlatformAdmin || (!!accountId && !!world.event.get(orgId)?.admins?.includes(accountId));
  const isMember = isOrganiser || (!!accountId && world.person.has(personId(orgId, accountId)));
  return { isOrganiser, isMember, isVisitor: claims?.sub === 'anon' && claims.orgId === orgId };
}

export function checkOrganiser(caller: Caller, orgId: string): void {
  if (!rightsOf(caller, orgId).isOrganiser) throw refuse('FORBIDDEN');
}

/** Whether the caller may see the event's people and content. */
export function mayEnter(caller: Caller, orgId: string): boolean {
  const { isMember, isVisitor } = rightsOf(caller, orgId);
  return isMember || isVisitor;
}

/** The caller has come by an edit link, and is not logged in. */
export function hasOnlyEditLink({ claims }: Caller): boolean {
  return claims?.sub === 'edit';
}

/** What the caller's edit link is for. A logged-in user keeps the account's token, which then names it as well. */
export function editLinkOf(caller: Caller): { readonly orgId?: string; readonly editScope?: readonly string[] } | undefined {
  const { claims } = caller;
  if (claims?.org?.kind === 'edit') return claims.org;
  return hasOnlyEditLink(caller) ? claims : undefined;
}

/** An event with a join code needs no tickets. */
export function isOpenToAll({ conferenceCode }: Caller['world'], orgId: string): boolean {
  return [...conferenceCode.values()].some((it) => it.orgId === orgId);
}

/** The event itself: public ones are open to everybody, also before the login, and the others also to those with an edit link. */
export function findEvent(caller: Caller, orgId: string): EntityRecord<OrganizationJson> {
  const event = caller.world.event.get(orgId);
  if (!event) throw refuse('NOT_FOUND');
  if (!event.isPublic && !mayEnter(caller, orgId) && editLinkOf(caller)?.orgId !== orgId) throw refuse('FORBIDDEN');
  return event;
}

/** In the texts of spreadsheets. */
export function mainLocale({ world }: Caller, orgId: string) {
  return world.event.get(orgId)?.locales?.[0] ?? 'EN_US';
}

/** The event that an access code or an invitation opens, and the invitation's owner. */
export function invitationOf({ world, backend }: Caller, { conferenceCode, hyperlink }: JoinOrgAuthJson) {
  if (conferenceCode) return { orgId: world.conferenceCode.get(conferenceCode)?.orgId };
  const { orgId, ownerEmail } = hyperlink ? backend.links.read(hyperlink, 'ORG_INVITE').action : {};
  return { orgId, ownerEmail };
}
