import { OrgFileId, type OrgProfileId, ProfileFileId } from '@core/ids/org-ids';
import { MimeType } from '@core/values/mime-type';
import { count, object, type ValueOf } from '../json-fields';

const imageTypes = [MimeType.JPG, MimeType.PNG, MimeType.GIF];
const videoTypes = [MimeType.MP4, MimeType.QUICKTIME, MimeType.WEBM];
const audioTypes = [MimeType.MP3, MimeType.WEBA];

/** Who keeps a file: an event, by its id, or the person whose file it is. */
export type FileOwner = string | Pick<OrgProfileId, 'profileId'>;

export function storedFileId(owner: FileOwner, fileId: string): OrgFileId | ProfileFileId {
  return typeof owner === 'string' ? OrgFileId.make(owner, fileId) : ProfileFileId.make(owner.profileId, fileId);
}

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
    storage: orgId as FileOwner,
    allowImage: imageLimit > 0,
    allowVideo: videoLimit > 0,
    /** The files that can be uploaded. */
    mimeTypes: [...(imageLimit ? imageTypes : []), ...(videoLimit ? videoTypes : []), ...(audioLimit ? audioTypes : [])],
  }),
);
export type MediaGalleryConfig = ValueOf<typeof mediaGalleryConfig>;

/** How many documents a list may hold. */
export const portfolioConfig = object({ maxCount: count, documentLimit: count }, (_, orgId) => ({
  orgId,
  storage: orgId as FileOwner,
}));
export type PortfolioConfig = ValueOf<typeof portfolioConfig>;
