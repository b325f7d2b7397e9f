/*
 * Describes, field by field, how the exhibitor form reads its values from a VendorRecord and turns
 * them into parts of a VendorUpdate. Fields of the shared contact, profile and question forms are
 * adapted by ofVendor, while the others are written out here. Around the table stand the
 * conversions of whole exhibitors: the start values of a new one, the overlay of what came in by
 * the edit link, and the step from an update to a creation. The two names and their switch depend
 * on each other and have to be changed together.
 */
import { isSame } from '@core/forms/merge';
import type { Field, FormValues, ValuesOf } from '@core/forms/record-form';
import type { OrgVendorId } from '@core/ids/org-ids';
import { isPlayerAddress } from '@core/links/web-address';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { FlagSet } from '@core/values/flag-set';
import { pictureTexts } from '@features/exhibitors/shared/contact-form/contact-texts';
import { contactFields, profileFields } from '@features/exhibitors/shared/contact-form/profile-fields';
import { answerFields } from '@features/exhibitors/shared/questions/questions';
import { mediaDifferences } from '@repositories/media/media-list';
import { videoJson } from '@repositories/media/video-json';
import type { ValueOf } from '@repositories/json-fields';
import { MapAvailability } from '@repositories/organization/organization-model';
import { CraftSelection } from '@repositories/organization/tag-select/craft-selection';
import { hallAndBoothLabel } from '@repositories/vendor/hall-and-booth-label';
import { readVendor, vendorProjection, vendorSource } from '@repositories/vendor/vendor-model';
import type { VendorCreation, VendorUpdate } from '@repositories/vendor/vendor.api';
import { categoryChoices, exhibitorChoices, sponsorChoices } from '../../card/event-choices';
import {
  type CardField,
  type CardFields,
  type Choice,
  choice,
  optionsField,
  ownField,
  textField,
  toggle,
  translatedField,
} from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';

/**
 * Three views of the same exhibitor in one type. newVendor builds its blank from the same three
 * functions, so a further part has to be added in both places.
 */
export type VendorContent = ValueOf<typeof vendorProjection> & ValueOf<typeof readVendor> & ReturnType<typeof vendorSource>;

/** What the form reads. */
export interface VendorRecord {
  readonly event: EventSource;
  readonly vendor: VendorContent;
  /**
   * An empty list hides the field for perks.
   */
  readonly perks: readonly Choice<string>[];
  /** The names of its networking tables; undefined while they load, and null if they could not be read. */
  readonly tables?: readonly string[] | null;
  /** The event has marks or crafts to choose from. */
  readonly hasTags: boolean;
  /** In which it can get e-mails. */
  readonly languages: readonly Choice<Locale>[];
}

/** What a new exhibitor starts with. Needs an injection context. */
export function newVendor({ orgId, primaryLocale, createVendorForm }: EventSource): VendorContent {
  // This local blank has the shape that the form reads; the constant of the same name further down
  // has the shape that the backend is sent.
  const blank = { ...vendorProjection({}, orgId), ...readVendor({ quota: {} }, orgId), ...vendorSource({}, orgId) };
  // Later entries win: the switches for chats and meetings start on, the language is the event's
  // primary one, and both media lists are empty but carry the event's limits.
  return {
    ...blank,
    ...{ staffCanChat: true, staffCanMeet: true, locale: primaryLocale },
    gallery: { config: createVendorForm.galleryConfig, items: [] },
    portfolio: { config: createVendorForm.portfolioConfig, items: [] },
  };
}

/** The exhibitor with what was entered by the edit link. What was left empty there stays official. */
export function withVendorProposal(vendor: VendorContent): VendorContent {
  // A TranslatedText is an object and therefore truthy even without any text, so it has to be
  // asked itself. Other values count by truthiness: an empty string or null does not replace
  // anything.
  const isFilled = (value: unknown) => (value instanceof TranslatedText ? !value.isEmpty() : !!value);
  // Filled entries are copied by key, so the form has to use the same names as the exhibitor. An
  // empty nameSource in it leaves the official name alone, and without a form the content stays as
  // it was. The form itself remains in the result, where hasPublicName looks at it.
  return { ...vendor, ...Object.fromEntries(Object.entries(vendor.form ?? {}).filter(([, value]) => isFilled(value))) };
}

/** A new exhibitor is created as a whole, also with what its event has no use for, and the form leaves out. */
const blank = {
  ...{ description: {}, address: '', zipCode: '', city: {}, country: null, email: '', phone: '', website: '' },
  ...{ facebook: '', linkedin: '', twitter: '', xing: '', instagram: '', youtube: '' },
  ...{ perks: [], marks: [], crafts: [], businessAreas: [], customData: [], gallery: [], portfolio: [] },
  ...{ vipQuestion: {}, vipAnswerRequired: false, vipCategories: [] },
};

/** Without a name for participants, the backend takes the other one. */
export function vendorCreation({ deletePhoto: _, deleteBackgroundImage: __, video, extId, ...fields }: VendorUpdate): VendorCreation {
  // The form sends the organisers' name as the participants' name if there is no other, so equal
  // values mean that no separate name was chosen. With { en: 'A' } in both, the creation gets an
  // empty name; with 'A' and 'B' it keeps both.
  const name = isSame(fields.name, fields.adminName) ? {} : fields.name;
  // The order matters: entered fields replace the blanks, and the name decided above replaces the
  // entered one. The deletion flags are taken out beforehand, as a new exhibitor has no pictures
  // to delete. Of a video its url is sent, and an empty video or external ID is left out
  // altogether.
  return { ...blank, ...fields, name, ...(video && { video: video.url }), ...(extId && { extId }) };
}

/**
 * The shared fields work on an exhibitor alone, while this form hands each field a whole
 * VendorRecord, so the wrapper unpacks the exhibitor for reading and sending. The label is empty
 * because the caller may spread its own texts over the result.
 */
function ofVendor<V>({ read, send, validators }: Field<V, VendorContent, VendorUpdate>) {
  return {
    ...{ label: '', validators },
    read: ({ vendor }: VendorRecord) => read(vendor),
    send: (value: V, values: FormValues, stored: V, { vendor }: VendorRecord) => send(value, values, stored, vendor),
  };
}

/** One template draws all of them. */
const contact = Object.fromEntries(
  Object.entries(contactFields).map(([name, field]) => [
    name,
    { ...ownField(ofVendor(field as Field<unknown, VendorContent, VendorUpdate>)), hasVersions: true },
  ]),
) as { readonly [K in keyof typeof contactFields]: CardField<ValuesOf<typeof contactFields>[K], VendorRecord, VendorUpdate> };

/** The name that only participants see, if there is one. */
function publicName({ hasPublicName, name }: FormValues): TranslatedText | undefined {
  // The text is trimmed first, so a name of spaces counts as none. With the switch off, a name
  // that is still typed in the hidden field is ignored as well.
  const own = (name as TranslatedText).trim();
  return hasPublicName && !own.isEmpty() ? own : undefined;
}

/**
 * Shared by the switch and the name field, as a change of either can alter what participants see.
 * With 'A' for organisers and 'B' for participants it sends B while the switch is on, and A when
 * it is off or B is empty.
 */
const sendName = (_: unknown, values: FormValues): VendorUpdate => ({
  name: (publicName(values) ?? (values['adminName'] as TranslatedText).trim()).toJson(),
});

/**
 * An exhibitor may have no separate name for organisers; then the form starts with the one for
 * participants.
 */
const adminNameOf = ({ adminNameSource, nameSource }: VendorContent) => (adminNameSource.isEmpty() ? nameSource : adminNameSource);

/**
 * Like hasTables below, this has the signature of isShown but looks only at the record, so typing
 * in the form does not change the answer.
 */
const hasTags = (_: FormValues, { hasTags }: VendorRecord) => hasTags;
const hasTables = (_: FormValues, { event }: VendorRecord) => event.isVipSpotEnabled;

/** What organisers edit of an exhibitor or sponsor. The templates of the own fields are the form's. */
export const vendorFields = {
  adminName: translatedField({
    heading: $localize`:@@org_admin.vendor_form.basic:Basic Info`,
    label: $localize`:@@org_admin.vendor_form.name:Name`,
    required: true,
    read: ({ vendor }) => adminNameOf(vendor),
    // Without a public name the new name has to go into both fields, or participants would keep
    // seeing the old one. Renaming A to B then sends B twice; with a public name C, it sends just
    // the adminName.
    send: (adminName, values) => ({ adminName, ...(!publicName(values) && { name: adminName }) }),
  }),
  hasPublicName: toggle({
    label: $localize`:@@org_admin.vendor_form.has_public_name:Participants see another name`,
    // On if the stored name for participants is filled and differs from the organisers' name, or
    // if a name came in by the edit link. Without a form the inner expression falls back to true,
    // which the negation turns into no reason to switch on.
    read: ({ vendor }) =>
      !(vendor.nameSource.isEmpty() || adminNameOf(vendor).equals(vendor.nameSource)) || !(vendor.form?.nameSource.isEmpty() ?? true),
    send: sendName,
  }),
  name: translatedField({
    label: $localize`:@@org_admin.vendor_form.public_name:Name for participants`,
    hasVersions: true,
    // Hiding the field does not clear its value; publicName checks the switch again before using
    // it.
    isShown: ({ hasPublicName }) => !!hasPublicName,
    read: ({ vendor }) => vendor.nameSource,
    send: sendName,
  }),
  description: translatedField({
    label: $localize`:@@org_admin.vendor_form.description:Description`,
    isLong: true,
    isMarkdown: true,
    hasVersions: true,
    read: ({ vendor }) => vendor.descriptionSource,
    send: (description) => ({ description }),
  }),

  directory: ownField({
    heading: $localize`:@@org_admin.vendor_form.participation:Participation`,
    label: '',
    hint: $localize`:@@org_admin.vendor_form.needs_category:Participants find only exhibitors that have a category. This event has none yet: you add them under “Sponsors & Exhibitors”, “Settings”.`,
    // Concerns events that keep exhibitors and sponsors apart and have no category of either kind;
    // a single category makes the notice disappear.
    isShown: (_, { event }) => !event.isVendorSponsorCombined && !event.vendorOrder.length && !event.sponsorOrder.length,
    read: () => undefined,
    // This entry is a notice with a place in the form, not a value, so it contributes nothing to
    // the update.
    send: () => ({}),
  }),
  exhibitor: choice({
    label: $localize`:@@org_admin.vendor_form.exhibitor:Category as exhibitor`,
    // Follows the two choices as they are typed: either category is enough to silence the warning,
    // and a combined event never shows it.
    hint: ({ exhibitor, sponsor }, { event }) =>
      exhibitor || sponsor || event.isVendorSponsorCombined
        ? ''
        : $localize`:@@org_admin.vendor_form.no_category:Without a category, participants find it in no directory.`,
    choices: ({ event }) => exhibitorChoices(event),
    // A missing category becomes null, so that no choice is a definite value, for reading here and
    // for sending below.
    read: ({ vendor }): string | null => vendor.vendor ?? null,
    send: (vendor) => ({ vendor }),
  }),
  sponsor: choice({
    label: $localize`:@@org_admin.vendor_form.sponsor:Category as sponsor`,
    choices: ({ event }) => sponsorChoices(event),
    isBeside: true,
    read: ({ vendor }): string | null => vendor.sponsor ?? null,
    send: (sponsor) => ({ sponsor }),
  }),
  hall: textField({
    label: $localize`:@@org_admin.vendor_form.hall:Hall`,
    // The place comes from the record, not from the hall and booth being typed, as these first
    // parameters are ignored. If the map is not enabled there is no hint, since the typed texts
    // are then not replaced by it.
    hint: (_, { event, vendor }) => {
      if (event.mapConfig.availability !== MapAvailability.ENABLED) return '';
      const place = hallAndBoothLabel(vendor, event)?.label;
      return place
        ? $localize`:@@org_admin.vendor_form.place_on_map:Participants see its place on the map instead: ${place}:place:`
        : $localize`:@@org_admin.vendor_form.no_place_on_map:Participants see its place on the map instead, but it has none there yet.`;
    },
    read: ({ vendor }) => vendor.hall,
    send: (hall) => ({ hall }),
  }),
  booth: textField({
    label: $localize`:@@org_admin.vendor_form.booth:Booth`,
    isBeside: true,
    read: ({ vendor }) => vendor.booth,
    send: (booth) => ({ booth }),
  }),
  main: ownField({
    label: $localize`:@@org_admin.vendor_form.main:At the booth of`,
    read: ({ vendor }): ReadonlySet<OrgVendorId> => new Set(vendor.main),
    // The set holds full ids with their organisation, while the update takes the bare vendorId.
    send: (main) => ({ main: [...main].map(({ vendorId }) => vendorId) }),
  }),
  perks: optionsField({
    label: $localize`:@@org_admin.vendor_form.perks:Perks`,
    choices: ({ perks }) => perks,
    isShown: (_, { perks }) => perks.length > 0,
    // The form works with perk ids alone, which are also what the choices and the update use.
    read: ({ vendor }) => new Set(vendor.perks.map(({ perkId }) => perkId)),
    send: (perks) => ({ perks: [...perks] }),
  }),

  ...contact,
  address: {
    ...contact.address,
    heading: $localize`:@@org_admin.vendor_form.contact:General partner contact details`,
  },

  admins: ownField({
    heading: $localize`:@@org_admin.vendor_form.people:People`,
    label: $localize`:@@org_admin.vendor_form.admins:Admins`,
    read: ({ vendor }) => vendor.admins,
    send: (admins) => ({ admins }),
  }),
  staff: ownField({
    label: $localize`:@@org_admin.vendor_form.staff:Staff`,
    read: ({ vendor }): ReadonlySet<string> => new Set(vendor.staff),
    send: (staff) => ({ staff: [...staff] }),
  }),
  staffCanChat: toggle({
    label: $localize`:@@org_admin.vendor_form.staff_chat:Participants can chat with the staff`,
    // Combines the switch as it stands in the form with the quota of the record, so the warning
    // appears as soon as chats are switched off.
    hint: ({ staffCanChat }, { vendor }) =>
      !staffCanChat && vendor.quota.isDirectCallEnabled
        ? $localize`:@@org_admin.vendor_form.no_calls:Without chats, its page does not offer calls to the staff either.`
        : '',
    read: ({ vendor }) => vendor.staffCanChat,
    send: (staffCanChat) => ({ staffCanChat }),
  }),
  staffCanMeet: toggle({
    label: $localize`:@@org_admin.vendor_form.staff_meet:Participants can ask the staff for meetings`,
    // One of the two kinds of meeting is enough. The switch stays usable without them; only the
    // hint changes.
    hint: (_, { event }) =>
      event.isSpotEnabled || event.isPhoneSpotEnabled
        ? ''
        : $localize`:@@org_admin.vendor_form.no_meetings:This event has no meetings between participants.`,
    read: ({ vendor }) => vendor.staffCanMeet,
    send: (staffCanMeet) => ({ staffCanMeet }),
  }),
  isSelfSelect: toggle({
    label: $localize`:@@org_admin.vendor_form.self_select:Participants can name it as their company`,
    read: ({ vendor }) => vendor.isSelfSelect,
    send: (isSelfSelect) => ({ isSelfSelect }),
  }),

  photo: ownField({
    ...ofVendor(profileFields.photo),
    ...pictureTexts.photo,
    heading: $localize`:@@org_admin.vendor_form.media:Pictures and files`,
  }),
  backgroundImage: ownField({
    ...ofVendor(profileFields.backgroundImage),
    ...pictureTexts.backgroundImage,
  }),
  media: ownField({
    label: '',
    // A maximum of zero counts as not included. One list with room is enough to drop the hint.
    hint: (_, { vendor: { gallery, portfolio } }) =>
      gallery.config.maxCount || portfolio.config.maxCount
        ? ''
        : $localize`:@@org_admin.vendor_form.no_media:Its package has no gallery, and no files.`,
    read: ({ vendor: { gallery, portfolio } }) => ({ gallery, portfolio }),
    // The stored lists are passed beside the entered ones, because the update is worked out from
    // both.
    send: (lists, _, stored) => mediaDifferences(stored, lists),
  }),
  video: ownField({
    label: $localize`:@@org_admin.vendor_form.video:Video address`,
    validators: [isPlayerAddress],
    isShown: (_, { event }) => event.videos.isVendorEnabled,
    // An exhibitor without a video still gives an empty text, so the control and its validator
    // have a TranslatedText to work with.
    read: ({ vendor }) => vendor.video?.urlSource ?? TranslatedText.makeEmpty(),
    send: (video) => ({ video: videoJson(video.trim().toJson()) }),
  }),

  marks: ownField({
    heading: $localize`:@@org_admin.vendor_form.classification:Classification`,
    label: '',
    isShown: hasTags,
    read: ({ vendor }) => FlagSet.fromArray(vendor.marks),
    send: (marks) => ({ marks: marks.toArray() }),
  }),
  crafts: ownField({
    label: '',
    isShown: hasTags,
    // The organisation id is needed as well, as the stored crafts are read in the context of their
    // event.
    read: ({ event, vendor }) => CraftSelection.fromJson(vendor.crafts, event.orgId),
    send: (crafts) => ({ crafts: crafts.toJson() }),
  }),
  subjects: optionsField({
    label: $localize`:@@vendor_lib.filters.subjects:Fields of work`,
    // A subject without a label is shown by its raw value, so it can still be chosen or removed.
    choices: ({ event }) => event.subjects.map((value) => ({ value, label: event.subjectLabels.get(value) ?? value })),
    isShown: (_, { event }) => event.subjects.length > 0,
    read: ({ vendor }) => new Set(vendor.subjects),
    // The same values have two names: they are read as subjects and sent as businessAreas.
    send: (subjects) => ({ businessAreas: [...subjects] }),
  }),

  tables: ownField({
    heading: $localize`:@@org_admin.vendor_form.meetings:Networking table`,
    label: '',
    isShown: hasTables,
    // Passed on as it is, so whatever draws the field has to tell loading, failure and an empty
    // list apart.
    read: ({ tables }) => tables,
    send: () => ({}), // they are assigned elsewhere
  }),
  question: translatedField({
    label: $localize`:@@org_admin.vendor_form.question:Question for people who request a meeting`,
    isShown: hasTables,
    read: ({ vendor }) => vendor.vipQuestionSource,
    send: (vipQuestion) => ({ vipQuestion }),
  }),
  isAnswerRequired: toggle({
    label: $localize`:@@org_admin.vendor_form.answer_required:An answer is required`,
    // Depends on the question as it is being typed: a question of spaces counts as none, and then
    // there is nothing to answer. The first test keeps the switch hidden in events without the
    // tables.
    isShown: (values, record) => hasTables(values, record) && !(values['question'] as TranslatedText).trim().isEmpty(),
    read: ({ vendor }) => vendor.vipAnswerRequired,
    send: (vipAnswerRequired) => ({ vipAnswerRequired }),
  }),
  categories: optionsField({
    label: $localize`:@@org_admin.vendor_form.categories:Only for these participant categories`,
    choices: ({ event }) => categoryChoices(event),
    isShown: hasTables,
    read: ({ vendor }) => new Set(vendor.vipCategories),
    send: (vipCategories) => ({ vipCategories: [...vipCategories] }),
  }),

  answers: ownField({
    ...ofVendor(answerFields.answers),
    heading: $localize`:@@org_admin.vendor_form.custom_data:Custom Data`,
    // Counts the fields that the exhibitor fills in and those for organisers alone. One of either
    // is enough, since the dialog lists both groups together.
    isShown: (_, { event }) => event.customFields.filtered('vendor').length + event.customFields.filtered('vendorOrgAdmin').length > 0,
  }),
  files: ownField({
    ...ofVendor(answerFields.files),
    isShown: (_, { event }) => event.customFields.filtered('vendorFile').length > 0,
  }),

  extId: textField({
    heading: $localize`:@@org_admin.vendor_form.internal:Internal use`,
    label: $localize`:@@org_admin.vendor_form.ext_id:External ID`,
    read: ({ vendor }) => vendor.extId ?? '',
    // The text field needs a string and the update uses null for no ID, so the two are converted
    // both ways. On creation, vendorCreation then leaves the null out.
    send: (extId) => ({ extId: extId || null }),
  }),
  locale: choice({
    label: $localize`:@@org_admin.vendor_form.locale:Email language`,
    choices: ({ languages }) => languages,
    isBeside: true,
    read: ({ vendor }) => vendor.locale,
    send: (locale) => ({ locale: Locale.toJson(locale) }),
  }),
} satisfies CardFields<VendorRecord, VendorUpdate>;
