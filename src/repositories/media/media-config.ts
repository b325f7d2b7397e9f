import { MimeType } from '@core/values/mime-type';
import { count, object, ValueOf } from '../organization/json-fields';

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

/** How many documents a list may hold. */
export const portfolioConfig = object({ maxCount: count, documentLimit: count }, (_, orgId) => ({ orgId }));
export type PortfolioConfig = ValueOf<typeof portfolioConfig>;
