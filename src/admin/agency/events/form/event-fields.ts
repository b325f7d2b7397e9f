/*
 * Defines the fields of the event form, each with how its value is read from the record and what
 * part of an update it sends. A record holds the agency and the event; for a new event newEvent
 * supplies the blank content, and eventCreation fills up what the fields send to a complete
 * creation. withEventProposal puts proposed values in the place of the official ones, so the same
 * read functions serve both versions. The fields marked hasVersions are those it replaces, and the
 * two have to stay in step.
 */
import type { FormValues } from '@core/forms/record-form';
import { isWebAddress } from '@core/links/web-address';
import type { TranslatedText } from '@core/locale/translated-text.api';
import { type Period, PeriodCollection } from '@core/time/period.api';
import type { AgencyEventChanges, AgencyEventCreation } from '@repositories/agency-event/agency-event.api';
import { agencyEventDates, agencyEventProjection, readAgencyEvent } from '@repositories/agency-event/agency-event-model';
import type { AgencySource } from '@repositories/agency/agency.service';
import { mediaChanges } from '@repositories/media/media-list';
import type { ValueOf } from '@repositories/json-fields';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { type CardFields, choice, optionsField, ownField, textField, toggle, translatedField } from '../../../card/settings-card';
import { EVENT_NAME_LENGTH } from '../../../general/general.cards';

/**
 * Joins what the list knows of an event with what only the whole record has, plus the dates as a
 * collection of periods.
 */
type EventContent = ValueOf<typeof agencyEventProjection> & ValueOf<typeof readAgencyEvent> & { readonly occurs: PeriodCollection };

/** What the form reads. */
export interface EventRecord {
  /**
   * Only the labels of the tags are needed here, so a caller can do without the rest of the
   * agency.
   */
  readonly agency: Pick<AgencySource, 'agencyTagLabels'>;
  readonly event: EventContent;
}

/** What a new event starts with. Whoever creates it can open it. */
export function newEvent(accountId: string): EventContent {
  // A begin of 1 after an end of 0 stands for no dates, so the form starts without a period.
  const occurs = agencyEventDates({ occursBegin: 1, occursEnd: 0 });
  // The later entries win over the blank ones before them. An empty accountId leaves the list of
  // organisers empty instead of adding an account without an id.
  return { ...agencyEventProjection({}, ''), ...readAgencyEvent({}, ''), occurs, admins: accountId ? [accountId] : [] };
}

/** The event with what somebody has proposed. Where nothing was entered, the official version stands. */
export function withEventProposal(event: EventContent): EventContent {
  // An empty text counts as nothing entered, so nobody can propose to clear a text this way.
  // Banner and gallery fall back only on null or undefined, which means that a proposed gallery
  // without items still replaces the official one.
  const entered = (text: TranslatedText, otherwise: TranslatedText) => (text.isEmpty() ? otherwise : text);
  return {
    ...event,
    nameSource: entered(event.formName, event.nameSource),
    descriptionSource: entered(event.formDescription, event.descriptionSource),
    textSource: entered(event.formText, event.textSource),
    banner: event.formBanner ?? event.banner,
    urlSource: entered(event.formUrl, event.urlSource),
    videoSource: entered(event.formVideo, event.videoSource),
    gallery: event.formGallery ?? event.gallery,
  };
}

/**
 * An event that does not exist yet has no banner to delete or to move, so these two flags are
 * taken out before the rest is passed on.
 */
export function eventCreation({ deleteBanner: _, moveBanner: __, ...fields }: AgencyEventChanges): AgencyEventCreation {
  // The defaults come first and the entered fields last, so a field that was sent wins: with only
  // a name and priority 1, the event is still unpublished and has no dates, tags or pictures. A
  // key that is present but undefined would also override its default, so fields must be left out,
  // not set to undefined.
  return {
    ...{ name: {}, description: {}, text: {}, textIsMarkdown: true, openingHours: {}, location: {}, building: {}, url: {}, ticket: {} },
    ...{ occurs: [], video: {}, gallery: [], admins: [], agencyTags: [], isPublic: false, note: '', priority: 0 },
    ...{ banner: null, teaser: null },
    ...fields,
  };
}

/**
 * Shared with the dialog, which shows it among its labels.
 */
export const withoutOrganiser = $localize`:@@agency_lib.event_form.no_organiser:Without an organiser, nobody can open the event's console. You can add somebody here at any time.`;

/** The teaser can be replaced, but not removed. */
const teaserHint = ({ teaser }: FormValues, { event }: EventRecord) =>
  event.teaser && !(teaser as UploadedFile).url
    ? $localize`:@@agency_lib.event_form.teaser_stays:The present picture stays until you upload another one.`
    : $localize`:@@org_admin.graphics.teaser.text:Announces the event outside the app, for example on a website. The app itself does not show it.`;

/** What an agency edits of an event. The templates of the own fields are the form's. */
export const eventFields = {
  isPublic: toggle({
    label: '', // the form's head has the switch
    read: ({ event }) => event.isPublic,
    send: (isPublic) => ({ isPublic }),
  }),

  name: translatedField({
    heading: $localize`:@@agency_lib.event_form.subforms.basic:Basic details`,
    label: $localize`:@@agency_lib.event_form.title:Title`,
    hasVersions: true,
    required: true,
    maxlength: EVENT_NAME_LENGTH,
    // Reads the official name. The proposed one appears only if the record has gone through
    // withEventProposal before, and the same holds for the other fields with versions.
    read: ({ event }) => event.nameSource,
    send: (name) => ({ name }),
  }),
  description: translatedField({
    label: $localize`:@@agency_lib.event_form.subtitle:Subtitle`,
    hasVersions: true,
    maxlength: 1024,
    read: ({ event }) => event.descriptionSource,
    send: (description) => ({ description }),
  }),
  banner: ownField({
    label: $localize`:@@org_admin.graphics.banner:Banner`,
    hint: $localize`:@@agency_lib.event_form.banner_hint:The main picture of the event. Recommended size: 2560 × 1440 pixels`,
    hasVersions: true,
    read: ({ event }): UploadedFile => ({ url: event.banner }),
    // The order of the cases matters: an id means a new upload and wins over any url. A url alone
    // is a picture that is already stored, and is sent as a move; with neither, the banner is
    // deleted. Nothing is compared with the stored banner here, so this must be called only for a
    // banner that has changed.
    send: ({ id, url }): AgencyEventChanges => (id ? { banner: id } : url ? { moveBanner: true } : { deleteBanner: true }),
  }),
  teaser: ownField({
    label: $localize`:@@org_admin.graphics.teaser:Teaser`,
    hint: teaserHint,
    read: ({ event }): UploadedFile => ({ url: event.teaser }),
    // Without a new upload nothing is sent, also when the picture was taken out of the field, so
    // the stored teaser stays as teaserHint says.
    send: ({ id }): AgencyEventChanges => (id ? { teaser: id } : {}),
  }),
  priority: choice({
    label: $localize`:@@org_admin.spots.priority:Priority`,
    hint: $localize`:@@agency_lib.event_form.priority_hint:For lists of your events outside the app, for example on a website`,
    choices: [
      { value: 1, label: $localize`:@@agency_lib.event_form.priority.high:High` },
      { value: 0, label: $localize`:@@agency_lib.event_form.priority.medium:Medium` },
      { value: -1, label: $localize`:@@agency_lib.event_form.priority.low:Low` },
    ],
    // A new event gets 0 from eventCreation if the field sends nothing, which is the medium
    // choice.
    read: ({ event }) => event.priority,
    send: (priority) => ({ priority }),
  }),

  text: translatedField({
    heading: $localize`:@@agency_lib.event_form.subforms.information:Information`,
    label: $localize`:@@feature_libs.agency_lib.org_form.subforms.information.description.label:Description`,
    helpBox: 'ORG_FORM_INFORMATION',
    isLong: true,
    isMarkdown: true,
    hasVersions: true,
    maxlength: 10_000,
    read: ({ event }) => event.textSource,
    // The flag goes along with every text, so that what was written as Markdown in this field is
    // also stored as such.
    send: (text) => ({ text, textIsMarkdown: true }),
  }),

  occurs: ownField({
    heading: $localize`:@@agency_lib.event_form.subforms.date_and_time:Date and time`,
    longHeading: $localize`:@@feature_libs.agency_lib.org_form.subforms.date_and_time_of_event:Date and time of event`,
    label: '',
    helpBox: 'ORG_FORM_TIME',
    read: ({ event }): readonly Period[] => event.occurs.periods,
    // The field works on a plain list of periods, and the collection is built again only to bring
    // them into the form in which they are sent.
    send: (periods) => ({ occurs: new PeriodCollection(periods).toJson() }),
  }),
  openingHours: translatedField({
    label: $localize`:@@feature_libs.agency_lib.org_form.subforms.time.opening_hours.label:Opening hours`,
    isLong: true,
    maxlength: 1000,
    read: ({ event }) => event.openingHoursSource,
    send: (openingHours) => ({ openingHours }),
  }),

  location: translatedField({
    heading: $localize`:@@agency_lib.event_form.subforms.location:Location`,
    label: $localize`:@@feature_libs.agency_lib.org_form.subforms.location.location.label:Location`,
    helpBox: 'ORG_FORM_LOCATION',
    maxlength: 1000,
    read: ({ event }) => event.locationSource,
    send: (location) => ({ location }),
  }),
  building: translatedField({
    label: $localize`:@@feature_libs.agency_lib.org_form.subforms.location.building.label:Building`,
    maxlength: 1000,
    read: ({ event }) => event.buildingSource,
    send: (building) => ({ building }),
  }),

  tags: optionsField({
    heading: $localize`:@@agency_lib.event_form.subforms.classification:Classification`,
    label: $localize`:@@agency_lib.submenu.event_formats:Event formats`,
    helpBox: 'ORG_FORM_CLASSIFICATION',
    // The key of the tag is the value and its label is only shown, so renaming a tag leaves the
    // events that have it untouched.
    choices: ({ agency }) => [...agency.agencyTagLabels].map(([value, label]) => ({ value, label })),
    // The agency may have deleted some since.
    read: ({ agency, event }) => new Set(event.agencyTags.filter((tag) => agency.agencyTagLabels.has(tag))),
    // What is sent replaces the whole list, without the tags that read has left out. If an event
    // has a and b, and the agency has only a by now, choosing c sends a and c, and b is gone.
    send: (tags) => ({ agencyTags: [...tags] }),
  }),

  admins: ownField({
    heading: $localize`:@@agency_lib.event_form.subforms.permissions:Permissions`,
    label: $localize`:@@agency_lib.event_form.organisers:Event organisers`,
    helpBox: 'ORG_FORM_PERMISSIONS',
    read: ({ event }) => event.admins,
    // The whole list goes out, not just who was added or removed.
    send: (admins) => ({ admins }),
  }),

  ticket: translatedField({
    heading: $localize`:@@agency_lib.event_form.subforms.external_urls:External URLs`,
    label: $localize`:@@feature_libs.agency_lib.org_form.subforms.external.ticketing_url.label:Ticketing URL`,
    helpBox: 'ORG_FORM_EXTERNAL',
    maxlength: 1024,
    validators: [isWebAddress],
    read: ({ event }) => event.ticketSource,
    send: (ticket) => ({ ticket }),
  }),
  url: translatedField({
    label: $localize`:@@feature_libs.agency_lib.org_form.subforms.external.website.label:Website`,
    hasVersions: true,
    maxlength: 1024,
    validators: [isWebAddress],
    read: ({ event }) => event.urlSource,
    send: (url) => ({ url }),
  }),
  video: translatedField({
    label: $localize`:@@feature_libs.agency_lib.org_form.subforms.external.video_url.label:Video URL (YouTube, Vimeo)`,
    hasVersions: true,
    validators: [isWebAddress],
    read: ({ event }) => event.videoSource,
    send: (video) => ({ video }),
  }),

  media: ownField({
    heading: $localize`:@@agency_lib.event_form.subforms.image_gallery:Image gallery`,
    label: '',
    helpBox: 'ORG_FORM_GALLERY',
    hasVersions: true,
    content: ({ gallery }) => gallery.items,
    // The value is an object around the gallery, so read has to wrap what content and send take
    // out again.
    read: ({ event }) => ({ gallery: event.gallery }),
    send: ({ gallery }) => ({ gallery: mediaChanges(gallery) }),
  }),

  note: textField({
    heading: $localize`:@@agency_lib.event_form.subforms.internal_use:Internal use`,
    label: $localize`:@@agency_lib.event_form.notes:Notes`,
    helpBox: 'ORG_FORM_INTERNAL',
    isLong: true,
    maxlength: 10_000,
    read: ({ event }) => event.note,
    send: (note) => ({ note }),
  }),
  extId: ownField({
    label: '',
    // Hidden for events that have no such id, new ones included if their blank content has none.
    isShown: (_, { event }) => !!event.extId,
    read: ({ event }) => event.extId,
    // This field is only for reading: whatever it holds, it adds nothing to the update.
    send: () => ({}),
  }),
} satisfies CardFields<EventRecord, AgencyEventChanges>;
