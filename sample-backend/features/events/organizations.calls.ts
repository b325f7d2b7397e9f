import { orgCacheApi } from '../../../src/repositories/org-cache/org-cache.api';
import { organizationApi, type OrganizationFields, type OrganizationJson } from '../../../src/repositories/organization/organization.api';
import { type EntityRecord, readEach, recordsIn } from '../../records/entities';
import { belongsTo, checkOrganiser, findEvent, invitationOf, rightsOf } from '../../records/event-access';
import { withPictures } from '../../records/media';
import { changed, only, present } from '../../records/present';
import { isExpected } from '../people/entered-speakers';
import { withCatalog } from '../products/first-catalog';
import { type Caller, on, refuse } from '../../server/protocol';

const organisersFields = [
  ...['branding', 'isPoweredByVisible', 'sponsorPublic', 'vendorPublic', 'conferenceCode', 'personalCodeLength'],
  ...['bookingFormAdminEmail', 'bookingIsEditable', 'bookingFormTitle', 'bookingFormButton', 'bookingFormTnC'],
];
const organisersFormFields = ['isEnabled', 'galleryConfig', 'portfolioConfig'];

/** Visitors get the `source` level, too, without what organisers keep to themselves. */
function show(caller: Caller, event: EntityRecord<OrganizationJson>, locale: string, source: boolean) {
  const { isOrganiser } = rightsOf(caller, event.id);
  const { createVendorForm: form, ...open } = only(event, (field) => !organisersFields.includes(field));
  const openForm = form && { createVendorForm: only(form, (field) => !organisersFormFields.includes(field)) };
  const codes = { conferenceCode: codeOf(caller, event.id)?.id ?? '', personalCodeLength: event.personalCodeLength ?? 6 };
  const sent = source && isOrganiser ? { ...event, ...codes } : { ...open, ...openForm };
  return { ...present(sent, { world: caller.world, language: locale }, source), iAmAdmin: isOrganiser };
}

function codeOf({ world }: Caller, orgId: string) {
  return recordsIn(world.conferenceCode, orgId)[0];
}

function update(caller: Caller, orgId: string, { branding, ...fields }: OrganizationFields & { readonly personalCodeLength?: number }) {
  checkOrganiser(caller, orgId);
  const before = findEvent(caller, orgId);
  const { bookingFormTitle, bookingFormButton, bookingFormTnC, ...others } = fields;
  // Unlike other texts, these and those of the branding are read under the names by which they are sent.
  const updated = {
    ...changed(before, withPictures(caller, others, ...pictures)),
    ...given({ bookingFormTitle, bookingFormButton, bookingFormTnC }),
    branding: { ...before.branding, ...branding },
  };
  const event = withCatalog(caller, updated);
  caller.backend.save('event', event);
  return { org: show(caller, event, caller.account.locale, true) };
}

on(organizationApi.read, ['NONE'], ({ orgIdList, locale, source }, caller) => ({
  organizationById: readEach(orgIdList, (id) => {
    const event = findEvent(caller, id);
    // Visitors need the ticket shop's URL, which only the `source` level includes.
    if (source && !rightsOf(caller, id).isVisitor) checkOrganiser(caller, id);
    return show(caller, event, locale, source);
  }),
}));

const pictures = ['logo', 'photo', 'teaser', 'banner', 'splashscreen', 'background'];

on(organizationApi.update, ['LOGIN'], ({ orgId, ...fields }, caller) => {
  // Without these, nobody could change the event any more, or write in it.
  if ([fields.admins, fields.locales].some((it) => it?.length === 0)) return refuse('BAD_REQUEST');
  return update(caller, orgId, kept(fields));
});

/** Organisers send the labels of all their tags; which tags there are follows from that. */
const tagLists = [
  ['topicLabels', 'topics'],
  ['subjectLabels', 'subjects'],
  ['badgeLabels', 'badges'],
  ['ticketLabels', 'tickets'],
] as const;

/** Some settings are read under other names than they are sent, or under two. */
function kept(fields: OrganizationFields): OrganizationFields {
  const { isLectureFilesExpired, lectureFilesExpiredMessage, isTechRequirementsExpired, techRequirementsExpiredMessage, ...others } =
    fields;
  const { lectures, isLecturePartsEnabled, isLectureFilesEnabled } = others;
  const lectureParts = given({
    isPartsEnabled: isLecturePartsEnabled,
    isFilesEnabled: isLectureFilesEnabled,
    isFilesExpired: isLectureFilesExpired,
    filesExpiredMessage: lectureFilesExpiredMessage,
    isTechRequirementsExpired,
    techRequirementsExpiredMessage,
  });
  const tags = tagLists.flatMap(([labels, tags]) => (others[labels] ? [[tags, Object.keys(others[labels])]] : []));
  return { ...others, ...Object.fromEntries(tags), ...given({ isLecturesEnabled: lectures?.isEnabled, lectureParts }) };
}

/** Undefined if no field has a value. */
function given(fields: object): object | undefined {
  const entries = Object.entries(fields).filter(([, value]) => value !== undefined);
  return entries.length ? Object.fromEntries(entries) : undefined;
}

/** People may type a code in small letters. Without one, the event is open to those with a ticket. */
on(organizationApi.updateCode, ['LOGIN'], ({ orgId, conferenceCode, personalCodeLength }, caller) => {
  checkOrganiser(caller, orgId);
  if (!Number.isInteger(personalCodeLength) || personalCodeLength < 4 || personalCodeLength > 20) return refuse('BAD_REQUEST');
  const id = conferenceCode.trim().toUpperCase();
  const codes = caller.world.conferenceCode;
  if ((codes.get(id)?.orgId ?? orgId) !== orgId) return refuse('CODE_IN_USE');
  const old = codeOf(caller, orgId);
  if (old) codes.delete(old.id);
  if (id) codes.set(id, { id, orgId });
  return update(caller, orgId, { personalCodeLength });
});

/** An invitation, a code, a ticket or a place among the speakers also opens an event that is not public. */
on(organizationApi.readAuth, ['NONE'], ({ auth, locale }, caller) => {
  const { orgId: invitedTo } = invitationOf(caller, auth);
  const event = caller.world.event.get(invitedTo ?? auth.orgId ?? '');
  const isOpen = !!event && (!!invitedTo || event.isPublic || belongsTo(caller, event.id) || isExpected(caller, event.id));
  return isOpen ? { organization: show(caller, event, locale, false) } : {};
});

on(orgCacheApi.read, ['NONE'], ({ orgId }, caller) => {
  const { mtime } = findEvent(caller, orgId);
  const sessions = recordsIn(caller.world.session, orgId).filter((it) => it.orgIsPublished);
  const vendors = recordsIn(caller.world.exhibitor, orgId).filter((it) => it.isPublished);
  const [exhibitors, sponsors] = [vendors.filter((it) => it.vendor), vendors.filter((it) => it.sponsor)];
  const countriesOf = (group: typeof vendors) => [...new Set(group.flatMap(({ country }) => country ?? []))];
  return {
    orgCache: {
      orgId,
      mtime,
      hasLectures: sessions.length > 0,
      hasSpeakers: sessions.some(({ speakers }) => speakers?.length),
      hasSponsors: sponsors.length > 0,
      hasExhibitors: exhibitors.length > 0,
      exhibitorCountries: countriesOf(exhibitors),
      sponsorCountries: countriesOf(sponsors),
    },
  };
});
