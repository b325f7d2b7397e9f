import { OrgMapFeatureId, OrgMapLayerId, OrgPerkId, OrgVendorId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { Country } from '@core/values/country';
import { FlagSet } from '@core/values/flag-set';
import { filingLetter } from '@core/values/search-text';
import { embeddedVideo, type EmbeddedVideoJson } from '../media/video';
import { mediaGallery, portfolio } from '../media/media-gallery';
import { CustomDataCollection } from '../organization/custom-field/custom-data';
import {
  date,
  fileAddress,
  flag,
  type JsonOf,
  list,
  object,
  oneOf,
  optionalText,
  personalHtml,
  rating,
  text,
  texts,
  translated,
  translatedText,
} from '../json-fields';
import { VendorRole } from '../organization/vendor-role';
import { vendorQuota } from './vendor-quota';

export const companyContact = {
  email: text,
  phone: text,
  website: text,
  facebook: text,
  linkedin: text,
  twitter: text,
  xing: text,
  instagram: text,
  youtube: text,
};

/** What lists show of an exhibitor. */
export const vendorProjection = object(
  {
    name: text,
    subtitle: text,
    /** Absent while the exhibitor has no picture of its own. */
    photo: fileAddress,
    backgroundImage: fileAddress,
    /** Its categories as an exhibitor, and as a sponsor. */
    vendor: optionalText,
    sponsor: optionalText,
    /** Participants can ask for a meeting at its table. */
    hasVipSpot: flag,
    country: oneOf(Country),
    hall: text,
    booth: text,
    /** Its place on the event's map. */
    mapRef: (json: MapRefJson | undefined, orgId) =>
      json && {
        ...json,
        orgMapLayerId: OrgMapLayerId.make(orgId, json.mapLayerId),
        orgMapFeatureId: OrgMapFeatureId.make(orgId, json.mapFeatureId),
      },
    marks: texts,
    /** Unpublished exhibitors are seen only by organisers and the exhibitor's admins. */
    isPublished: flag,
  },
  ({ name, photo, backgroundImage, vendor, sponsor, hasVipSpot }) => {
    const roles = [
      ...(sponsor ? [VendorRole.SPONSOR] : []),
      ...(vendor ? [VendorRole.EXHIBITOR] : []),
      ...(hasVipSpot ? [VendorRole.NETWORKING_TABLE] : []),
    ];
    return {
      /** The letter under which lists file it. */
      initial: filingLetter(name),
      isDefaultPhoto: !photo,
      isDefaultBackground: !backgroundImage,
      roles: FlagSet.fromArray(roles),
      primaryRole: roles[0] ?? VendorRole.EXHIBITOR,
    };
  },
);

/** The further fields that an exhibitor's page shows. */
export const readVendor = object({
  description: personalHtml,
  ...companyContact,
  /** Links of its own, such as to a catalogue or a lottery. */
  buttons: list(object({ ...translated({ label: text }), url: text })),
  address: text,
  zipCode: text,
  city: text,
  subjects: texts,
  /** Trade tags by role. */
  crafts: (json: readonly VendorCraftsJson[] = []) => json,
  gallery: mediaGallery,
  portfolio,
  video: (json?: EmbeddedVideoJson) => json && embeddedVideo(json),
  /** Profiles. */
  staff: texts,
  /** Accounts that have not joined the event yet. Like `admins`, only its admins and the organisers read them. */
  staffPending: texts,
  /** Accounts. */
  admins: texts,
  staffCanMeet: flag,
  staffCanChat: flag,
  /** The exhibitors at whose booth it is. */
  main: (json: readonly string[] = [], orgId) => OrgVendorId.addCommonOrgId(orgId, json),
  vipQuestion: text,
  vipAnswerRequired: flag,
  /** The categories of participants who may ask for such a meeting; everybody when there are none. */
  vipCategories: texts,
  quota: vendorQuota,
  rating,
  isInLeadList: flag,
  iAmAdmin: flag,
});

/** What was entered by an edit link. Fields that are empty were left as they are. */
const vendorForm = object({
  mtime: date,
  /** An account. */
  editor: optionalText,
  nameSource: translatedText,
  descriptionSource: translatedText,
  ...companyContact,
  address: text,
  zipCode: text,
  citySource: translatedText,
  country: oneOf(Country),
}).source;

/** What its admins and the organisers edit. */
export const vendorSource = object({
  nameSource: translatedText,
  adminNameSource: translatedText,
  subtitleSource: translatedText,
  /** Markdown. */
  descriptionSource: translatedText,
  citySource: translatedText,
  vipQuestionSource: translatedText,
  perks: (json: readonly string[] = [], orgId) => OrgPerkId.addCommonOrgId(orgId, json),
  /** Participants may name it as their company. */
  isSelfSelect: flag,
  locale: oneOf(Locale, Locale.EN_US),
  customData: CustomDataCollection.fromJson,
  extId: optionalText,
  /** Absent while nobody has used an edit link. Once an organiser has decided on it, only its time is left. */
  form: (json: JsonOf<typeof vendorForm> | undefined, orgId) => json && vendorForm(json, orgId),
  /** The form waits for an organiser to decide on it. */
  needsApproval: flag,
}).source;

export interface VendorCraftsJson {
  readonly vendorRoleId: string;
  readonly craftConfigId: string;
  readonly crafts: readonly string[];
}

interface MapRefJson {
  readonly mapLayerId: string;
  readonly mapFeatureId: string;
  readonly layerName: string;
  readonly featureName: string;
  /** The number of its places. */
  readonly count: number;
}
