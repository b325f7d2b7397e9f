/*
 * Picks the filter that suits the kind of a column and passes the condition through in both
 * directions. Text and numbers share one component, as do people and exhibitors, and dates and
 * periods, told apart by an input. The remaining kinds, and a column without a filter, end in the
 * choice filter. For that one, `choices` turns yes or no, fixed choices or the labels of the rows
 * into the same kind of list.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { ColumnCondition, FilterChoice, TableColumn } from '../admin-table';
import { ChoiceFilterComponent } from './choice-filter.component';
import { DateFilterComponent } from './date-filter.component';
import { operatorLabels } from './filter-operator.component';
import { LookupFilterComponent } from './lookup-filter.component';
import { TextFilterComponent } from './text-filter.component';

/**
 * Having a `value`, each becomes an `eq` condition on the field of the column.
 */
const yesOrNo: readonly FilterChoice[] = [
  { label: $localize`:@@common_lib.dialog_actions.yes:Yes`, value: true },
  { label: $localize`:@@common_lib.dialog_actions.no:No`, value: false },
];

/** The filter cell of a column. */
@Component({
  selector: 'mv-column-filter',
  imports: [ChoiceFilterComponent, DateFilterComponent, LookupFilterComponent, TextFilterComponent],
  template: `
    @let kind = column().filter?.kind;
    @switch (kind) {
      @case ('TEXT')
      @case ('NUMBER') {
        <mv-text-filter
          [isNumber]="kind === 'NUMBER'"
          [title]="title()"
          [field]="field()"
          [condition]="condition()"
          (conditionChange)="conditionChange.emit($event)"
        />
      }
      @case ('PERSON')
      @case ('EXHIBITOR') {
        <mv-lookup-filter
          [isPerson]="kind === 'PERSON'"
          [title]="title()"
          [field]="field()"
          [condition]="condition()"
          (conditionChange)="conditionChange.emit($event)"
        />
      }
      @case ('DATE')
      @case ('PERIOD') {
        <mv-date-filter
          [title]="title()"
          [field]="field()"
          [days]="kind === 'PERIOD' ? labels() : undefined"
          [condition]="condition()"
          (conditionChange)="conditionChange.emit($event)"
        />
      }
      @default {
        <mv-choice-filter
          [title]="title()"
          [field]="field()"
          [choices]="choices()"
          [isSingle]="isSingle()"
          [condition]="condition()"
          (conditionChange)="conditionChange.emit($event)"
        />
      }
    }
  `,
  styleUrl: './column-filter.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ColumnFilterComponent<Row> {
  readonly column = input.required<TableColumn<Row>>();
  readonly condition = input<ColumnCondition>();
  /** What the rows have in the column, for a filter of the kind LABEL or PERIOD: `labels` of the table's page. */
  readonly labels = input<readonly string[]>([]);
  readonly conditionChange = output<ColumnCondition | undefined>();

  protected readonly title = () => $localize`:@@org_admin.grid.filter:Filter by ${this.column().title}:column:`;
  /**
   * A filter may compare another field than the one the column is named after. Without one, the id
   * serves.
   */
  protected readonly field = computed(() => {
    const { id, filter } = this.column();
    return (filter && 'field' in filter && filter.field) || id;
  });

  /**
   * A cell is either yes or no, so these are chosen one at a time. Labels of rows can be combined.
   */
  protected readonly isSingle = computed(() => {
    const { filter } = this.column();
    return filter?.kind === 'YES_NO' || (filter?.kind === 'CHOICE' && !!filter.isSingle);
  });
  protected readonly choices = computed((): readonly FilterChoice[] => {
    const { filter } = this.column();
    if (filter?.kind === 'YES_NO') return yesOrNo;
    if (filter?.kind === 'CHOICE') return [...(filter.canBeEmpty ? this.emptiness() : []), ...filter.choices];
    // An empty label stands for rows without one. It is not offered itself, but brings in the two
    // choices on emptiness: ["A", ""] keeps one label of two, so the list becomes "Is empty", "Is
    // not empty", "A".
    const labels = this.labels().filter(Boolean);
    return [...(labels.length < this.labels().length ? this.emptiness() : []), ...labels.map((label) => ({ label, value: label }))];
  });
  /**
   * These bring a `condition` of their own, as a `value` would be compared with `eq`.
   */
  private readonly emptiness = computed(() =>
    (['isempty', 'isnotempty'] as const).map((operator): FilterChoice => ({
      label: operatorLabels[operator],
      // Neither operator compares with anything, hence the null. Each call makes a new object, to
      // which the choice filter then ties the label.
      condition: () => ({ field: this.field(), operator, value: null }),
    })),
  );
}
