import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import { escapeHtml } from '../../../src/core/values/escape-html';

/** What somebody has typed into a plain field, as the HTML in which descriptions are read. */
export function htmlOf(text: string): string {
  return escapeHtml(text.trim()).replaceAll('\n', '<br>');
}

/** What comes with an invitation. It describes the meeting, until its organisers write something else. */
export function written(text: string) {
  return { invitation: { preview: text.trim() }, descriptionSource: { EN_US: htmlOf(text) } };
}

export function htmlOfAll(texts: TranslatedTextJson): TranslatedTextJson {
  return Object.fromEntries(Object.entries(texts).map(([locale, text]) => [locale, htmlOf(text ?? '')]));
}
