import { parseUrl } from '@core/links/safe-address';

/** What plays a URL: the stream player, the browser itself, or the page at that URL. */
export type VideoKind = 'STREAM' | 'FILE' | 'PAGE';

export function videoKind(url: string): VideoKind {
  const path = parseUrl(url, location.href)?.pathname ?? '';
  if (/\.m3u8$/i.test(path)) return 'MediaSource' in window ? 'STREAM' : 'FILE'; // iPhones have no MediaSource, and play streams themselves
  return /\.(mp4|m4v|webm|mov)$/i.test(path) ? 'FILE' : 'PAGE';
}
