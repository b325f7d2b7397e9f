/*
 * Provides sample records with media: single items make up a gallery, which the post and the
 * product then both carry. They hold the same gallery object, so a change made to it in place
 * would show in both.
 */
import type { GalleryItemJson, MediaGalleryJson, PortfolioItemJson, PortfolioJson } from '@repositories/media/media-gallery';
import type { PostJson } from '@repositories/post/post.api';
import type { ProductJson } from '@repositories/product/product.api';
import type { RoomJson } from '@repositories/room/room.api';
import { at } from './events';
import { people, profileOf } from './people';

/**
 * Listed twice in the gallery, as the video is, so analyticsId is no unique key among its items.
 */
const image: GalleryItemJson = { galleryItemType: 'IMAGE', analyticsId: 'debug-image', url: '/sample/media/photos/depot.jpg' };
const video: GalleryItemJson = { galleryItemType: 'VIDEO', analyticsId: 'debug-video', fileId: 'debugVideo', title: 'The night shift' };
/**
 * The gallery has an audioLimit of 0, so this item is over the limit for its kind wherever it
 * stands.
 */
const audio: GalleryItemJson = { galleryItemType: 'AUDIO', analyticsId: 'debug-audio', fileId: 'debugAudio', title: 'The morning call' };

/** Holds more than it allows. */
export const gallery: MediaGalleryJson = {
  config: { maxCount: 3, imageLimit: 2, videoLimit: 2, audioLimit: 0, embedLimit: 0, teaser: true },
  items: [video, image, audio, image, video],
};

/**
 * The documents share one fileId and one preview, and only the title tells them apart. In this
 * module the name hides the browser's global document.
 */
const document = (title: string): PortfolioItemJson => ({
  ...{ portfolioItemType: 'DOCUMENT', fileId: 'debugFile', title },
  preview: { fileId: 'debugFile', name: 'route-maps.pdf', fileType: 'BINARY', mimeType: 'PDF', size: 12_354 },
});

/** Holds more than it allows. */
export const samplePortfolio: PortfolioJson = {
  config: { maxCount: 3, documentLimit: 2 },
  items: [document('Important!'), document('Number two'), document('Number three')],
};

/**
 * The creator is a profile id, accountSpeakerPrf, whereas the sample meetings name theirs by
 * account id. The preview repeats the description without its markup, so the two have to be edited
 * together.
 */
export const post: PostJson = {
  ...{ postId: 'debugPost', mtime: 1, ctime: at(0), creator: profileOf(people.speaker).profileId, newsCount: 61 },
  ...{ name: 'Two empty depots', description: 'Who wants to <b>share</b> them?', preview: 'Who wants to share them?', gallery },
};

export const room: RoomJson = { roomId: 'debugRoom', mtime: 1, name: 'Depot', order: 0, color: '#458912', capacity: 42 };

/**
 * Created and last edited at the same moment, yesterday at 10:30.
 */
export const product: ProductJson = {
  ...{ catalogId: 'debugCatalog', productId: 'debugProduct', mtime: 1, ctime: at(-1), editMtime: at(-1) },
  ...{ isPublished: true, isComplete: true, isNew: true, name: 'Washing machine', subtitle: 'Washes crates, too' },
  ...{ description: 'Holds <b>forty</b> crates.', gallery, portfolio: samplePortfolio },
};
