import type { JoinOrgAuthJson } from '../src/repositories/organization/organization.api';
import { localeOf, only, present, rightsOf } from './entities';
import type { Exhibitor } from './exhibitors';
import { Caller, refuse, Refusal } from './protocol';

/** How much of an exhibitor is sent: what lists show, what its page shows, or also what its admins edit. */
export type ExhibitorLevel = 'list' | 'page' | 'source';

const listFields = [
  ...['vendorId', 'mtime', 'nameSource', 'subtitleSource', 'photo', 'backgroundImage', 'vendor', 'sponsor', 'hasVipSpot'],
  ...['country', 'hall', 'booth', 'marks', 'isPublished'],
];
const sourceFields = ['adminNameSource', 'admins', 'staffPending', 'perks', 'isSelfSelect', 'locale', 'customData', 'extId'];

/** The exhibitors that the caller may see. Those that are not published are for organisers and the exhibitor's own admins. */
export function visibleExhibitors(caller: Caller, orgId: string, auth?: JoinOrgAuthJson): readonly Exhibitor[] {
  if (!mayEnter(caller, orgId, auth)) throw refuse('FORBIDDEN');
  return [...caller.world.exhibitor.values()].filter((it) => it.orgId === orgId && (it.isPublished || mayEdit(caller, it)));
}

/** One of them. */
export function visibleExhibitor(caller: Caller, orgId: string, vendorId: string, auth?: JoinOrgAuthJson): Exhibitor {
  const exhibitor = caller.world.exhibitor.get(vendorId);
  if (exhibitor?.orgId !== orgId) throw refuse('NOT_FOUND');
  if (mayEdit(caller, exhibitor)) return exhibitor;
  if (!mayEnter(caller, orgId, auth)) throw refuse('FORBIDDEN');
  if (!exhibitor.isPublished) throw refuse('NOT_FOUND');
  return exhibitor;
}

export function mayEdit(caller: Caller, { orgId, admins }: Exhibitor): boolean {
  return rightsOf(caller, orgId).isOrganiser || !!admins?.includes(caller.claims?.accountId ?? '');
}

/** Members, visitors without an account, and who is about to join. */
function mayEnter(caller: Caller, orgId: string, auth: JoinOrgAuthJson = {}): boolean {
  const { claims, world, backend } = caller;
  const isVisitor = claims?.sub === 'anon' && claims.orgId === orgId;
  if (isVisitor || rightsOf(caller, orgId).isMember) return true;
  if (auth.conferenceCode) return world.conferenceCode.get(auth.conferenceCode)?.orgId === orgId;
  try {
    return !!auth.hyperlink && backend.links.read(auth.hyperlink, 'ORG_INVITE').action.orgId === orgId;
  } catch (error) {
    if (error instanceof Refusal) return false;
    throw error;
  }
}

const isSent: Readonly<Record<ExhibitorLevel, (field: string) => boolean>> = {
  list: (field) => listFields.includes(field),
  page: (field) => !sourceFields.includes(field),
  source: () => true,
};

export function showExhibitor(caller: Caller, { visits, ...exhibitor }: Exhibitor, level: ExhibitorLevel): Exhibitor {
  const shown = present(only(exhibitor, isSent[level]), localeOf(caller), level === 'source');
  if (level === 'list') return shown;
  const accountId = caller.claims?.accountId ?? '';
  const { rating, isInLeadList } = visits?.[accountId] ?? {};
  // What a package allows in numbers is between the exhibitor and the organisers.
  const quota = mayEdit(caller, exhibitor) ? exhibitor.quota : { ...exhibitor.quota, products: null, markLimits: null };
  return { ...shown, quota, rating: { own: rating }, isInLeadList, iAmAdmin: !!exhibitor.admins?.includes(accountId) };
}
