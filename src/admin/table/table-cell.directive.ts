import { Directive, inject, input, TemplateRef } from '@angular/core';
import type { Locale } from '@core/locale/locale.api';

export interface TableCellContext<Row> {
  readonly $implicit: Row;
  /** The language of the column, if there is one column per language. */
  readonly locale: Locale;
  /** For the control in the cell: what its column and its row are called. In `commands`, only the row. */
  readonly label: string;
  /** What the cell says. In `commands`, the name of the row. */
  readonly text: string;
}

/**
 * Draws a cell that is more than text: `<ng-template mvCell="video" let-row let-locale="locale">`. The buttons of a row are the cell
 * `commands`, which stays at the end of the row while the table scrolls. Give `[mvCellOf]="table"`, and the row has its type.
 */
@Directive({ selector: 'ng-template[mvCell]' })
export class TableCellDirective<Row> {
  readonly mvCell = input.required<string>();
  readonly mvCellOf = input<{ readonly rowId: (row: Row) => string }>();
  readonly template = inject<TemplateRef<TableCellContext<Row>>>(TemplateRef);

  static ngTemplateContextGuard<Row>(_: TableCellDirective<Row>, _context: unknown): _context is TableCellContext<Row> {
    return true;
  }
}
