import type { Columns } from './columns';
import type { ColumnTitle } from './sheet-titles';

interface FieldUse<By> {
  /** Who may change the field. Organisers always may. */
  readonly by: By;
  /** The column that shows it in exported sheets, if any. */
  readonly column: ColumnTitle | null;
}

/** A line for each field of F that can be saved. */
export type FieldUses<F, By = 'ORGANISERS' | 'ADMINS'> = Readonly<Record<keyof F, FieldUse<By>>>;

/** The columns of a sheet: all that `Uses` names, and maybe others. */
export type ColumnsFor<Uses extends Readonly<Record<string, FieldUse<unknown>>>, R> = Columns<R> &
  Pick<Required<Columns<R>>, NonNullable<Uses[keyof Uses]['column']>>;

/** Whether one of these may change the field. */
export function isBy<By extends string>(
  uses: Readonly<Record<string, FieldUse<By>>>,
  field: string,
  ...who: readonly NoInfer<By>[]
): boolean {
  const use = uses[field];
  return !!use && who.includes(use.by);
}
