/*
 * Turns a stored event into the value of the form, and the value back into what a creation or an
 * update sends. The value holds the official and the submitted version side by side, and apart
 * from them what only the agency edits. initialValue fills both versions, and fieldsOf brings one
 * of them together with the common part into the form of the API. changesOf compares two such
 * results, so an update carries only differences, while creationOf sends everything.
 */
import { TranslatedText } from '@core/locale/translated-text.api';
import { type Period, PeriodCollection } from '@core/time/period.api';
import type { AgencyEventChanges, AgencyEventCreation } from '@repositories/agency-event/agency-event.api';
import { agencyEventDates, agencyEventFields, agencyEventProjection } from '@repositories/agency-event/agency-event-model';
import type { MediaGallery } from '@repositories/media/media-gallery';
import { mediaChanges } from '@repositories/media/media-list';
import type { ValueOf } from '@repositories/organization/json-fields';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { differing } from '../../../card/stored-values';
import type { Version } from '../../../card/versioned-form';

/** What somebody else can propose to change. */
export interface EventProfile {
  readonly name: TranslatedText;
  readonly description: TranslatedText;
  readonly text: TranslatedText;
  /**
   * A stored picture has just a url here; an id means that a new one was uploaded.
   */
  readonly banner: UploadedFile;
  readonly url: TranslatedText;
  readonly video: TranslatedText;
  readonly media: { readonly gallery: MediaGallery };
}

/** What an agency edits of an event. */
export interface EventFormValue extends Readonly<Record<Version, EventProfile>> {
  /**
   * There is only one of these for both versions, so it is sent along whichever of them is saved.
   */
  readonly common: {
    readonly isPublic: boolean;
    readonly teaser: UploadedFile;
    readonly occurs: readonly Period[];
    readonly openingHours: TranslatedText;
    readonly location: TranslatedText;
    readonly building: TranslatedText;
    /** The keys of the agency's tags. */
    readonly tags: ReadonlySet<string>;
    /** Accounts. */
    readonly admins: readonly string[];
    readonly ticket: TranslatedText;
    readonly note: string;
  };
}

/**
 * The dates are added as a collection, since the two readers do not supply them in this shape.
 */
export type EventContent = ValueOf<typeof agencyEventProjection> &
  ValueOf<typeof agencyEventFields> & { readonly occurs: PeriodCollection };

/**
 * A begin after the end stands for no dates. This constant is shared by all new forms, so it must
 * be copied and not changed, as newValue does.
 */
const noEvent: EventContent = {
  ...agencyEventProjection({}, ''),
  ...agencyEventFields({}, ''),
  occurs: agencyEventDates({ occursBegin: 1, occursEnd: 0 }),
};

/** What the form starts with for an event that does not exist yet. Whoever creates it can open it. */
export function newValue(accountId?: string): EventFormValue {
  // Without an account the list of organisers is empty.
  return initialValue({ ...noEvent, admins: accountId ? [accountId] : [] });
}

/** What the form shows of a stored event. Where nothing else was submitted, both versions are the same. */
export function initialValue(event: EventContent): EventFormValue {
  // Built first because the submitted version falls back on its texts.
  const official: EventProfile = {
    name: event.nameSource,
    description: event.descriptionSource,
    text: event.textSource,
    banner: { url: event.banner },
    url: event.urlSource,
    video: event.videoSource,
    media: { gallery: event.gallery },
  };
  // An empty text means that nothing was submitted. For banner and gallery only null or undefined
  // means that, so a submitted gallery without items is kept.
  const entered = (text: TranslatedText, otherwise: TranslatedText) => (text.isEmpty() ? otherwise : text);
  return {
    official,
    submitted: {
      name: entered(event.formName, official.name),
      description: entered(event.formDescription, official.description),
      text: entered(event.formText, official.text),
      banner: { url: event.formBanner ?? event.banner },
      url: entered(event.formUrl, official.url),
      video: entered(event.formVideo, official.video),
      media: { gallery: event.formGallery ?? event.gallery },
    },
    common: {
      isPublic: event.isPublic,
      teaser: { url: event.teaser },
      occurs: event.occurs.periods,
      openingHours: event.openingHoursSource,
      location: event.locationSource,
      building: event.buildingSource,
      tags: new Set(event.agencyTags),
      admins: event.admins,
      ticket: event.ticketSource,
      note: event.note,
    },
  };
}

/** What an update sends to make this version the official one: only what differs from the stored event. */
export function changesOf(event: EventContent, value: EventFormValue, version: Version): AgencyEventChanges {
  // The comparison is with the stored official version, also when the submitted one is saved. If
  // the official title is A and the proposed one B, approving sends B; where both are the same,
  // nothing is sent for that field. Both sides go through fieldsOf, so they differ only in content
  // and not in form.
  const changes = differing(fieldsOf(initialValue(event), 'official'), fieldsOf(value, version));
  const { teaser } = value.common;
  // Banner and teaser are not among the compared fields, because an update names them by an id or
  // a flag and not by their url.
  return {
    ...changes,
    ...('text' in changes && { textIsMarkdown: true }),
    ...bannerChange(event, value[version].banner),
    // It can be replaced, but not removed.
    ...(teaser.id && { teaser: teaser.id }),
  };
}

function bannerChange({ banner, formBanner }: EventContent, { id, url }: UploadedFile): AgencyEventChanges {
  // A new upload wins, whatever was stored or proposed before.
  if (id) return { banner: id };
  // Deleting is sent only if there is an official banner to delete.
  if (!url) return banner ? { deleteBanner: true } : {};
  // With the official banner a and the proposed b, keeping a sends nothing and choosing b sends
  // moveBanner. If both have the same url, nothing has to move.
  return url !== banner && url === formBanner ? { moveBanner: true } : {};
}

/**
 * Takes the official version only; whatever is in the submitted one is left out. Pictures count
 * only if they were uploaded, and null stands for none.
 */
export function creationOf(value: EventFormValue): AgencyEventCreation {
  const { official, common } = value;
  return {
    ...fieldsOf(value, 'official'),
    textIsMarkdown: true,
    priority: 0,
    banner: official.banner.id ?? null,
    teaser: common.teaser.id ?? null,
  };
}

/**
 * Lists and sets are copied or converted on each call, so two results have to be compared by
 * content and not by identity. Only the name is trimmed: blanks around it are not sent, and adding
 * some does not count as a change.
 */
function fieldsOf({ common, ...versions }: EventFormValue, version: Version) {
  const { name, description, text, url, video, media } = versions[version];
  return {
    name: name.trim().toJson(),
    description: description.toJson(),
    text: text.toJson(),
    url: url.toJson(),
    video: video.toJson(),
    gallery: mediaChanges(media.gallery),
    isPublic: common.isPublic,
    occurs: new PeriodCollection(common.occurs).toJson(),
    openingHours: common.openingHours.toJson(),
    location: common.location.toJson(),
    building: common.building.toJson(),
    ticket: common.ticket.toJson(),
    admins: common.admins,
    agencyTags: [...common.tags],
    note: common.note,
  };
}
