/*
 * Answers the app's calls about exhibitors: reading, listing, creating, importing, changing,
 * rating and removing them, and mailing forms to them. A handler first settles what the caller may
 * do and then works on the exhibitor it was given. Creating, importing and updating all end in
 * save, which checks the changes, merges them and stores the result together with its people. A
 * rating skips save and writes straight into the world's exhibitors. Most answers pass through
 * showExhibitor, which gets told whether a list, a page or the editable source is wanted.
 */
import { CustomEmail } from '../../../src/repositories/custom-email/custom-email.api';
import { perkApi } from '../../../src/repositories/vendor/perk.api';
import { vendorApi, type VendorFields } from '../../../src/repositories/vendor/vendor.api';
import { newId, onEntity, pageOf, readEach, recordsIn } from '../../records/entities';
import { checkOrganiser, mainLocale, personId, profileIdOf, rightsOf } from '../../records/event-access';
import { emailTo } from '../emails/event-email';
import { creditOf, creditsFor } from '../seats/credits';
import { editable, mayChooseAdmins, mayEdit, showExhibitor, visibleExhibitor, visibleExhibitors } from './exhibitor-access';
import { answersAfter, checkMarks, checkPeople, invitePeople, saveWithPeople, staffAfter } from './exhibitor-changes';
import { sendEditLink, splitEdit, withoutEdit, withoutOlderEdit } from './edit-links';
import { exhibitorFields } from './exhibitor-fields';
import { readExhibitors } from './exhibitor-sheet';
import { type Exhibitor, mediaOf, quotaOf } from './exhibitors.data';
import { isBy } from '../../records/field-uses';
import { changedItems, convertVideos, withPictures } from '../../records/media';
import { changed } from '../../records/present';
import { refuseWith } from '../../records/refuse-with';
import { type Caller, on, refuse } from '../../server/protocol';
import { systemTexts as texts } from '../../world/words';

/**
 * The standard set-up for media, used where an event has none of its own. Inside save the same two
 * names mean the changes that were sent.
 */
const { gallery, portfolio } = mediaOf.standard;

/**
 * For calls that are up to organisers. What checkOrganiser returns is ignored, so it has to throw
 * to keep a caller out, and it does so before the exhibitor is looked up.
 */
function organised(caller: Caller, orgId: string, vendorId: string): Exhibitor {
  checkOrganiser(caller, orgId);
  return visibleExhibitor(caller, orgId, vendorId);
}

/**
 * Expects that the caller's right to edit has been settled already. All that can refuse the change
 * comes before saveWithPeople, so a refused one is not stored.
 */
function save(caller: Caller, exhibitor: Exhibitor, { gallery, portfolio, businessAreas, customData, ...fields }: VendorFields) {
  // The record keeps business areas under subjects, while requests call them businessAreas. A
  // field already named subjects would slip into the record through the remaining fields.
  if ('subjects' in fields) throw refuse('BAD_REQUEST');
  checkPeople(caller, exhibitor, fields);
  if (!rightsOf(caller, exhibitor.orgId).isOrganiser) checkMarks(caller, exhibitor, fields.marks ?? []);
  // Later spreads win over earlier ones, so vendorId is the record's own id whatever the fields
  // contain. The conditional parts are added only if the request brought them.
  const saved = changed(exhibitor, {
    ...withPictures(caller, fields, 'photo', 'backgroundImage'),
    ...staffAfter(caller, exhibitor, fields),
    vendorId: exhibitor.id,
    ...(businessAreas && { subjects: businessAreas }),
    ...(customData && answersAfter(caller, exhibitor, customData)),
    ...(gallery && { gallery: { items: changedItems(caller, exhibitor.gallery ?? {}, gallery) } }),
    ...(portfolio && { portfolio: { items: changedItems(caller, exhibitor.portfolio ?? {}, portfolio) } }),
  });
  const { id, orgId, extId } = saved;
  // An extId may occur once per event. The exhibitor itself is left out of the search, or saving
  // it again would conflict with itself; those without an extId are not compared at all.
  const holder = extId && recordsIn(caller.world.exhibitor, orgId).find((it) => it.extId === extId && it.id !== id);
  if (holder) throw refuse('CONFLICT', { vendorId: holder.vendorId });
  saveWithPeople(caller, saved);
  // Gets the record from before the change as well as the saved one.
  invitePeople(caller, saved, exhibitor);
  convertVideos(caller.backend, 'exhibitor', id);
  // Admins can remove themselves.
  return { vendor: showExhibitor(caller, saved, mayEdit(caller, saved) ? 'source' : 'page') };
}

on(vendorApi.read, ['NONE', 'ORG_EDIT'], ({ orgId, vendorIdList, auth }, caller) => ({
  vendorById: readEach(vendorIdList, (id) => showExhibitor(caller, visibleExhibitor(caller, orgId, id, auth), 'page')),
}));

on(vendorApi.readSource, ['LOGIN', 'ORG_EDIT'], ({ orgId, vendorIdList }, caller) => ({
  vendorById: readEach(vendorIdList, (id) => showExhibitor(caller, editable(caller, orgId, id), 'source')),
}));

/**
 * Cuts out the page first, so only its exhibitors are prepared for showing.
 */
function list(caller: Caller, exhibitors: readonly Exhibitor[], request: Parameters<typeof pageOf>[1]) {
  const { page, rest } = pageOf(exhibitors, request);
  return { vendors: page.map((it) => showExhibitor(caller, it, 'list')), ...rest };
}

on(vendorApi.list, ['LOGIN', 'ORG_ANON'], (request, caller) => list(caller, visibleExhibitors(caller, request.orgId), request));

on(vendorApi.adminList, ['LOGIN'], (request, caller) => {
  checkOrganiser(caller, request.orgId);
  return list(caller, visibleExhibitors(caller, request.orgId), request);
});

/**
 * Builds the record without storing it; that is left to save.
 */
function newExhibitor({ world }: Caller, orgId: string): Exhibitor {
  const id = newId();
  const { galleryConfig, portfolioConfig } = world.event.get(orgId)?.createVendorForm ?? {};
  const media = {
    gallery: { config: galleryConfig ?? gallery, items: [] },
    portfolio: { config: portfolioConfig ?? portfolio, items: [] },
  };
  const quota = quotaOf('standard', recordsIn(world.catalog, orgId));
  return { id, orgId, vendorId: id, mtime: 0, quota, nameSource: {}, ...media };
}

on(vendorApi.create, ['LOGIN'], ({ orgId, video, ...fields }, caller) => {
  checkOrganiser(caller, orgId);
  // A name of nothing but blanks in every language counts as missing, and the adminName is used
  // instead.
  const isNamed = Object.values(fields.name ?? {}).some((it) => it.trim());
  // The call brings the video as a bare url, which becomes an embedded video whose source is filed
  // under the event's main language.
  return save(caller, newExhibitor(caller, orgId), {
    ...fields,
    name: isNamed ? fields.name : fields.adminName,
    ...(video && { video: { kind: 'EMBED', url: video, urlSource: { [mainLocale(caller, orgId)]: video } } }),
  } as VendorFields);
});

/** Imports all rows, or none. */
on(vendorApi.addCsv, ['LOGIN'], async ({ orgId, data }, caller) => {
  checkOrganiser(caller, orgId);
  for (const { held, fields } of await readExhibitors(caller, orgId, data)) save(caller, held ?? newExhibitor(caller, orgId), fields);
  return {};
});

on(vendorApi.update, ['LOGIN', 'ORG_EDIT'], ({ orgId, vendorId, editAuthor, discardForm, ...update }, caller) => {
  // The two flags are not fields of an exhibitor. They are set apart here and turned into null at
  // the end.
  const { deletePhoto, deleteBackgroundImage, ...fields } = update;
  const exhibitor = editable(caller, orgId, vendorId);
  const { isOrganiser } = rightsOf(caller, orgId);
  // Organisers may change any field and discard a form. From others, one field outside those that
  // exhibitorFields grants to ADMINS or APPROVED refuses the whole request.
  const isAllowed =
    isOrganiser || (!discardForm && Object.keys(fields).every((field) => isBy(exhibitorFields, field, 'ADMINS', 'APPROVED')));
  // The author must be the caller's own account, and only an organiser may sign as one.
  const isAuthor = editAuthor.accountId === caller.account.id && (isOrganiser || !editAuthor.isOrganiser);
  const isAdmin = mayChooseAdmins(caller, exhibitor);
  if (!isAllowed || !isAuthor || (fields.admins && !isAdmin)) return refuse('FORBIDDEN');
  const ofAdmin = () => [isOrganiser ? exhibitor : withoutOlderEdit(exhibitor, fields), fields] as const;
  // Both branches give the same pair: the record to start from and the changes to apply to it. The
  // first is wrapped in a function so that withoutOlderEdit runs for admins only.
  const [edited, changes] = isAdmin ? ofAdmin() : splitEdit(exhibitor, fields, caller.account.id);
  // The flags are spread last, so deleting wins over a new photo in the same request.
  return save(caller, discardForm ? withoutEdit(edited) : edited, {
    ...changes,
    ...(deletePhoto && { photo: null }),
    ...(deleteBackgroundImage && { backgroundImage: null }),
  });
});

on(vendorApi.remove, ['LOGIN'], ({ orgId, vendorId }, caller) => {
  caller.backend.remove('exhibitor', organised(caller, orgId, vendorId));
  return {};
});

on(vendorApi.rate, ['LOGIN'], ({ orgId, vendorId, rating, isInLeadList }, caller) => {
  if (!rightsOf(caller, orgId).isMember) return refuse('FORBIDDEN');
  // Written as a negated range so that NaN is refused too; 0 and 100 are both allowed.
  if (rating !== undefined && !(rating >= 0 && rating <= 100)) return refuse('BAD_REQUEST');
  const { visits, ...exhibitor } = visibleExhibitor(caller, orgId, vendorId);
  const { id } = caller.account;
  const profileId = profileIdOf(id);
  const held = visits?.[profileId];
  if (rating !== undefined) {
    // Only the difference to the caller's earlier rating has to be paid for. In visitors.test.ts,
    // going from 80 to 100 fits into the 2 credits that are left.
    const more = creditsFor(caller.world, orgId, rating / 100) - creditsFor(caller.world, orgId, held?.rating?.score);
    const person = caller.world.person.get(personId(orgId, profileId));
    const { remaining } = (person && creditOf(caller.world, person).voteVendor) ?? {};
    // Remaining credit can be negative after the event lowers its allowance. Taking it as 0 at
    // least lets a rating be lowered: at -15 left, a change of -5 passes, while +1 is refused.
    // Without a known limit, Infinity lets everything through.
    if (more > Math.max(0, remaining ?? Infinity)) return refuse('LIMIT');
  }
  // Keeps whatever the request leaves out, so rating an exhibitor does not take the caller off its
  // lead list. An explicit false does, since ?? replaces only null and undefined.
  const visit = {
    rating: rating === undefined ? held?.rating : { score: rating / 100 },
    isInLeadList: isInLeadList ?? held?.isInLeadList,
  };
  const rated = { ...exhibitor, visits: { ...visits, [profileId]: visit } };
  caller.world.exhibitor.set(rated.id, rated);
  caller.backend.channels.tell(id, { type: 'CREDIT_CHANGE', data: { orgId } });
  return { vendor: showExhibitor(caller, rated, 'page') };
});

on(vendorApi.sendEditForm, ['LOGIN'], ({ orgId, vendorId, recipients }, caller) => {
  const exhibitor = organised(caller, orgId, vendorId);
  for (const to of recipients) sendEditLink(caller.backend, exhibitor, to);
  return { vendor: showExhibitor(caller, exhibitor, 'source') };
});

/** The form behind the link is not part of the app, so this link leads to a page that says so. */
function sendOutsideForm(caller: Caller, exhibitor: Exhibitor, recipients: readonly string[], kind: CustomEmail) {
  const { backend } = caller;
  for (const to of recipients) {
    const mail = emailTo(backend, exhibitor.orgId, kind, to, { company: exhibitor.nameSource });
    // The link is set after the mail's own fields and so replaces any link among them.
    backend.outbox.push({ ...mail, link: `${backend.url}/sample/form` });
  }
  return { vendor: showExhibitor(caller, exhibitor, 'source') };
}

on(vendorApi.sendSpeakerForm, ['LOGIN'], ({ orgId, vendorId, recipients }, caller) =>
  sendOutsideForm(caller, organised(caller, orgId, vendorId), recipients, CustomEmail.VENDOR_SPEAKER_FORM_INVITATION),
);

on(vendorApi.sendLectureForm, ['LOGIN'], ({ orgId, vendorId }, caller) => {
  const exhibitor = organised(caller, orgId, vendorId);
  // The form goes to the exhibitor's own address, so without one there is nobody to send it to.
  if (!exhibitor.email)
    return refuseWith(
      caller,
      texts(
        'This exhibitor has no email address.',
        'Diese Firma hat keine E-Mail-Adresse.',
        'Cet exposant n’a pas d’adresse e-mail.',
        'Este expositor no tiene dirección de correo.',
        'Este expositor não tem endereço de e-mail.',
      ),
    );
  return sendOutsideForm(caller, exhibitor, [exhibitor.email], CustomEmail.LECTURE_FORM_INVITATION);
});

onEntity(perkApi, ({ perk }) => perk);
