import type { ChatBlurbId } from '@core/ids/chat-id';

/** A picture, or an audio file among pictures. */
export interface ViewerItem {
  readonly isAudio?: boolean;
  /** Or how to get it, once the item is near. */
  readonly url: string | (() => Promise<string>);
  readonly title?: string;
  readonly photo?: PhotoMetadata;
}

/** What the photo bar says of a picture and offers for it. */
export interface PhotoMetadata {
  /** The file as it was taken, not a smaller copy. */
  readonly isOriginal?: boolean;
  readonly isDownloadable?: boolean;
  /** The chat message that carries the picture. */
  readonly chatBlurbId?: ChatBlurbId;
}
