import { customFieldTypes } from '../../../src/repositories/organization/custom-field/custom-field.api';
import type { JoinOrgAuthJson } from '../../../src/repositories/organization/organization.api';
import { recordIn, recordsIn } from '../../records/entities';
import { accountIdOf, editLinkOf, hasOnlyEditLink, invitationOf, mayEnter, profileIdOf, rightsOf } from '../../records/event-access';
import { isExpected } from '../people/entered-speakers';
import { withEdit } from './edit-links';
import type { Exhibitor } from './exhibitors.data';
import { viewsOf } from './views.data';
import { averageRating } from '../../records/average-rating';
import { renderMarkdown } from '../../records/markdown';
import { only, present } from '../../records/present';
import { type Caller, Refusal, refuse } from '../../server/protocol';

/** How much of an exhibitor is sent: what lists show, what its page shows, or also what its admins edit. */
type ExhibitorLevel = 'list' | 'page' | 'source';

const listFields = [
  ...['vendorId', 'mtime', 'nameSource', 'subtitleSource', 'photo', 'backgroundImage', 'vendor', 'sponsor', 'hasVipSpot'],
  ...['country', 'hall', 'booth', 'marks', 'isPublished'],
];
/** On an exhibitor's page, these are for those who may edit it. */
const editorFields = ['admins', 'staffPending'];
const sourceFields = ['adminNameSource', 'perks', 'isSelfSelect', 'locale', 'customData', 'extId', 'form', 'needsApproval'];

/** The exhibitors that the caller may see. Those that are not published are for organisers and the exhibitor's own admins. */
export function visibleExhibitors(caller: Caller, orgId: string, auth?: JoinOrgAuthJson): readonly Exhibitor[] {
  const isInside = mayLookAround(caller, orgId, auth);
  const visible = recordsIn(caller.world.exhibitor, orgId).filter((it) => (isInside && it.isPublished) || mayEdit(caller, it));
  // An exhibitor's admins need not take part in the event.
  if (!isInside && !visible.length) throw refuse('FORBIDDEN');
  return visible;
}

/** One exhibitor that the caller may see. */
export function visibleExhibitor(caller: Caller, orgId: string, vendorId: string, auth?: JoinOrgAuthJson): Exhibitor {
  const exhibitor = recordIn(caller.world.exhibitor, orgId, vendorId);
  if (mayEdit(caller, exhibitor)) return exhibitor;
  if (!mayLookAround(caller, orgId, auth)) throw refuse('FORBIDDEN');
  if (!exhibitor.isPublished) throw refuse('NOT_FOUND');
  return exhibitor;
}

/** Its admins, the organisers, and who has come by its edit link. */
export function mayEdit(caller: Caller, exhibitor: Exhibitor): boolean {
  return isLinkedTo(caller, exhibitor) || mayChooseAdmins(caller, exhibitor);
}

/** Its admins and the organisers. An edit link is not enough, as it can be passed on, and expires. */
export function mayChooseAdmins(caller: Caller, exhibitor: Exhibitor): boolean {
  if (hasOnlyEditLink(caller)) return false;
  return rightsOf(caller, exhibitor.orgId).isOrganiser || !!exhibitor.admins?.includes(caller.claims?.accountId ?? '');
}

/** Whether the account is an admin of the exhibitor, or the caller's own and has its edit link. */
export function isAdmin(caller: Caller, exhibitor: Exhibitor, accountId: string): boolean {
  return !!exhibitor.admins?.includes(accountId) || (accountId === caller.claims?.accountId && isLinkedTo(caller, exhibitor));
}

function isLinkedTo(caller: Caller, { orgId, vendorId }: Exhibitor): boolean {
  const link = editLinkOf(caller);
  return link?.orgId === orgId && !!link.editScope?.includes(vendorId);
}

/** Those who edit an exhibitor know its other admins, and whom it has invited to its staff. */
export function isColleague(caller: Caller, accountId: string): boolean {
  return [...caller.world.exhibitor.values()].some(
    (it) => [it.admins, it.staffPending].some((ids) => ids?.includes(accountId)) && mayEdit(caller, it),
  );
}

/** Whether the caller may read what the pages of exhibitors are made of, such as the event's marks. Who edits one need not take part. */
export function mayReadPages(caller: Caller, orgId: string): boolean {
  return mayEnter(caller, orgId) || recordsIn(caller.world.exhibitor, orgId).some((it) => mayEdit(caller, it));
}

/**
 * Whether somebody is on the staff of an exhibitor that the caller may edit, or has visited one of which the caller is an admin, or says to
 * work there.
 */
export function isSeenByOwn(caller: Caller, orgId: string, profileId: string): boolean {
  const isPending = ({ staffPending }: Exhibitor) => staffPending?.includes(accountIdOf(profileId));
  const hasVisited = (exhibitor: Exhibitor) => viewsOf(caller.world, exhibitor).some((it) => it.profileId === profileId);
  return recordsIn(caller.world.exhibitor, orgId).some(
    (it) => mayEdit(caller, it) && (it.staff?.includes(profileId) || (mayChooseAdmins(caller, it) && (isPending(it) || hasVisited(it)))),
  );
}

/** Whether somebody has edited an exhibitor of the event by its edit link. */
export function hasUsedEditLink({ world }: Caller, orgId: string, accountId: string): boolean {
  return recordsIn(world.exhibitor, orgId).some(({ form }) => form?.editor === accountId);
}

/** Refuses callers who may not edit the exhibitor. */
export function editable(caller: Caller, orgId: string, vendorId: string): Exhibitor {
  const exhibitor = visibleExhibitor(caller, orgId, vendorId);
  if (!mayEdit(caller, exhibitor)) throw refuse('FORBIDDEN');
  return exhibitor;
}

/** Refuses callers who have no more than its edit link, too: they learn nothing of its visitors, and meet nobody in its name. */
export function administered(caller: Caller, orgId: string, vendorId: string): Exhibitor {
  const exhibitor = visibleExhibitor(caller, orgId, vendorId);
  if (!mayChooseAdmins(caller, exhibitor)) throw refuse('FORBIDDEN');
  return exhibitor;
}

/** Also true for a caller who is expected, or has an invitation or a code, and has not joined yet. */
function mayLookAround(caller: Caller, orgId: string, auth: JoinOrgAuthJson = {}): boolean {
  try {
    return mayEnter(caller, orgId) || (auth.orgId === orgId && isExpected(caller, orgId)) || invitationOf(caller, auth).orgId === orgId;
  } catch (error) {
    if (error instanceof Refusal) return false;
    throw error;
  }
}

/** Says of an exhibitor's answers whether the caller may not see them: some questions organisers answer for themselves. */
export function isHiddenFrom(caller: Caller, orgId: string): (answer: { readonly customId?: string }) => boolean {
  if (rightsOf(caller, orgId).isOrganiser) return () => false;
  const questions = caller.world.event.get(orgId)?.customFields?.filter(({ type }) => customFieldTypes[type][0] === 'vendorOrgAdmin');
  return ({ customId }) => !!questions?.some((it) => it.customId === customId);
}

export function showExhibitor(
  caller: Caller,
  { visits, answerFiles: _, staffToConfirm: __, ...stored }: Exhibitor,
  level: ExhibitorLevel,
): Exhibitor {
  const exhibitor = level === 'source' && !mayChooseAdmins(caller, stored) ? withEdit(stored) : stored;
  const isEditor = mayEdit(caller, exhibitor);
  const isSent = {
    list: (field: string) => listFields.includes(field),
    page: (field: string) => !sourceFields.includes(field) && (isEditor || !editorFields.includes(field)),
    source: () => true,
  }[level];
  const fields = present(only(exhibitor, isSent), caller, level === 'source', exhibitor.orgId);
  const shown = { ...fields, mapRef: mapRefOf(caller, exhibitor) };
  if (level === 'list') return shown;
  const isHidden = isHiddenFrom(caller, exhibitor.orgId);
  const accountId = caller.claims?.accountId ?? '';
  const { rating, isInLeadList } = visits?.[profileIdOf(accountId)] ?? {};
  // Only the exhibitor and the organisers see the limits of its package.
  const quota = isEditor ? exhibitor.quota : { ...exhibitor.quota, products: null, markLimits: null };
  const description = renderMarkdown(shown.description);
  const customData = fields.customData?.filter((it) => !isHidden(it));
  return {
    ...shown,
    customData,
    description,
    quota,
    rating: { own: rating, pub: rightsOf(caller, exhibitor.orgId).isOrganiser ? averageRating(givenTo({ visits })) : null },
    isInLeadList,
    iAmAdmin: isAdmin(caller, exhibitor, accountId),
  };
}

/** The ratings of an exhibitor. Who has taken back all credits has given none. */
export function givenTo({ visits = {} }: Pick<Exhibitor, 'visits'>): readonly number[] {
  return Object.values(visits).flatMap(({ rating }) => rating?.score || []);
}

/** The exhibitor's first place on the event's map. */
function mapRefOf(caller: Caller, { orgId, vendorId }: Exhibitor): Exhibitor['mapRef'] {
  const { mapFeature, mapLayer } = caller.world;
  const places = recordsIn(mapFeature, orgId).filter(({ vendors }) => vendors?.includes(vendorId));
  const [first] = places;
  const layer = first && mapLayer.get(first.layerRefs[0]!.layerId);
  if (!layer) return undefined;
  const names = { layerNameSource: layer.nameSource, featureNameSource: first.nameSource ?? {} };
  const { layerName = '', featureName = '' } = present(names, caller, false, orgId) as { layerName?: string; featureName?: string };
  return { mapLayerId: layer.id, mapFeatureId: first.id, layerName, featureName, count: places.length };
}
