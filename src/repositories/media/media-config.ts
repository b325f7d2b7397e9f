import { count, object, ValueOf } from '../organization/json-fields';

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
  (_, orgId) => ({ orgId }),
);
export type MediaGalleryConfig = ValueOf<typeof mediaGalleryConfig>;

/** How many documents a list may hold. */
export const portfolioConfig = object({ maxCount: count, documentLimit: count }, (_, orgId) => ({ orgId }));
export type PortfolioConfig = ValueOf<typeof portfolioConfig>;
