import type { OrgProfileId } from '@core/ids/org-ids';
import { MimeType } from '@core/values/mime-type';
import { count, object, type ValueOf } from '../json-fields';

const imageTypes = [MimeType.JPG, MimeType.PNG, MimeType.GIF];
const videoTypes = [MimeType.MP4, MimeType.QUICKTIME, MimeType.WEBM];
const audioTypes = [MimeType.MP3, MimeType.WEBA];

/** How many items a gallery may hold, in all and of each kind. */
export const mediaGalleryConfig = object(
  {
    maxCount: count,
    imageLimit: count,
    videoLimit: count,
    audioLimit: count,
    embedLimit: count,
    /** The first video is shown apart from the others. */
    teaser: (json = true) => json,
  },
  ({ imageLimit, videoLimit, audioLimit }, orgId) => ({
    orgId,
    allowImage: imageLimit > 0,
    allowVideo: videoLimit > 0,
    /** The files that can be uploaded. */
    mimeTypes: [...(imageLimit ? imageTypes : []), ...(videoLimit ? videoTypes : []), ...(audioLimit ? audioTypes : [])],
  }),
);
export type MediaGalleryConfig = ValueOf<typeof mediaGalleryConfig>;

/** Who keeps a document: an event, by its id, or a person in it. */
export type DocumentOwner = string | Pick<OrgProfileId, 'profileId'>;

/** How many documents a list may hold. */
export const portfolioConfig = object({ maxCount: count, documentLimit: count }, (_, orgId) => ({
  orgId,
  storage: orgId as DocumentOwner,
}));
export type PortfolioConfig = ValueOf<typeof portfolioConfig>;
