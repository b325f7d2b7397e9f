import { Locale } from '@core/locale/locale.api';
import { numberText } from '@core/locale/number-text';
import { TranslatedText } from '@core/locale/translated-text.api';
import type { GridFilter } from '@repositories/grid/grid-state.api';
import type { AdminTable, CellValue, TableColumn } from './admin-table';

/** A column as the table draws it: one that is declared per language gives one for each language of the event. */
export interface DrawnColumn<Row> extends TableColumn<Row> {
  /** Its id in the declaration, which its template is for. */
  readonly declaredId: string;
  readonly locale: Locale;
  /** Those of the event. */
  readonly locales: readonly Locale[];
}

/** `flagOf` gives the sign of a language behind the title of its column. */
export function drawnColumns<Row>(
  { columns }: AdminTable<Row>,
  locales: readonly Locale[],
  flagOf: (locale: Locale) => string,
): readonly DrawnColumn<Row>[] {
  return columns.flatMap((column) => {
    const common = { ...column, declaredId: column.id, locale: locales[0] ?? Locale.EN_US, locales };
    if (!column.isPerLocale) return common;
    return locales.map((locale, i) => ({
      ...common,
      id: `${column.id}:${Locale.getName(locale)}`,
      title: `${column.title} ${flagOf(locale)}`,
      isHidden: column.isHidden ?? i > 0,
      locale,
    }));
  });
}

/** The language of the texts that the user filters by, from the id of their column. */
export function searchLocale(filter: GridFilter | undefined): Locale | undefined {
  const [name] = filter?.filters.flatMap((it) => ('field' in it && it.field.split(':')[1]) || []) ?? [];
  return name ? Locale.fromJson(name) : undefined;
}

/** What a column is sorted and filtered by. That of the main language has the text that its readers get, if need be in another language. */
export function cellValue<Row>(
  { value }: Pick<TableColumn<Row>, 'value'>,
  row: Row,
  locale: Locale,
  locales: readonly Locale[] = [],
): CellValue {
  const found = value(row);
  if (!(found instanceof TranslatedText)) return found;
  return locale === locales[0] ? found.forReader(locale, locales) : found.getText(locale);
}

export function cellText<Row>(column: DrawnColumn<Row>, row: Row, index: number): string {
  return column.text?.(row, index) ?? valueText(cellValue(column, row, column.locale, column.locales));
}

/** Whether the column of the event's main language shows a text in another one, as there is none in this. */
export function isForeign<Row>({ isTitle, isPerLocale, isKnown, value, locale, locales: [main] }: DrawnColumn<Row>, row: Row): boolean {
  const found = (isTitle || isPerLocale) && locale === main && isKnown?.(row, locale) !== false && value(row);
  return found instanceof TranslatedText && !found.isEmpty() && !found.getText(locale);
}

/** Whether the cell has nothing to say until its value has loaded. */
export function isAwaited<Row>(column: DrawnColumn<Row>, row: Row): boolean {
  const { isKnown, locale, locales } = column;
  return isKnown?.(row, locale) === false && !String(cellValue(column, row, locale, locales) || '');
}

function valueText(value: CellValue): string {
  if (typeof value === 'boolean')
    return value ? $localize`:@@common_lib.dialog_actions.yes:Yes` : $localize`:@@common_lib.dialog_actions.no:No`;
  if (typeof value === 'number') return numberText(value);
  if (typeof value === 'string') return value;
  return value && 'join' in value ? value.join(', ') : '';
}
