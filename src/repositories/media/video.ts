import { TranslatedText, type TranslatedTextJson } from '@core/locale/translated-text.api';

/** A video as `kiv-video-embed` plays it. */
export interface Video {
  /** A stream's playlist (.m3u8), a video file, or a page with another site's player. */
  readonly url: string;
  /** It is known to be a video file, whose URL need not say so. */
  readonly isFile?: boolean;
  readonly thumbnail?: string;
  /** Of the player, in pixels. */
  readonly size?: VideoSize;
}

export interface VideoSize {
  readonly width: number;
  readonly height: number;
}

export interface EmbeddedVideoJson {
  /** Posts leave it out. */
  readonly kind?: 'EMBED';
  /** The URL for the reader's language. */
  readonly url: string;
  /** The URLs of all languages in which the video exists. */
  readonly urlSource?: TranslatedTextJson;
  readonly size?: VideoSize | null;
}

export interface EmbeddedVideo extends Video {
  readonly urlSource: TranslatedText;
}

export function embeddedVideo({ kind = 'EMBED', url, urlSource = {}, size }: EmbeddedVideoJson): EmbeddedVideo {
  if (kind !== 'EMBED') throw new Error('embedded video expected');
  return { url, urlSource: TranslatedText.fromJson(urlSource), size: size ?? undefined };
}

/** As a record has it; null without an address. */
export function embeddedJson(urlSource: TranslatedTextJson, size?: VideoSize): EmbeddedVideoJson | null {
  const [url] = Object.values(urlSource);
  return url ? { kind: 'EMBED', url, urlSource, size } : null;
}
