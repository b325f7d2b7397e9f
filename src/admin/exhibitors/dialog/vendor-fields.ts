import type { Field, FormValues, ValuesOf } from '@core/forms/record-form';
import type { OrgVendorId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { FlagSet } from '@core/values/flag-set';
import { contactFields, profileFields } from '@features/exhibitors/shared/contact-form/profile-fields';
import { mediaDifferences } from '@repositories/media/media-list';
import { videoJson } from '@repositories/media/video';
import { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import type { ValueOf } from '@repositories/organization/json-fields';
import { CraftSelection } from '@repositories/organization/tag-select/craft-selection';
import { vendorFields as readVendor, vendorProjection, vendorSource } from '@repositories/vendor/vendor-model';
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

export type VendorContent = ValueOf<typeof vendorProjection> & ValueOf<typeof readVendor> & ReturnType<typeof vendorSource>;

/** What the form reads. */
export interface VendorRecord {
  readonly event: EventSource;
  readonly vendor: VendorContent;
  readonly perks: readonly Choice<string>[];
  /** The names of its networking tables. */
  readonly tables: readonly string[];
  /** In which it can get e-mails. */
  readonly languages: readonly Choice<Locale>[];
}

/** What a new exhibitor starts with. Needs an injection context. */
export function newVendor({ orgId, primaryLocale, createVendorForm }: EventSource): VendorContent {
  const blank = { ...vendorProjection({}, orgId), ...readVendor({ quota: {} }, orgId), ...vendorSource({}, orgId) };
  return {
    ...blank,
    ...{ staffCanChat: true, staffCanMeet: true, locale: primaryLocale },
    gallery: { config: createVendorForm.galleryConfig, items: [] },
    portfolio: { config: createVendorForm.portfolioConfig, items: [] },
  };
}

/** The exhibitor with what was entered by the edit link. What was left empty there stays official. */
export function withProposal(vendor: VendorContent): VendorContent {
  const isFilled = (value: unknown) => (value instanceof TranslatedText ? !value.isEmpty() : !!value);
  return { ...vendor, ...Object.fromEntries(Object.entries(vendor.form ?? {}).filter(([, value]) => isFilled(value))) };
}

/** A new exhibitor is published at once. Without a name for participants, the backend takes the other one. */
export function creationOf(
  { deletePhoto: _, deleteBackgroundImage: __, video, ...fields }: VendorUpdate,
  { hasPublicName }: FormValues,
): VendorCreation {
  const entered = Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== null && value !== ''));
  return { ...entered, name: hasPublicName ? fields.name : {}, isPublished: true, video: video?.url } as VendorCreation;
}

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
  const own = (name as TranslatedText).trim();
  return hasPublicName && !own.isEmpty() ? own : undefined;
}

const sendName = (_: unknown, values: FormValues): VendorUpdate => ({
  name: (publicName(values) ?? (values['adminName'] as TranslatedText).trim()).toJson(),
});

const adminNameOf = ({ adminNameSource, nameSource }: VendorContent) => (adminNameSource.isEmpty() ? nameSource : adminNameSource);

/** The answers to questions of one kind. Both are sent together. */
const customData = (isFile: boolean) => ({
  label: '',
  read: ({ vendor }: VendorRecord) => CustomDataCollection.fromJson(vendor.customData.toJson().filter((it) => !!it.filename === isFile)),
  send: (_: CustomDataCollection, { answers, files }: FormValues): VendorUpdate => ({
    customData: [answers, files].flatMap((it) => (it as CustomDataCollection).toJson()),
  }),
});

const hasTables = (_: FormValues, { event }: VendorRecord) => event.isVipSpotEnabled;

/** What organisers edit of an exhibitor or sponsor. The templates of the own fields are the form's. */
export const vendorFields = {
  adminName: translatedField({
    heading: $localize`:@@org_admin.vendor_form.basic:Basic Info`,
    label: $localize`:@@org_admin.vendor_form.name:Name`,
    required: true,
    read: ({ vendor }) => adminNameOf(vendor),
    send: (adminName, values) => ({ adminName, ...(!publicName(values) && { name: adminName }) }),
  }),
  hasPublicName: toggle({
    label: $localize`:@@org_admin.vendor_form.has_public_name:Participants see another name`,
    read: ({ vendor }) =>
      !(vendor.nameSource.isEmpty() || adminNameOf(vendor).equals(vendor.nameSource)) || !(vendor.form?.nameSource.isEmpty() ?? true),
    send: sendName,
  }),
  name: translatedField({
    label: $localize`:@@org_admin.vendor_form.public_name:Name for participants`,
    hasVersions: true,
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

  exhibitor: choice({
    heading: $localize`:@@org_admin.vendor_form.participation:Participation`,
    label: $localize`:@@org_admin.vendor_form.exhibitor:Category as exhibitor`,
    hint: ({ exhibitor, sponsor }) =>
      exhibitor || sponsor ? '' : $localize`:@@org_admin.vendor_form.no_category:Without a category, participants find it in no directory.`,
    choices: ({ event }) => exhibitorChoices(event),
    read: ({ vendor }): string | null => vendor.vendor ?? null,
    send: (vendor) => ({ vendor }) as VendorUpdate,
  }),
  sponsor: choice({
    label: $localize`:@@org_admin.vendor_form.sponsor:Category as sponsor`,
    choices: ({ event }) => sponsorChoices(event),
    isBeside: true,
    read: ({ vendor }): string | null => vendor.sponsor ?? null,
    send: (sponsor) => ({ sponsor }) as VendorUpdate,
  }),
  hall: textField({
    label: $localize`:@@org_admin.vendor_form.hall:Hall`,
    read: ({ vendor }) => vendor.hall,
    send: (hall) => ({ hall: hall.trim() }),
  }),
  booth: textField({
    label: $localize`:@@org_admin.vendor_form.booth:Booth`,
    isBeside: true,
    read: ({ vendor }) => vendor.booth,
    send: (booth) => ({ booth: booth.trim() }),
  }),
  main: ownField({
    label: $localize`:@@org_admin.vendor_form.main:At the booth of`,
    read: ({ vendor }): ReadonlySet<OrgVendorId> => new Set(vendor.main),
    send: (main) => ({ main: [...main].map(({ vendorId }) => vendorId) }),
  }),
  perks: optionsField({
    label: $localize`:@@org_admin.vendor_form.perks:Perks`,
    choices: ({ perks }) => perks,
    isShown: (_, { perks }) => perks.length > 0,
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
    read: ({ vendor }) => vendor.staffCanChat,
    send: (staffCanChat) => ({ staffCanChat }),
  }),
  staffCanMeet: toggle({
    label: $localize`:@@org_admin.vendor_form.staff_meet:Participants can ask the staff for meetings`,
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
    heading: $localize`:@@org_admin.vendor_form.media:Pictures and files`,
    label: $localize`:@@form_edit_vendor_lib.header.logo:Logo`,
  }),
  backgroundImage: ownField({
    ...ofVendor(profileFields.backgroundImage),
    label: $localize`:@@form_edit_vendor_lib.header.cover:Cover picture`,
  }),
  media: ownField({
    label: '',
    read: ({ vendor: { gallery, portfolio } }) => ({ gallery, portfolio }),
    send: (lists, _, stored) => mediaDifferences(stored, lists),
  }),
  video: ownField({
    label: $localize`:@@org_admin.vendor_form.video:Address of a video`,
    read: ({ vendor }) => vendor.video?.urlSource ?? TranslatedText.makeEmpty(),
    send: (video) => ({ video: videoJson(video.trim().toJson()) }) as VendorUpdate,
  }),

  marks: ownField({
    heading: $localize`:@@org_admin.vendor_form.classification:Classification`,
    label: '',
    read: ({ vendor }) => FlagSet.fromArray(vendor.marks),
    send: (marks) => ({ marks: marks.toArray() }),
  }),
  crafts: ownField({
    label: '',
    read: ({ event, vendor }) => CraftSelection.fromJson(vendor.crafts, event.orgId),
    send: (crafts) => ({ crafts: crafts.toJson() }),
  }),
  subjects: optionsField({
    label: $localize`:@@vendor_lib.filters.subjects:Fields of work`,
    choices: ({ event }) => event.subjects.map((value) => ({ value, label: event.subjectLabels.get(value) ?? value })),
    isShown: (_, { event }) => event.subjects.length > 0,
    read: ({ vendor }) => new Set(vendor.subjects),
    send: (subjects) => ({ businessAreas: [...subjects] }),
  }),

  tables: ownField({
    heading: $localize`:@@org_admin.vendor_form.meetings:Networking table`,
    label: '',
    isShown: hasTables,
    read: ({ tables }) => tables,
    send: () => ({}), // they are assigned elsewhere
  }),
  question: translatedField({
    label: $localize`:@@org_admin.vendor_form.question:Question to those who ask for a meeting`,
    isShown: hasTables,
    read: ({ vendor }) => vendor.vipQuestionSource,
    send: (vipQuestion) => ({ vipQuestion }),
  }),
  isAnswerRequired: toggle({
    label: $localize`:@@org_admin.vendor_form.answer_required:An answer is required`,
    isShown: hasTables,
    read: ({ vendor }) => vendor.vipAnswerRequired,
    send: (vipAnswerRequired) => ({ vipAnswerRequired }),
  }),
  categories: optionsField({
    label: $localize`:@@org_admin.vendor_form.categories:Only for these categories of participants`,
    choices: ({ event }) => categoryChoices(event),
    isShown: hasTables,
    read: ({ vendor }) => new Set(vendor.vipCategories),
    send: (vipCategories) => ({ vipCategories: [...vipCategories] }),
  }),

  answers: ownField({
    ...customData(false),
    heading: $localize`:@@org_admin.vendor_form.custom_data:Custom Data`,
    isShown: (_, { event }) => event.customFields.filtered('vendor').length + event.customFields.filtered('vendorOrgAdmin').length > 0,
  }),
  files: ownField({
    ...customData(true),
    isShown: (_, { event }) => event.customFields.filtered('vendorFile').length > 0,
  }),

  extId: textField({
    heading: $localize`:@@org_admin.vendor_form.internal:Internal use`,
    label: $localize`:@@org_admin.vendor_form.ext_id:External ID`,
    read: ({ vendor }) => vendor.extId ?? '',
    send: (extId) => ({ extId: extId.trim() || null }) as VendorUpdate,
  }),
  locale: choice({
    label: $localize`:@@org_admin.vendor_form.locale:Language of its emails`,
    choices: ({ languages }) => languages,
    isBeside: true,
    read: ({ vendor }) => vendor.locale,
    send: (locale) => ({ locale: Locale.toJson(locale) }),
  }),
} satisfies CardFields<VendorRecord, VendorUpdate>;
