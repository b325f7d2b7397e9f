import { TranslatedText, TranslatedTextJson } from '@core/locale/translated-text.api';

export interface EmbeddedVideoJson {
  readonly kind: 'EMBED';
  /** The URL for the reader's language. */
  readonly url: string;
  /** For organisers. */
  readonly urlSource?: TranslatedTextJson;
}

/** A video that another site plays inside of a frame. */
export interface EmbeddedVideo {
  readonly url: string;
  readonly urlSource: TranslatedText;
}

export function embeddedVideo({ kind, url, urlSource = {} }: EmbeddedVideoJson): EmbeddedVideo {
  if (kind !== 'EMBED') throw new Error('embedded video expected');
  return { url, urlSource: TranslatedText.fromJson(urlSource) };
}
