import type { Video } from '@repositories/media/video';

/** The video of a page, as the page gives it to `kiv-video-embed-av`. */
export interface VideoView {
  readonly title?: string;
  readonly isLive: boolean;
  /** Leads back to the page. */
  readonly onBackClick?: () => void;
  /** Called once when the first video of the page's stream starts. */
  readonly onInit?: () => void;
  /** Called once when the page's video has ended, also when that is after the page was left. */
  readonly onDestroy?: () => void;
  /** The video does not play: it may have got another address. `isPressed`: the user has pressed "Try again". */
  readonly onFailure?: (isPressed: boolean) => void;
  /** A video with the same id takes over the running player. */
  readonly uniqueId: string;
  readonly video: Video;
}
