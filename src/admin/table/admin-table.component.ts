import { ChangeDetectionStrategy, Component, contentChildren, input, output } from '@angular/core';
import type { Locale } from '@core/locale/locale.api';
import type { GridSelection } from '@repositories/grid/grid-selection.api';
import type { GridState } from '@repositories/grid/grid-state.api';
import type { AdminTable, RowOrder, TableRows } from './admin-table';
import { TableCellDirective } from './table-cell.directive';

export { TableCellDirective };

/** The table of the console. Its content is the toolbar. */
@Component({
  selector: 'mv-admin-table',
  template: ``,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AdminTableComponent<Row> {
  readonly table = input.required<AdminTable<Row>>();
  readonly rows = input.required<TableRows<Row>>();
  /** The languages of the event, if the table has columns per language. */
  readonly locales = input<readonly Locale[]>([]);
  /** A change of the rows runs: they stay as the user arranged them. */
  readonly isBusy = input(false);

  /** A click or Enter on a row. */
  readonly open = output<Row>();
  /** The rows that change place, with their new position. */
  readonly reorder = output<readonly RowOrder<Row>[]>();
  readonly selection = output<GridSelection>();
  readonly state = output<GridState>();

  protected readonly cells = contentChildren<TableCellDirective<Row>>(TableCellDirective);
}
