/*
 * Translates between a stored exhibitor or sponsor and the grouped value that the form edits. On
 * the way in, initialValue sorts the stored content into groups and reads the profile twice: as it
 * is official, and with the entries of the edit link laid over it. On the way out, changesOf and
 * creationOf take one profile and pass the shared groups through fieldsOf, which gives them the
 * shape of the backend. Nothing is remembered between calls, so the caller keeps the stored
 * exhibitor and passes it in again to save.
 */
import type { OrgVendorId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import type { ContactForm } from '@features/exhibitors/shared/contact-form/contact-form';
import { profileChanges, profileOf, type ProfileValues } from '@features/exhibitors/shared/contact-form/profile-changes';
import { mediaChanges } from '@repositories/media/media-list';
import { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import type { ValueOf } from '@repositories/organization/json-fields';
import { CraftSelection } from '@repositories/organization/tag-select/craft-selection';
import { vendorFields, vendorProjection, vendorSource } from '@repositories/vendor/vendor-model';
import type { VendorCreation, VendorUpdate } from '@repositories/vendor/vendor.api';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import type { EditedMedia } from '@ui-kit/media-edit/media-control.component';
import { differing } from '../../card/stored-values';
import type { Version } from '../../card/versioned-form';
import type { EventSource } from '../../frame/console-page';

/** The texts and contact data, of which there are two versions while an edit waits for approval. */
export interface VendorProfile extends Pick<ProfileValues, 'name' | 'description'> {
  readonly contact: ReturnType<ContactForm['getRawValue']>;
}

/** What organisers edit of an exhibitor or sponsor. */
export interface VendorFormValue extends Readonly<Record<Version, VendorProfile>> {
  readonly basic: {
    /** What organisers call it. */
    readonly adminName: TranslatedText;
    /** Participants see another name, that of the profile. */
    readonly hasPublicName: boolean;
    readonly photo: UploadedFile;
    readonly backgroundImage: UploadedFile;
  };
  readonly participation: {
    /** Its categories. */
    readonly exhibitor: string | null;
    readonly sponsor: string | null;
    readonly perks: ReadonlySet<string>;
    readonly hall: string;
    readonly booth: string;
    /** The exhibitors at whose booth it is. */
    readonly main: ReadonlySet<OrgVendorId>;
  };
  readonly people: {
    /** Accounts. */
    readonly admins: readonly string[];
    /** Profiles. */
    readonly staff: ReadonlySet<string>;
    readonly isSelfSelect: boolean;
    readonly staffCanChat: boolean;
    readonly staffCanMeet: boolean;
  };
  /** The meetings at its networking table. */
  readonly meetings: {
    readonly question: TranslatedText;
    readonly isAnswerRequired: boolean;
    readonly categories: ReadonlySet<string>;
  };
  readonly media: {
    readonly lists: EditedMedia;
    /** The addresses of its video. */
    readonly video: TranslatedText;
  };
  readonly classification: {
    readonly marks: readonly string[];
    readonly crafts: CraftSelection;
    readonly subjects: ReadonlySet<string>;
  };
  /** The answers to the organiser's own fields. */
  readonly customData: {
    /**
     * Stored in one list with the files. initialValue splits that list, and fieldsOf joins it
     * again with the answers first.
     */
    readonly answers: CustomDataCollection;
    readonly files: CustomDataCollection;
  };
  readonly internal: {
    /** Of its e-mails. */
    readonly locale: Locale;
    /**
     * Empty when there is none. An update then sends null, a creation leaves it undefined.
     */
    readonly extId: string;
  };
}

export type VendorContent = ValueOf<typeof vendorProjection> & ValueOf<typeof vendorFields> & ReturnType<typeof vendorSource>;

/** An exhibitor without content. Needs an injection context. */
export function blankVendor(orgId: string): VendorContent {
  return { ...vendorProjection({}, orgId), ...vendorFields({ quota: {} }, orgId), ...vendorSource({}, orgId) };
}

/** What the form starts with for an exhibitor that does not exist yet. */
export function newValue(
  blank: VendorContent,
  { orgId, primaryLocale, createVendorForm }: Pick<EventSource, 'orgId' | 'primaryLocale' | 'createVendorForm'>,
): VendorFormValue {
  const value = initialValue(blank, orgId);
  // The limits come from the event, because the blank is read from empty JSON and cannot know
  // them.
  const gallery = { config: createVendorForm.galleryConfig, items: [] };
  const portfolio = { config: createVendorForm.portfolioConfig, items: [] };
  return {
    ...value,
    people: { ...value.people, staffCanChat: true, staffCanMeet: true },
    media: { ...value.media, lists: { gallery, portfolio } },
    internal: { ...value.internal, locale: primaryLocale },
  };
}

/** What the form shows of a stored exhibitor. */
export function initialValue(vendor: VendorContent, orgId: string): VendorFormValue {
  const { nameSource, adminNameSource, form, photo, backgroundImage, customData } = vendor;
  // An entry with a filename is a file, any other is an answer. The order of [true, false] decides
  // which collection comes first, and the destructuring relies on it. From power with "2 kW" and
  // insurance with "proof.pdf", files gets insurance and answers gets power.
  const [files, answers] = [true, false].map((isFile) =>
    CustomDataCollection.fromJson(customData.toJson().filter(({ filename }) => !!filename === isFile)),
  ) as [CustomDataCollection, CustomDataCollection];
  // If only the name for participants is stored, it serves as the admin name too. changesOf
  // compares with this same value, so the borrowed name does not count as an edit.
  const adminName = adminNameSource.isEmpty() ? nameSource : adminNameSource;
  // hasPublicName is on if the stored name for participants differs from adminName, or if the edit
  // link brought a name. Norrvik twice gives off, Norrvik and Barges give on. If no name for
  // participants is stored, adminName is compared with itself, which leaves the decision to the
  // edit link.
  return {
    official: profileFrom(vendor),
    submitted: profileFrom({ ...vendor, ...enteredFields(form) }),
    basic: {
      adminName,
      hasPublicName: !adminName.equals(nameSource.isEmpty() ? adminName : nameSource) || !(form?.nameSource.isEmpty() ?? true),
      photo: { url: photo },
      backgroundImage: { url: backgroundImage },
    },
    participation: {
      exhibitor: vendor.vendor ?? null,
      sponsor: vendor.sponsor ?? null,
      perks: new Set(vendor.perks.map(({ perkId }) => perkId)),
      hall: vendor.hall,
      booth: vendor.booth,
      main: new Set(vendor.main),
    },
    people: {
      admins: vendor.admins,
      staff: new Set(vendor.staff),
      isSelfSelect: vendor.isSelfSelect,
      staffCanChat: vendor.staffCanChat,
      staffCanMeet: vendor.staffCanMeet,
    },
    meetings: {
      question: vendor.vipQuestionSource,
      isAnswerRequired: vendor.vipAnswerRequired,
      categories: new Set(vendor.vipCategories),
    },
    media: {
      lists: { gallery: vendor.gallery, portfolio: vendor.portfolio },
      video: vendor.video?.urlSource ?? TranslatedText.makeEmpty(),
    },
    classification: {
      marks: vendor.marks,
      crafts: CraftSelection.fromJson(vendor.crafts, orgId),
      subjects: new Set(vendor.subjects),
    },
    customData: { answers, files },
    internal: { locale: vendor.locale, extId: vendor.extId ?? '' },
  };
}

function profileFrom(vendor: VendorContent): VendorProfile {
  // The networks are then picked by name, so that anything else profileOf returns stays out of the
  // contact, which must match the raw value of the contact form.
  const { name, description, address, zipCode, city, country, email, phone, website, ...profile } = profileOf(vendor);
  const { linkedin, facebook, instagram, youtube, twitter, xing } = profile;
  const networks = { linkedin, facebook, instagram, youtube, twitter, xing };
  return { name, description, contact: { address, zipCode, city, country, email, phone, website, ...networks } };
}

/** What was entered by the edit link. Where it was left empty, the official version stands. */
function enteredFields(form: VendorContent['form']): Partial<VendorContent> {
  // A TranslatedText is an object and so truthy even without any text, which is why it is asked
  // itself.
  const isFilled = (value: unknown) => (value instanceof TranslatedText ? !value.isEmpty() : !!value);
  // Without a form this is an empty object, and both versions start out equal. With an empty phone
  // and a new email, only the email replaces the official value.
  return Object.fromEntries(Object.entries(form ?? {}).filter(([, value]) => isFilled(value)));
}

/** What an update sends: only what differs from the stored exhibitor. Of the profile, one version is saved. */
export function changesOf(vendor: VendorContent, orgId: string, value: VendorFormValue, version: Version): VendorUpdate {
  const { name, description, contact } = value[version];
  const { adminName, hasPublicName, photo, backgroundImage } = value.basic;
  // The name for participants follows the admin name when it is switched off or blank. Renaming
  // Norrvik to Norrvik AS with the switch off therefore changes both names.
  const publicName = hasPublicName && !name.trim().isEmpty() ? name : adminName;
  // Both sides go through fieldsOf, so a difference in form alone is no change: a space typed
  // after the hall is trimmed away before the comparison. The profile and the pictures are
  // compared by profileChanges instead.
  return {
    ...profileChanges(vendor, { ...contact, name: publicName, description, photo, backgroundImage }),
    ...differing(fieldsOf(initialValue(vendor, orgId)), fieldsOf(value)),
  } as VendorUpdate;
}

/** A new exhibitor is sent whole, and published at once. Without a name for participants, the backend takes the other one. */
export function creationOf(blank: VendorContent, { official, ...value }: VendorFormValue): VendorCreation {
  // The submitted profile remains in value but is not sent, as fieldsOf reads neither version.
  const { name, description, contact } = official;
  const { hasPublicName, photo, backgroundImage } = value.basic;
  // A creation takes these two in another shape than an update: undefined in place of null, and
  // the bare address in place of the video object.
  const { extId, video, ...fields } = fieldsOf(value);
  return {
    ...profileChanges(blank, { ...contact, description, photo, backgroundImage }),
    ...fields,
    name: hasPublicName ? name.trim().toJson() : {},
    isPublished: true,
    extId: extId ?? undefined,
    video: video?.url,
  } as VendorCreation;
}

/**
 * Reverses the grouping of initialValue. A field added there needs its line here as well, or
 * editing it would never reach an update or a creation.
 */
function fieldsOf({ basic, participation, people, meetings, media, classification, customData, internal }: Omit<VendorFormValue, Version>) {
  // The first language supplies the url, while urlSource keeps the addresses of all languages.
  // Without an address, url is undefined and the video is sent as null, which removes a stored
  // one.
  const [url] = Object.values(media.video.toJson());
  return {
    adminName: basic.adminName.trim().toJson(),
    vendor: participation.exhibitor,
    sponsor: participation.sponsor,
    perks: [...participation.perks],
    hall: participation.hall.trim(),
    booth: participation.booth.trim(),
    main: [...participation.main].map(({ vendorId }) => vendorId),
    admins: people.admins,
    staff: [...people.staff],
    isSelfSelect: people.isSelfSelect,
    staffCanChat: people.staffCanChat,
    staffCanMeet: people.staffCanMeet,
    vipQuestion: meetings.question.trim().toJson(),
    vipAnswerRequired: meetings.isAnswerRequired,
    vipCategories: [...meetings.categories],
    gallery: mediaChanges(media.lists.gallery),
    portfolio: mediaChanges(media.lists.portfolio),
    video: url ? { kind: 'EMBED', url, urlSource: media.video.toJson() } : null,
    marks: classification.marks,
    crafts: classification.crafts.toJson(),
    businessAreas: [...classification.subjects],
    customData: [...customData.answers.toJson(), ...customData.files.toJson()],
    locale: Locale.toJson(internal.locale),
    extId: internal.extId.trim() || null,
  };
}
