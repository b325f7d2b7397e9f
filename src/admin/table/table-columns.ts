import { Locale } from '@core/locale/locale.api';
import { numberText } from '@core/locale/number-text';
import type { GridFilter } from '@repositories/grid/grid-state.api';
import type { AdminTable, CellValue, TableColumn } from './admin-table';

/** A column as the table draws it: one that is declared per language gives one for each language of the event. */
export interface DrawnColumn<Row> extends TableColumn<Row> {
  /** Its id in the declaration, which its template is for. */
  readonly declaredId: string;
  readonly locale: Locale;
}

/** `flagOf` gives the sign of a language behind the title of its column. */
export function drawnColumns<Row>(
  { columns }: AdminTable<Row>,
  locales: readonly Locale[],
  flagOf: (locale: Locale) => string,
): readonly DrawnColumn<Row>[] {
  return columns.flatMap((column) => {
    const common = { ...column, declaredId: column.id, locale: locales[0] ?? Locale.EN_US };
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

export function cellText<Row>({ text, value, locale }: DrawnColumn<Row>, row: Row, index: number): string {
  return text ? text(row, locale, index) : valueText(value(row, locale));
}

/** Whether the cell has nothing to say until its value has loaded. */
export function isAwaited<Row>({ isKnown, value, locale }: DrawnColumn<Row>, row: Row): boolean {
  return isKnown?.(row, locale) === false && !String(value(row, locale) || '');
}

function valueText(value: CellValue): string {
  if (typeof value === 'boolean')
    return value ? $localize`:@@common_lib.dialog_actions.yes:Yes` : $localize`:@@common_lib.dialog_actions.no:No`;
  if (typeof value === 'number') return numberText(value);
  if (typeof value === 'string') return value;
  return value && 'join' in value ? value.join(', ') : '';
}
