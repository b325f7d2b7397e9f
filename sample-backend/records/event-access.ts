import { openingDate } from '../../src/repositories/organization/opening-date';
import type { JoinOrgAuthJson, OrganizationJson } from '../../src/repositories/organization/organization.api';
import { clock } from '../server/clock';
import { type Caller, refuse } from '../server/protocol';
import { hasExpired } from '../server/tokens';
import type { EntityRecord } from './entities';
import { type Translate, translate } from './present';

/**
 * The caller's roles in an event. Visitors have no account, and enter by a link. An edit link gives none of these roles, and only organisers
 * have one while the event is closed.
 */
export function rightsOf(caller: Caller, orgId: string) {
  const isOrganiser = organises(caller, orgId);
  const isInside = isOrganiser || (belongsTo(caller, orgId) && isOpenFor(caller, orgId));
  const isVisitor = caller.claims?.sub === 'anon';
  return { isOrganiser, isMember: isInside && !isVisitor, isVisitor: isInside && isVisitor };
}

function organises(caller: Caller, orgId: string): boolean {
  const { account, event } = caller.world;
  const id = callerId(caller);
  return !!id && (!!account.get(id)?.isPlatformAdmin || !!event.get(orgId)?.admins?.includes(id));
}

function callerId(caller: Caller): string | undefined {
  return hasOnlyEditLink(caller) ? undefined : caller.claims?.accountId;
}

/** Whether the event is one of the caller's, who may not be let in yet, or no longer. */
export function belongsTo(caller: Caller, orgId: string): boolean {
  const { claims, world } = caller;
  if (claims?.sub === 'anon') return claims.orgId === orgId;
  return organises(caller, orgId) || world.person.has(memberId(orgId, callerId(caller) ?? ''));
}

/** Some tickets and categories open an event earlier. */
function isOpenFor(caller: Caller, orgId: string): boolean {
  const { claims, world } = caller;
  const event = world.event.get(orgId);
  if (!event || event.isDisabled) return false;
  const { tickets, category } = world.person.get(memberId(orgId, callerId(caller) ?? '')) ?? {};
  const pass = { tickets: claims?.tickets ?? tickets ?? [], category: category ?? undefined };
  const { earliest } = openingDate(event.openingDate ?? undefined, orgId);
  return earliest(pass, event.timezone ?? 'UTC').getTime() <= clock.now();
}

export function checkOrganiser(caller: Caller, orgId: string): void {
  if (!rightsOf(caller, orgId).isOrganiser) throw refuse('FORBIDDEN');
}

/** Whether the caller may see the event's people and content, and write there. */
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
  if (claims?.org?.kind === 'edit') return hasExpired(claims.org) ? undefined : claims.org;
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
  if (!event.isPublic && !belongsTo(caller, orgId) && editLinkOf(caller)?.orgId !== orgId) throw refuse('FORBIDDEN');
  return event;
}

export function mainLocale({ world }: Caller, orgId: string) {
  return world.event.get(orgId)?.locales?.[0] ?? 'EN_US';
}

/** What readers of the event's main language get of a text, for sheets and tables that show it in that one. */
export function mainText(caller: Caller, orgId: string): Translate {
  return translate({ world: caller.world, language: mainLocale(caller, orgId) }, orgId);
}

/** The event that an access code or an invitation opens, and the only address that it is for, if any. */
export function invitationOf({ world, backend }: Caller, { conferenceCode, hyperlink }: JoinOrgAuthJson) {
  if (conferenceCode) return { orgId: world.conferenceCode.get(conferenceCode)?.orgId };
  if (!hyperlink) return {};
  const { action, options } = backend.links.read(hyperlink, 'ORG_INVITE');
  const { orgId, ownerEmail } = action;
  if (!options.invite) return { orgId, ownerEmail };
  const invite = world.invite.get(options.invite);
  if (!invite) throw refuse('HYPERLINK_EXPIRED');
  return { orgId, ownerEmail: invite.email };
}

const ofProfile = 'Prf';

/** An account has the same profile in all events. Its id is not the account's, so that nothing can take one for the other. */
export function profileIdOf(accountId: string): string {
  return accountId + ofProfile;
}

/** Empty if the id is not that of a profile. A speaker whom organisers have entered has no account, so that nobody has the id. */
export function accountIdOf(profileId: string): string {
  return profileId.endsWith(ofProfile) ? profileId.slice(0, -ofProfile.length) : '';
}

export function personId(orgId: string, profileId: string): string {
  return `${orgId}-${profileId}`;
}

/** The id of an account's person in an event. */
export function memberId(orgId: string, accountId: string): string {
  return personId(orgId, profileIdOf(accountId));
}
