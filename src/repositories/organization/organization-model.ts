import { tzOffset } from '@date-fns/tz/tzOffset';
import { Locale } from '@core/locale/locale.api';
import { OrgCatalogId, OrgMapLayerId } from '@core/ids/org-ids';
import { PeriodCollection, type PeriodJson } from '@core/time/period.api';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { Course } from './course';
import { CustomFieldCollection } from './custom-field/custom-field';
import type { CustomFieldJson } from './custom-field/custom-field.api';
import { defaultEmailLayout } from './default-email-layout';
import { EventType } from './event-type';
import {
  count,
  fileAddress,
  flag,
  forOrganisers,
  labels,
  list,
  object,
  oneOf,
  optionalText,
  tagSet,
  text,
  texts,
  translated,
  translatedLabels,
  translatedText,
} from '../json-fields';
import { homeConfig } from './home-config';
import { lectureConfig, lectureFilterConfig, lecturePartConfig } from './lecture-config';
import { meetingSlotConfig } from './meeting-slot-config';
import { menuConfig, pageMenu } from './menu-config';
import { onboardForm, readOnboardForm } from './onboard-form';
import { openingDate } from './opening-date';
import type { OrganizationJson } from './organization.api';
import { tagSelects } from './tag-select/tag-select';
import { createVendorFormConfig } from './vendor-form';

/** A time zone that this browser does not know reads as '': dates could not be formatted in it. */
const timezone = (json = '') => (Number.isNaN(tzOffset(json, new Date())) ? '' : json);

export const SponsorAnimation = stringEnum('SponsorAnimation', ['NONE', 'FADING', 'SCROLLING', 'SLIDING']);
export type SponsorAnimation = EnumValue<typeof SponsorAnimation>;

export const LectureLanguageSupport = stringEnum('LectureLanguageSupport', ['NONE', 'SINGLE', 'MULTI']);
export type LectureLanguageSupport = EnumValue<typeof LectureLanguageSupport>;

/** ADMIN: only organisers see the map. */
export const MapAvailability = stringEnum('MapAvailability', ['DISABLED', 'ADMIN', 'ENABLED']);
export type MapAvailability = EnumValue<typeof MapAvailability>;

export const VendorRatingSystem = stringEnum('VendorRatingSystem', ['STAR', 'SCORE']);
export type VendorRatingSystem = EnumValue<typeof VendorRatingSystem>;

/** Who may write posts. ADMIN: only organisers. MEMBER: participants as well. */
export const PostPermission = stringEnum('PostPermission', ['ADMIN', 'MEMBER']);
export type PostPermission = EnumValue<typeof PostPermission>;

/** The order of search results that match equally well. */
export const TrivialOrder = stringEnum('TrivialOrder', ['ALPHABETIC', 'CTIME']);
export type TrivialOrder = EnumValue<typeof TrivialOrder>;

const periods = (json?: readonly PeriodJson[]) => PeriodCollection.fromJson(json);

const colorTheme = object({
  isEnabled: flag,
  isDark: (json?: boolean) => json,
  /** Defaults to the app's own colour. */
  color: object({
    primary: optionalText,
    secondary: optionalText,
    tertiary: optionalText,
    neutral: optionalText,
    success: optionalText,
    warning: optionalText,
    error: optionalText,
  }),
  extra: list(object({ id: text, name: text, color: text })),
});

/** How the event's e-mails look. */
const branding = object({
  logo: text,
  primaryColor: text,
  header: text,
  headerVisible: (json = defaultEmailLayout.headerVisible) => json,
  content: text,
  textLeft: translatedText,
  textRight: translatedText,
  textFooter: translatedText,
  /** In pixels. */
  sectionGap: (json = defaultEmailLayout.sectionGap) => json,
  sectionBorderRadius: (json = defaultEmailLayout.sectionBorderRadius) => json,
});

/** The fields of an event. Organisers get additional fields, and some fields in an editable form. */
export const readOrganization = object(
  {
    ...translated({ name: text, description: text, city: text, location: text, building: text }),
    logo: fileAddress,
    /** Shown at the head of the event's screens. */
    photo: fileAddress,
    teaser: fileAddress,
    banner: fileAddress,
    splashscreen: fileAddress,
    /** Behind the screens of onboarding. */
    background: fileAddress,
    primaryColor: optionalText,
    colorTheme,
    sponsorAnimation: oneOf(SponsorAnimation, SponsorAnimation.NONE),
    /** The languages in which organisers write, the main one first. */
    locales: list(oneOf(Locale)),
    timezone,
    course: oneOf(Course, Course.ON_PREMISE),
    occurs: periods,
    /** When meeting spots can be booked. */
    networking: periods,
    openingDate,
    isPublic: flag,
    /** Closed by the organisers. */
    isDisabled: flag,
    /** A team, not an event. */
    isTeam: flag,
    /** Accounts of the organisers. */
    admins: texts,
    agencies: texts,
    iAmAdmin: flag,

    isVendorEnabled: flag,
    isSponsorEnabled: flag,
    /** One list of partners, instead of exhibitors and sponsors. */
    isVendorSponsorCombined: flag,
    /** Exhibitors may name speakers. */
    isVendorSpeakerEnabled: flag,
    isCreateVendorFormEnabled: flag,
    isLecturesEnabled: flag,
    isHighlightEnabled: flag,
    isLectureSurveyEnabled: flag,
    isLecturePartsEnabled: flag,
    isLectureFilesEnabled: flag,
    isSpeakerRatingEnabled: flag,
    isSpeakerRatingPublic: flag,
    isParticipantsEnabled: flag,
    isMatchesEnabled: flag,
    isProposalEnabled: flag,
    isBookingEnabled: flag,
    isSpotEnabled: flag,
    isPhoneSpotEnabled: flag,
    isVipSpotEnabled: flag,
    isEmailCampaignEnabled: flag,
    /** Visitors may enter without an account. */
    isAnonymousAccessEnabled: flag,
    lectureLanguageSupport: oneOf(LectureLanguageSupport, LectureLanguageSupport.NONE),

    /** The names of the menu's tabs. */
    ...translated({
      vendorTab: text,
      sponsorTab: text,
      matchesTab: text,
      participantsTab: text,
      lecturesTab: text,
      proposalTab: text,
      vipSpotTab: text,
      topSpeakersLabel: text,
    }),

    /** Tags in their order, and what they are called. */
    formats: texts,
    topics: texts,
    subjects: texts,
    badges: texts,
    tickets: tagSet,
    categories: tagSet,
    vendorOrder: texts,
    sponsorOrder: texts,
    ...translatedLabels({
      formatLabels: labels,
      topicLabels: labels,
      subjectLabels: labels,
      badgeLabels: labels,
      keywordLabels: labels,
      keywordFilterLabels: labels,
      ticketLabels: labels,
      categoryLabels: labels,
      categoryShortLabels: labels,
      vendorLabels: labels,
      sponsorLabels: labels,
      tagLabels: labels,
      geoLabels: labels,
    }),
    formatColors: labels,
    /** Those whose sessions exhibitors book themselves. */
    formatIsVendorSelfService: texts,
    keywordColors: labels,
    tagSelect: tagSelects,
    customFields: (json?: readonly CustomFieldJson[]) => CustomFieldCollection.fromJson(json),

    onboardForm,
    profileHeader: readOnboardForm,
    pageMenu,
    menuConfig,
    homeConfig,
    mapConfig: object({
      availability: oneOf(MapAvailability, MapAvailability.DISABLED),
      initialLayerId: (id: string | undefined, orgId) => (id ? OrgMapLayerId.make(orgId, id) : undefined),
      ...translated({ mapTab: text }),
    }),
    lectures: lectureConfig,
    lectureParts: lecturePartConfig,
    filterConfig: object({ lecture: lectureFilterConfig }),
    createVendorForm: createVendorFormConfig,
    /** The event's own words for exhibitors and for their staff, if it has any. */
    vendorConfig: object({ ...translated({ vendorLabel: text, staffLabel: text }) }),
    vendorRating: object({
      ratingSystem: oneOf(VendorRatingSystem, VendorRatingSystem.STAR),
      /** The most that one participant can give one exhibitor, counted in `unit`. */
      limit: count,
      unit: text,
      isCharged: flag,
      exhibitors: texts,
      sponsors: texts,
      /** Whether visitors are asked to leave their contact details, also before they open galleries and documents. */
      leadList: object({ isEnabled: flag, gallery: flag, portfolio: flag }),
    }),
    eventBoothConfig: meetingSlotConfig(EventType.BOOTH),
    eventPhoneBoothConfig: meetingSlotConfig(EventType.PHONE_BOOTH),
    /** The lengths of meetings among which participants choose, in minutes. */
    durations: list(count),
    phones: object({
      networking: periods,
      /** The paid service is offered for video calls. */
      isWherebyEnabled: flag,
    }),
    videos: object({ isLectureEnabled: flag, isVendorEnabled: flag }),
    posts: object({ isEnabled: flag, postPermission: oneOf(PostPermission, PostPermission.ADMIN), ...translated({ tab: text }) }),
    products: object({
      isEnabled: flag,
      ...translated({ tab: text }),
      catalogs: list(object({ catalogId: text, name: text }, (it, orgId) => ({ orgCatalogId: OrgCatalogId.make(orgId, it.catalogId) }))),
      /** The orders that users can choose from. */
      trivialOrder: (json: readonly ReturnType<typeof TrivialOrder.toJson>[] = ['ALPHABETIC', 'CTIME']) =>
        json.flatMap((it) => TrivialOrder.fromJsonOr(it, undefined) ?? []),
      defaultTrivialOrder: oneOf(TrivialOrder, TrivialOrder.ALPHABETIC),
      /** When a product counts as new. MANUAL: when organisers have marked it. A number: for so many days after its creation. */
      newCutoff: (json = 'MANUAL') => json,
    }),
    bookingConfig: object({
      isFormEnabled: flag,
      categories: texts,
      tickets: texts,
      /** The form asks how people take part. */
      course: flag,
      defaultCategory: optionalText,
      defaultTicket: optionalText,
      defaultCourse: oneOf(Course),
    }),
    ticketingConfig: object({ isEnabled: flag, isForceJoinEnabled: flag, payment: object({ publicKey: optionalText }) }),
    /** The documents page of profiles. */
    pageConfig: object({ portfolio: object({ isEnabled: flag, maxCount: count, documentLimit: count }) }),

    /** Whoever enters this code joins the event; empty if there is none. */
    conferenceCode: forOrganisers(text),
    /** The number of characters in the codes that are made for single people. */
    personalCodeLength: forOrganisers(count),
    isPoweredByVisible: forOrganisers(flag),
    /** The categories that the event's landing page shows. */
    sponsorPublic: forOrganisers(texts),
    vendorPublic: forOrganisers(texts),
    /** What there is to say of the event besides its short description. */
    textSource: translatedText,
    /** The URL of the event's website, and that of an external ticket shop. */
    urlSource: translatedText,
    ticketSource: translatedText,
    branding: forOrganisers(branding),
    bookingFormAdminEmail: forOrganisers(text),
    bookingIsEditable: forOrganisers(flag),
    bookingFormTitle: translatedText,
    bookingFormButton: translatedText,
    bookingFormTnC: translatedText,
  },
  ({ locales, photo }, orgId) => ({ orgId, primaryLocale: locales[0] ?? Locale.EN_US, isDefaultPhoto: !photo }),
);

/** The fields for organisers; undefined if the JSON is not the organisers' version. */
export function readOrganizationSource(json: OrganizationJson, orgId: string) {
  if (!json.nameSource) return undefined;
  const fields = readOrganization.source(json, orgId);
  return { ...fields, pageMenuSource: fields.pageMenu, filterConfigSource: fields.filterConfig };
}

export const emptyOrganizationJson: OrganizationJson = { orgId: '', mtime: 0, nameSource: {} };
