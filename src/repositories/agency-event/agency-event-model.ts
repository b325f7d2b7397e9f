import { PeriodCollection, type PeriodJson } from '@core/time/period.api';
import { mediaGallery, type MediaGalleryJson } from '../media/media-gallery';
import { Locale } from '@core/locale/locale.api';
import { count, date, fileAddress, flag, list, object, oneOf, optionalText, text, texts, translatedText } from '../json-fields';

/** In milliseconds; an event without dates begins after its end. */
interface DatesJson {
  readonly occursBegin: number;
  readonly occursEnd: number;
  readonly occurs?: readonly PeriodJson[];
}

/** What the list of an agency's events brings. */
export const agencyEventProjection = object({
  agencies: texts,
  name: text,
  photo: fileAddress,
  banner: fileAddress,
  teaser: fileAddress,
  location: text,
  /** Everybody can find it. Who takes part sees it in any case. */
  isPublic: flag,
  /** Somebody has submitted changes, and the agency has not decided on them. */
  needsApproval: flag,
});

export function agencyEventDates({ occursBegin, occursEnd, occurs }: DatesJson): PeriodCollection {
  if (occursBegin > occursEnd) return new PeriodCollection([]);
  return PeriodCollection.fromJson(occurs ?? [{ start: occursBegin, end: occursEnd }]);
}

/** Stands for a missing date or duration where events are sorted: they come after all others. */
export const never = Number.MAX_VALUE;

/** In milliseconds. */
export function startOf({ occurs }: { readonly occurs: PeriodCollection }): number {
  return occurs.isEmpty() ? never : occurs.start.getTime();
}

const gallery = (json: MediaGalleryJson | undefined, orgId: string) => mediaGallery(json, orgId);

/** What else the agency edits. The names of submitted changes begin with "form"; an empty text stands for no change. */
export const readAgencyEvent = object({
  nameSource: translatedText.source,
  descriptionSource: translatedText.source,
  textSource: translatedText.source,
  openingHoursSource: translatedText.source,
  locationSource: translatedText.source,
  buildingSource: translatedText.source,
  urlSource: translatedText.source,
  ticketSource: translatedText.source,
  videoSource: translatedText.source,
  gallery,
  /** The accounts of its organisers. */
  admins: texts,
  /** The keys of the agency's tags. */
  agencyTags: texts,
  /** How far up it stands among the agency's events outside the app: -1, 0 or 1. */
  priority: count,
  /** Only for the agency. */
  note: text,
  extId: text,
  timezone: text,
  /** The languages in which it is written, the main one first. */
  locales: list(oneOf(Locale)),
  openingDate: object({ general: date }),
  /** Its organisers have got a link by which they can submit changes. */
  isFormInvitationSent: flag,

  /** The account that has submitted the changes. */
  editor: optionalText,
  formMtime: (json?: number) => (json ? new Date(json) : undefined),
  formName: translatedText.source,
  formDescription: translatedText.source,
  formText: translatedText.source,
  formUrl: translatedText.source,
  formVideo: translatedText.source,
  formBanner: fileAddress,
  formGallery: (json: MediaGalleryJson | undefined, orgId) => json && mediaGallery(json, orgId),
});

export type AgencyEventDatesJson = DatesJson;
