/*
 * Sample data for the events of an agency: the records it holds beside the organisation itself,
 * and the defaults of a new event. `noDetails` gives the bare record, and `makeAgencyEventDetails`
 * spreads it under the fields of two sample events, so what an entry leaves out keeps the bare
 * value. The galleries are built by `galleryOf`, which turns photo names into items under one
 * common set of limits.
 */
import { subHours } from 'date-fns';
import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import type { AgencyEventJson } from '../../../src/repositories/agency-event/agency-event.api';
import type { GalleryItemJson, MediaGalleryJson } from '../../../src/repositories/media/media-gallery';
import type { OrganizationJson } from '../../../src/repositories/organization/organization.api';
import { coverUrl } from '../../world/pictures/covers';
import { texts } from '../../world/words';
import { mediaOf } from '../exhibitors/exhibitors.data';

/** What an agency keeps of an event besides what its organisers edit in the console. */
export interface AgencyEventDetails {
  /** The event's. */
  readonly id: string;
  readonly mtime: number;
  readonly gallery: MediaGalleryJson;
  readonly openingHoursSource?: TranslatedTextJson;
  readonly videoSource?: TranslatedTextJson;
  readonly textIsMarkdown?: boolean;
  readonly agencyTags?: readonly string[];
  readonly note?: string;
  readonly priority?: number;
  readonly extId?: string;
  readonly isFormInvitationSent?: boolean;
  /** What somebody has submitted, until the agency decides on it. */
  readonly form?: Pick<AgencyEventJson, 'editor' | Extract<keyof AgencyEventJson, `form${string}`>>;
}

/**
 * The name serves both as the file name and as `analyticsId`, by which the tests recognise a
 * picture: 'harbour' gives /sample/media/photos/harbour.jpg.
 */
const photo = (name: string): GalleryItemJson => ({
  galleryItemType: 'IMAGE',
  url: `/sample/media/photos/${name}.jpg`,
  analyticsId: name,
});

function galleryOf(...photos: readonly string[]): MediaGalleryJson {
  // The limits are only stated here, and the names are not counted against them. Without names,
  // `items` is an empty list and the gallery is still there.
  return { config: { maxCount: 6, imageLimit: 6 }, items: photos.map(photo) };
}

/**
 * Fills just the fields that the type requires. The optional ones stay undefined, so whoever reads
 * such a record has to cope with that.
 */
export function noDetails(id: string): AgencyEventDetails {
  return { id, mtime: 0, gallery: galleryOf() };
}

/** How a new event starts, before its organisers open the console. */
export const newEvent: Partial<OrganizationJson> = {
  course: 'HYBRID',
  menuConfig: { editAccount: true },
  isParticipantsEnabled: true,
  isLecturesEnabled: true,
  lectures: { isEnabled: true, programDisplay: ['LIST_VIEW'] },
  isVendorEnabled: true,
  createVendorForm: { galleryConfig: mediaOf.standard.gallery, portfolioConfig: mediaOf.standard.portfolio },
};

/**
 * A function because the submission is dated from `now`: its `formMtime` lies 20 hours earlier, in
 * milliseconds. `noDetails` has to come first in each entry, or its empty gallery would replace
 * the photos. Only the summit has a `form`, so it is the one of the two that waits for a decision.
 */
export const makeAgencyEventDetails = (now: number): readonly AgencyEventDetails[] => [
  {
    ...noDetails('expo'),
    gallery: galleryOf('hall', 'bikes', 'stage'),
    openingHoursSource: texts('Daily from 9 am to 6 pm', 'Täglich von 9 bis 18 Uhr'),
    agencyTags: ['fair'],
    note: 'The test yard needs a permit from the harbour office: renew it by March.',
    extId: 'TW-2026-01',
  },
  {
    ...noDetails('summit'),
    gallery: galleryOf('harbour'),
    openingHoursSource: texts('Daily from 9 am to 6 pm', 'Täglich von 9 bis 18 Uhr'),
    agencyTags: ['congress'],
    note: 'Olga sends the final programme two weeks before the doors open.',
    extId: 'TW-2026-02',
    isFormInvitationSent: true,
    form: {
      editor: 'olga',
      formMtime: subHours(now, 20).getTime(),
      formDescription: texts(
        'What comes by water, how it leaves the quay, and who is waiting for it in town.',
        'Was über das Wasser kommt, wie es den Kai verlässt, und wer in der Stadt darauf wartet.',
      ),
      formText: texts(
        'Three mornings of talks, three afternoons **on the water**: the boats leave from the hall at 2 pm. Places on board are free, but few.',
        'Drei Vormittage mit Vorträgen, drei Nachmittage **auf dem Wasser**: Die Boote legen um 14 Uhr an der Halle ab. Die Plätze an Bord sind kostenlos, aber knapp.',
      ),
      formUrl: texts('https://summit.sample.test/en', 'https://summit.sample.test/de'),
      formBanner: coverUrl('harbour', 2),
      formGallery: galleryOf('harbour', 'depot', 'market'),
    },
  },
];
