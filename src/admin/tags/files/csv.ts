import { textCell } from '@core/files/sheet-text';
import { Locale } from '@core/locale/locale.api';
import type { TranslatedText } from '@core/locale/translated-text.api';

/** Cells with a comma, a quotation mark, a tab or a line break stand in quotation marks. None is a formula. */
export function csv(rows: readonly (readonly string[])[]): string {
  const cell = (text: string) => (/[,"]|[^\S ]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text);
  return rows.map((cells) => cells.map((text) => cell(textCell(text))).join(',')).join('\n');
}

/** The tags of a list with their labels, as an upload takes them: a row for each, with a column for each language. */
export function tagLines(
  tags: readonly string[],
  labels: ReadonlyMap<string, TranslatedText>,
  locales: readonly Locale[],
): readonly (readonly string[])[] {
  const heading = ['tag', ...locales.map((it) => Locale.getName(it))];
  return [heading, ...tags.map((tag) => [tag, ...locales.map((locale) => labels.get(tag)?.getText(locale) ?? '')])];
}
