import { parseUrl } from '@core/links/safe-address';
import { DAY, SECOND } from '@core/time/time-units';
import type { Video } from '@repositories/media/video';

/** What plays a URL: the stream player, the browser itself, or the page at that URL. */
export type VideoKind = 'STREAM' | 'FILE' | 'PAGE';

export function videoKind(url: string): VideoKind {
  if (isStream(url)) return 'MediaSource' in window ? 'STREAM' : 'FILE'; // iPhones have no MediaSource, and play streams themselves
  const path = parseUrl(url, location.href)?.pathname ?? '';
  return /\.(mp4|m4v|webm|mov)$/i.test(path) ? 'FILE' : 'PAGE';
}

/** Whether another site's player shows the video, in a frame. */
export function isForeignPlayer({ url, isFile }: Video): boolean {
  return !isFile && videoKind(url) === 'PAGE';
}

/** Sent to each video and audio file that is to be silent: one that still loads is not to start then. */
export const SILENCED = 'mv-silenced';

export function isStream(url: string): boolean {
  return /\.m3u8$/i.test(parseUrl(url, location.href)?.pathname ?? '');
}

/** Whether a stream is live: such a stream has no end, or one in a hundred years, or browsers say that it has no length. */
export function isEndless({ duration }: HTMLMediaElement): boolean {
  return !(duration > 0 && duration * SECOND < DAY);
}
