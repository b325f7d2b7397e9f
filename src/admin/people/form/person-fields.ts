/*
 * Defines what organisers can edit of a person, as a table of fields for one kind of form. In each
 * field, `read` takes the starting value from a `PersonRecord`, and `send` turns the edited value
 * into a part of `SpeakerChanges`. Sessions and exhibitors are read from `Assignments` but send
 * nothing, because other records hold them. For somebody without a profile, `newPerson` supplies
 * content that the same `read` functions can work with.
 */
import { type ValidatorFn, Validators } from '@angular/forms';
import { emailValidator } from '@core/forms/email-address';
import type { FormValues, RecordForm } from '@core/forms/record-form';
import type { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import { socialAddress, socialAddressValidator } from '@core/links/social-link';
import { Locale } from '@core/locale/locale.api';
import { Country } from '@core/values/country';
import type { SpeakerChanges } from '@repositories/org-profile/org-profile.api';
import { profileProjection, profileSource, readProfile } from '@repositories/org-profile/org-profile-model';
import type { OrgProfileSource } from '@repositories/org-profile/org-profile.service';
import type { CustomField } from '@repositories/organization/custom-field/custom-field';
import type { ValueOf } from '@repositories/json-fields';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { categoryChoices, ticketChoices } from '../../card/event-choices';
import { type CardFields, type Choice, optionsField, ownField, textField, toggle, translatedField } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';
import type { PersonFormKind } from './person-form-kind';

/**
 * Put together from what the three readers return, so a field that one of them gains can be read
 * here without another declaration.
 */
type PersonContent = ValueOf<typeof profileProjection> &
  ValueOf<typeof readProfile> &
  ValueOf<typeof profileSource> &
  Pick<OrgProfileSource, 'firstName' | 'lastName' | 'photo' | 'isDefaultPhoto' | 'isPhony'>;

/**
 * Each entry is also the key of the address in the person and in the changes, which `link` relies
 * on. `as const` keeps the exact names, from which `PersonNetwork` is made.
 */
export const personNetworks = ['website', 'facebook', 'linkedin', 'twitter', 'xing', 'instagram'] as const;
type PersonNetwork = (typeof personNetworks)[number];

/** The sessions and the exhibitors whose records name the person. */
export interface Assignments {
  /**
   * `AssignmentService` compares the sets before and after with `has`, so the same session must be
   * the same id value in both.
   */
  readonly lectures: ReadonlySet<OrgEventId>;
  readonly vendors: ReadonlySet<OrgVendorId>;
}

/**
 * One object for everybody who uses it, so its sets must stay empty.
 */
export const noAssignments: Assignments = { lectures: new Set(), vendors: new Set() };

/** What the form reads. */
export interface PersonRecord {
  /**
   * Not only for show: the custom fields, categories, tickets and tags on offer come from the
   * event.
   */
  readonly event: EventSource;
  readonly person: PersonContent;
  /** That of the account, if the person has one. */
  readonly email: string;
  readonly assignments: Assignments;
  /**
   * Loaded with the record, since `choices` returns its list at once and cannot wait for it.
   */
  readonly countries: readonly Choice<string>[];
}

/** What somebody starts with who is not in the event yet. */
export function newPerson(isSpeaker: boolean, locale: Locale): PersonContent {
  // Running the readers on an empty record gives the same defaults as a stored profile with
  // nothing filled in. The values in the next line come last and win over them. `isPhony` has to
  // be true for the email field to be shown, and `isDefaultPhoto` makes the photo start out empty.
  const blank = { ...profileProjection({}, ''), ...readProfile({}, ''), ...profileSource({}, '') };
  return { ...blank, firstName: '', lastName: '', photo: '', isDefaultPhoto: true, isPhony: true, isSpeaker, locale };
}

/** The organisers' own fields for speakers. */
export function speakerQuestions({ customFields }: Pick<EventSource, 'customFields'>): readonly CustomField[] {
  // `answers` uses this list to decide whether it is shown and to fill in defaults, and the dialog
  // takes its questions from it as well, so they agree on the fields and their order.
  return [...customFields.filtered('speaker'), ...customFields.filtered('speakerForm')];
}

/**
 * `Validators.required` would accept a name of two spaces, which `send` then trims to nothing.
 * Here it counts as missing, as does null.
 */
const hasText: ValidatorFn = ({ value }) => (value?.trim() ? null : { required: true });

/** What organisers edit of a person. The templates of the own fields are the form's. */
export function personFields({ isForSpeakers, isEmailRequired, hasDetails }: PersonFormKind) {
  // Builds the field of one network. Only the first of them in the table gets a heading, which
  // starts the segment for all.
  const link = (network: PersonNetwork, heading?: string) =>
    ownField<string, PersonRecord, SpeakerChanges>({
      ...{ heading, label: '' },
      validators: [socialAddressValidator(network)],
      // People may have entered only their name in a network.
      read: ({ person }) => socialAddress(network, person[network]) ?? '',
      // The key is computed: for `xing`, the change is `{ xing: address }`.
      send: (address) => ({ [network]: address }),
    });
  // One of three things is enough: the kind of form, the toggle or an assigned session. A person
  // with one session is thus asked the speaker questions even with the toggle off.
  const isSpeaker = ({ isSpeaker, lectures }: FormValues) => isForSpeakers || !!isSpeaker || !!(lectures as Assignments['lectures']).size;
  // Depends on the kind alone, so these fields do not come and go while somebody edits.
  const isDetail = () => hasDetails;

  return {
    isPublished: toggle({
      label: '', // the form's head has the switch
      read: ({ person }) => person.isPublished,
      send: (isPublished) => ({ isPublished }),
    }),

    isSpeaker: ownField({
      heading: $localize`:@@org_admin.person_form.basic:Basic Infos`,
      label: '',
      helpBox: 'PERSON_FORM_BASIC_INFO',
      // The stored toggle only. Sessions that make somebody a speaker do not change it.
      read: ({ person }) => person.isSpeaker,
      send: (isSpeaker) => ({ isSpeaker }),
    }),
    email: ownField({
      label: '',
      validators: [emailValidator, ...(isEmailRequired ? [Validators.required] : [])],
      // People with an account have chosen their address themselves.
      isShown: (_, { person }) => person.isPhony,
      read: ({ email }) => email,
      // An address that is empty after trimming is sent as null, not as an empty text.
      send: (email) => ({ email: email.trim() || null }),
    }),
    firstName: ownField({
      label: '',
      validators: [hasText],
      read: ({ person }) => person.firstName,
      send: (firstName) => ({ firstName: firstName.trim() }),
    }),
    lastName: ownField({
      label: '',
      validators: [hasText],
      read: ({ person }) => person.lastName,
      send: (lastName) => ({ lastName: lastName.trim() }),
    }),
    locale: ownField({
      label: '',
      read: ({ person }) => person.locale,
      send: (locale) => ({ locale: Locale.toJson(locale) }),
    }),
    photo: ownField({
      label: '',
      // A default picture counts as none. `send` then tells three values apart: one with an `id`
      // is a new upload, one with just a `url` is the stored picture, and an empty one asks for
      // deletion.
      read: ({ person: { photo, isDefaultPhoto } }): UploadedFile => (isDefaultPhoto ? {} : { url: photo }),
      // A stored picture is not sent: it stays.
      send: ({ id, url }): SpeakerChanges => (id ? { photo: id } : url ? {} : { deletePhoto: true }),
    }),
    isPhotoLocked: ownField({
      label: '',
      read: ({ person }) => person.isPhotoLocked,
      send: (isPhotoLocked) => ({ isPhotoLocked }),
    }),

    jobTitle: translatedField({
      heading: $localize`:@@org_admin.person_form.company:Job & Company Infos`,
      label: $localize`:@@org_admin.person_form.job_title:Position`,
      read: ({ person }) => person.jobTitleSource,
      send: (jobTitle) => ({ jobTitle }),
    }),
    companyName: translatedField({
      label: $localize`:@@company:Company`,
      read: ({ person }) => person.companyNameSource,
      send: (companyName) => ({ companyName }),
    }),
    /** The exhibitors that the person works for. */
    vendors: ownField({
      label: $localize`:@@org_admin.person_form.vendors:Associated company`,
      // Edited like any other field, but `AssignmentService.assign` is what writes such a set, one
      // exhibitor at a time.
      read: ({ assignments }) => assignments.vendors,
      send: () => ({}), // they are the exhibitors'
    }),
    location: translatedField({
      label: $localize`:@@org_admin.person_form.city:City`,
      read: ({ person }) => person.locationSource,
      send: (location) => ({ location }),
    }),
    country: optionsField({
      label: $localize`:@@settings_lib.work.country:Country`,
      isSingle: true,
      choices: ({ countries }) => countries,
      // The choices are strings, so the country is converted to be found among them. No country
      // gives an empty set.
      read: ({ person: { country } }) => new Set(country ? [Country.toJson(country)] : []),
      // Takes the first member of the set. An empty set has none, and the default turns that into
      // null.
      send: ([country = null]) => ({ country: country as SpeakerChanges['country'] }),
    }),

    bio: translatedField({
      heading: $localize`:@@org_admin.person_form.bio:Biography`,
      label: $localize`:@@org_admin.person_form.bio:Biography`,
      helpBox: 'PERSON_FORM_BIO',
      isLong: true,
      isMarkdown: true,
      maxlength: 10_000,
      read: ({ person }) => person.bioSource,
      // The flag goes along with the text, because the field edits Markdown.
      send: (bio) => ({ bio, bioIsMarkdown: true }),
    }),

    /** Its template draws all networks. */
    facebook: link('facebook', $localize`:@@org_admin.person_form.social:Social Media`),
    website: link('website'),
    linkedin: link('linkedin'),
    twitter: link('twitter'),
    xing: link('xing'),
    instagram: link('instagram'),

    lectures: ownField({
      heading: $localize`:@@org_admin.person_form.sessions:Assigned Sessions`,
      label: '',
      isShown: isSpeaker,
      read: ({ assignments }) => assignments.lectures,
      send: () => ({}), // they are the sessions'
    }),

    answers: ownField({
      heading: $localize`:@@org_admin.lecture_form.custom_data:Custom Data`,
      label: '',
      isShown: (values, { event }) => isSpeaker(values) && speakerQuestions(event).length > 0,
      // Questions without an answer get their defaults here, so the form starts with a value for
      // them.
      read: ({ event, person }) => person.customData.withDefaults(speakerQuestions(event)),
      send: (answers) => ({ customData: answers.toJson() }),
    }),

    isHighlight: toggle({
      heading: $localize`:@@org_admin.person_form.internal:Internal use`,
      label: $localize`:@@org_admin.person_form.highlight:Highlight this person`,
      read: ({ person }) => person.isHighlight,
      send: (isHighlight) => ({ isHighlight }),
    }),
    isVip: toggle({
      label: $localize`:@@org_admin.ticket_category.vip:VIP`,
      isShown: isDetail,
      read: ({ person }) => person.isVip,
      send: (isVip) => ({ isVip }),
    }),
    category: optionsField({
      label: $localize`:@@participant_lib.hint.category:Category`,
      isSingle: true,
      choices: ({ event }) => categoryChoices(event),
      isShown: isDetail,
      read: ({ person: { category } }) => new Set(category ? [category] : []),
      // As with the country, an empty choice is sent as null.
      send: ([category = null]) => ({ category }),
    }),
    tickets: optionsField({
      label: $localize`:@@org_admin.person_form.tickets:Tickets`,
      choices: ({ event }) => ticketChoices(event),
      isShown: isDetail,
      read: ({ person }) => new Set(person.tickets),
      send: (tickets) => ({ tickets: [...tickets] }),
    }),
    badges: optionsField({
      label: $localize`:@@org_admin.person_form.badges:Speaker tags`,
      // A tag without a label, or with an empty one, is shown by its own value.
      choices: ({ event }) => event.badges.map((value) => ({ value, label: event.badgeLabels.get(value) || value })),
      // If the event has no tags but the person still has one, the field stays, so that the tag
      // can be seen and taken away.
      isShown: ({ badges }, { event }) => event.badges.length > 0 || (badges as ReadonlySet<string>).size > 0,
      read: ({ person }) => new Set(person.badges),
      send: (badges) => ({ badges: [...badges] }),
    }),
    note: textField({
      label: $localize`:@@org_admin.person_form.note:Note`,
      hint: $localize`:@@org_admin.person_form.note_hint:Only organisers see it.`,
      isLong: true,
      read: ({ person }) => person.note,
      send: (note) => ({ note }),
    }),
  } satisfies CardFields<PersonRecord, SpeakerChanges>;
}

/**
 * Takes its fields from what `personFields` returns, so a field added there is known to the form's
 * values and controls too.
 */
export type PersonForm = RecordForm<PersonRecord, SpeakerChanges, ReturnType<typeof personFields>>;
