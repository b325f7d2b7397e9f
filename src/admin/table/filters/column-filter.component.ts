import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { ColumnCondition, FilterChoice, TableColumn } from '../admin-table';
import { ChoiceFilterComponent } from './choice-filter.component';
import { LookupFilterComponent } from './lookup-filter.component';
import { TextFilterComponent } from './text-filter.component';

const yesOrNo: readonly FilterChoice[] = [
  { label: $localize`:@@common_lib.dialog_actions.yes:Yes`, value: true },
  { label: $localize`:@@common_lib.dialog_actions.no:No`, value: false },
];

/** The filter cell of a column. */
@Component({
  selector: 'mv-column-filter',
  imports: [ChoiceFilterComponent, LookupFilterComponent, TextFilterComponent],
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
      @default {
        <mv-choice-filter
          [title]="title()"
          [field]="field()"
          [choices]="choices()"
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
  /** What the rows have in the column, for a filter of the kind LABEL: `labels` of the table's page. */
  readonly labels = input<readonly string[]>([]);
  readonly conditionChange = output<ColumnCondition | undefined>();

  protected readonly title = () => $localize`:@@org_admin.grid.filter:Filter by ${this.column().title}:column:`;
  protected readonly field = computed(() => {
    const { id, filter } = this.column();
    return (filter && 'field' in filter && filter.field) || id;
  });

  protected readonly choices = computed((): readonly FilterChoice[] => {
    const [{ filter }, condition] = [this.column(), this.condition()];
    if (filter?.kind === 'CHOICE') return filter.choices;
    if (filter?.kind === 'YES_NO') return yesOrNo;
    // The chosen label stays, even if no row has it any more.
    const chosen = condition && 'value' in condition ? [String(condition.value)] : [];
    return [...new Set([...this.labels(), ...chosen])].map((label) => ({ label, value: label }));
  });
}
