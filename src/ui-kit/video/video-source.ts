import { parseUrl } from '@core/links/safe-address';
import { DAY, SECOND } from '@core/time/time-units';

/** What plays a URL: the stream player, the browser itself, or the page at that URL. */
export type VideoKind = 'STREAM' | 'FILE' | 'PAGE';

export function videoKind(url: string): VideoKind {
  const path = parseUrl(url, location.href)?.pathname ?? '';
  if (/\.m3u8$/i.test(path)) return 'MediaSource' in window ? 'STREAM' : 'FILE'; // iPhones have no MediaSource, and play streams themselves
  return /\.(mp4|m4v|webm|mov)$/i.test(path) ? 'FILE' : 'PAGE';
}

/** Whether it is live: such a stream has no end, or one in a hundred years, or browsers say that it has no length. */
export function isEndless({ duration }: HTMLMediaElement): boolean {
  return !(duration > 0 && duration * SECOND < DAY);
}
