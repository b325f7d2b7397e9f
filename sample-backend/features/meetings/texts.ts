import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import { escapeHtml } from '../../../src/core/values/escape-html';

/** What somebody has typed into a plain field, as the HTML in which descriptions are read. */
export function htmlOf(text: string): string {
  return escapeHtml(text.trim()).replaceAll('\n', '<br>');
}

export function htmlOfAll(texts: TranslatedTextJson): TranslatedTextJson {
  return Object.fromEntries(Object.entries(texts).map(([locale, text]) => [locale, htmlOf(text ?? '')]));
}
