import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { ColumnCondition, TableColumn } from '../admin-table';

/** The filter cell of a column. */
@Component({
  selector: 'mv-column-filter',
  template: ``,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ColumnFilterComponent<Row> {
  readonly column = input.required<TableColumn<Row>>();
  readonly condition = input<ColumnCondition>();
  /** What the rows have in the column, for a filter of the kind LABEL: `labels` of the table's page. */
  readonly labels = input<readonly string[]>([]);

  readonly conditionChange = output<ColumnCondition | undefined>();
}
