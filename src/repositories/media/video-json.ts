import { playerAddress } from '@core/links/web-address';
import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { embeddedJson, type EmbeddedVideoJson, type VideoSize } from './video';

/** The video at the addresses that somebody has typed, as an update sends it; null without an address. */
export function videoJson(typed: TranslatedTextJson, size?: VideoSize): EmbeddedVideoJson | null {
  return embeddedJson(Object.fromEntries(Object.entries(typed).map(([locale, text]) => [locale, playerAddress(text) ?? text])), size);
}
