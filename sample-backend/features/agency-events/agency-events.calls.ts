/*
 * Lets the administrators of an agency list, read, create, change and remove its events, and
 * invite organisers to them. What is shown of an event is put together from two records with the
 * same id, the event and the agency's details on it. Creating and updating both end in save, which
 * splits the input between these two records and answers with the merged view. Access is checked
 * through the agency first, then by whether the event belongs to it.
 */
import { PeriodCollection } from '../../../src/core/time/period.api';
import { type AgencyEventChanges, agencyEventApi, type AgencyEventJson } from '../../../src/repositories/agency-event/agency-event.api';
import type { MediaChangeJson } from '../../../src/repositories/media/media-list';
import type { OrganizationJson } from '../../../src/repositories/organization/organization.api';
import { type EntityRecord, newId, pageOf, readEach } from '../../records/entities';
import { changedItems, withPictures } from '../../records/media';
import { changed, only, present, translate } from '../../records/present';
import { clock } from '../../server/clock';
import { type Caller, on, refuse } from '../../server/protocol';
import { addressOf } from '../accounts/accounts';
import { mailIn, systemMails } from '../emails/system-mails';
import { agencyFor } from '../events/agencies.calls';
import { makeInviteConfigs } from '../invitations/invitations.data';
import { type AgencyEventDetails, newEvent, noDetails } from './agency-events.data';

type Event = EntityRecord<OrganizationJson>;

/**
 * Fields of the merged record leave only if they are named here or, for a single event, in the
 * next list. A new field has to be added to one of them to be sent.
 */
const listed = ['orgId', 'mtime', 'agencies', 'name', 'banner', 'teaser', 'location', 'building', 'isPublic'];
const whole = [
  ...['nameSource', 'descriptionSource', 'textSource', 'openingHoursSource', 'locationSource', 'buildingSource', 'urlSource'],
  ...['ticketSource', 'videoSource', 'textIsMarkdown', 'gallery', 'admins', 'agencyTags', 'note', 'priority', 'extId'],
  ...['isFormInvitationSent', 'timezone', 'locales', 'openingDate'],
];

/** Only the administrators of the agency may know of the event in this way. */
function eventFor(caller: Caller, agencyId: string, orgId: string): Event {
  agencyFor(caller, agencyId);
  const event = caller.world.event.get(orgId);
  // An unknown event and one of another agency get the same answer, so the caller cannot tell them
  // apart.
  if (!event?.agencies?.includes(agencyId)) throw refuse('NOT_FOUND');
  return event;
}

function detailsOf({ world }: Caller, { id }: Event): AgencyEventDetails {
  return world.agencyEvent.get(id) ?? noDetails(id);
}

function show(caller: Caller, event: Event, isWhole: boolean): AgencyEventJson {
  // The form is taken out here and is added again only to the whole view.
  const { form, ...details } = detailsOf(caller, event);
  // The event wins where both records have a field, except for the time of change, which is the
  // later of the two: 5 and 8 give 8.
  const record = present({ ...details, ...event, mtime: Math.max(details.mtime, event.mtime) }, caller, isWhole);
  const occurs = PeriodCollection.fromJson(event.occurs);
  // An event without dates gets a begin after its end, 1 and 0, and start and end are not asked of
  // an empty collection.
  const [occursBegin, occursEnd] = occurs.isEmpty() ? [1, 0] : [occurs.start.getTime(), occurs.end.getTime()];
  return {
    ...only(record, (field) => listed.includes(field) || (isWhole && whole.includes(field))),
    ...{ photo: event.logo, needsApproval: !!form, occursBegin, occursEnd, occurs: event.occurs ?? [] },
    ...(isWhole && { formMtime: null, ...form }),
  };
}

/** Some of what the agency enters is part of the event itself, the rest stays with the agency. */
function save(caller: Caller, before: Event, { discardForm, moveBanner, deleteBanner, gallery, ...update }: AgencyEventChanges) {
  const details = detailsOf(caller, before);
  // The fields named here stay with the agency. What remains in the rest goes into the event.
  const { openingHours, video, textIsMarkdown, agencyTags, note, priority, ...fields } = withPictures(caller, update, 'banner', 'teaser');
  // One filled language is enough. A name that is left out passes, since an update may be partial.
  if (fields.name && !Object.values(fields.name).some((it) => it.trim())) throw refuse('BAD_REQUEST');
  const { formBanner, formGallery } = details.form ?? {};
  // Later entries win: a submitted banner replaces one given in the fields, and deleting beats
  // both.
  const event = changed(before, {
    ...given(fields),
    ...(moveBanner && formBanner && { banner: formBanner }),
    ...(deleteBanner && { banner: null }),
  });
  const own = changed(details, {
    ...given({ openingHours, video, textIsMarkdown, agencyTags, note, priority }),
    ...(gallery && { gallery: { items: itemsOf(caller, details.gallery, formGallery, gallery) } }),
  });
  // The form is dropped only now, after its banner and gallery were used above, so one call can
  // keep the pictures and discard the form. The details must be stored before show, which reads
  // them from the world again.
  caller.world.agencyEvent.set(event.id, discardForm ? only(own, (field) => field !== 'form') : own);
  caller.backend.save('event', event);
  return { orgForm: show(caller, event, true) };
}

type Gallery = AgencyEventDetails['gallery'];

/** The agency can also keep pictures that were submitted. */
function itemsOf(caller: Caller, { config, items }: Gallery, submitted: Gallery | null | undefined, changes: readonly MediaChangeJson[]) {
  // Submitted items are appended first, so that the changes can refer to them too.
  return changedItems(caller, { config, items: [...items, ...(submitted?.items ?? [])] }, changes);
}

function given<F extends object>(fields: F): F {
  // Drops undefined, which would overwrite a stored value when spread, but keeps null: a note of
  // undefined and a teaser of null leave only the teaser.
  return only(fields, (field) => Reflect.get(fields, field) !== undefined);
}

on(agencyEventApi.list, ['LOGIN'], ({ agencyId, ...request }, caller) => {
  agencyFor(caller, agencyId);
  const events = [...caller.world.event.values()].filter(({ agencies }) => agencies?.includes(agencyId));
  const { page, rest } = pageOf(events, request);
  return { ...rest, orgForms: page.map((event) => show(caller, event, false)) };
});

on(agencyEventApi.read, ['LOGIN'], ({ agencyId, orgIdList }, caller) => ({
  orgFormById: readEach(orgIdList, (id) => show(caller, eventFor(caller, agencyId, id), true)),
}));

on(agencyEventApi.create, ['LOGIN'], ({ agencyId, banner, teaser, ...fields }, caller) => {
  // Also the access check. The new event takes its languages and time zone from the agency.
  const { locales, timezone } = agencyFor(caller, agencyId);
  const id = newId();
  const event: Event = { ...newEvent, id, orgId: id, mtime: clock.now(), locales, timezone, agencies: [agencyId] };
  caller.world.orgText.set(id, { id, orgId: id, mtime: event.mtime, registerHelpSource: {} });
  for (const config of makeInviteConfigs([id])) caller.world.inviteConfig.set(id, config);
  // Pictures that were not given are left out, so the defaults of a new event stand.
  return save(caller, event, { ...fields, ...(banner && { banner }), ...(teaser && { teaser }) });
});

on(agencyEventApi.update, ['LOGIN'], ({ agencyId, orgId, ...changes }, caller) => save(caller, eventFor(caller, agencyId, orgId), changes));

on(agencyEventApi.remove, ['LOGIN'], ({ agencyId, orgId }, caller) => {
  // Looked up before anything is deleted, so events of other agencies stay untouched.
  const event = eventFor(caller, agencyId, orgId);
  caller.world.agencyEvent.delete(orgId);
  caller.backend.remove('event', event);
  return {};
});

/** The form behind the link is not part of the app, so this link leads organisers to the console of their event. */
on(agencyEventApi.sendForm, ['LOGIN'], ({ agencyId, orgId, recipients }, caller) => {
  const event = eventFor(caller, agencyId, orgId);
  const agency = agencyFor(caller, agencyId);
  // Checked for all recipients before the first mail, so one wrong id means that none is sent.
  if (recipients.some((id) => !event.admins?.includes(id))) return refuse('NOT_FOUND');
  for (const id of recipients) {
    const to = addressOf(caller.backend, id);
    // An organiser without an address is skipped, and the others still get their mail.
    if (!to) continue;
    const reader = { world: caller.world, language: caller.world.account.get(id)?.locale };
    // Translated anew for each recipient, as each may have another language.
    const [agencyName, eventName] = [translate(reader, agencyId)(agency.nameSource), translate(reader, orgId)(event.nameSource)];
    const mail = mailIn(reader.language, systemMails.announcedEvent(agencyName, eventName));
    caller.backend.sendLink({ to, ...mail }, { actionType: 'ORG', orgId, actionTarget: 'ADMIN' });
  }
  // Spreads over the defaults if the agency has stored no details yet.
  caller.world.agencyEvent.set(orgId, { ...detailsOf(caller, event), isFormInvitationSent: true });
  return {};
});
