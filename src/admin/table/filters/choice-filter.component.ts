import { ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import { MatSelectModule } from '@angular/material/select';
import { FormFieldModule } from '@ui-kit/material/form-field';
import type { ColumnCondition, FilterChoice } from '../admin-table';

/** Offers some conditions by their labels. */
@Component({
  selector: 'mv-choice-filter',
  imports: [FormFieldModule, MatSelectModule],
  template: `
    <mat-form-field>
      <mat-select
        panelClass="mv-console"
        panelWidth="auto"
        [aria-label]="title()"
        [value]="chosen() ?? ''"
        (selectionChange)="choose($event.value)"
      >
        <mat-option value="" i18n="@@parenthesis_all">(All)</mat-option>
        @for (choice of choices(); track choice.label) {
          <mat-option [value]="choice.label">{{ choice.label }}</mat-option>
        }
      </mat-select>
    </mat-form-field>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChoiceFilterComponent {
  readonly title = input.required<string>();
  readonly field = input.required<string>();
  readonly choices = input.required<readonly FilterChoice[]>();
  readonly condition = input<ColumnCondition>();
  readonly conditionChange = output<ColumnCondition | undefined>();

  private readonly last = signal<{ readonly label: string; readonly condition: ColumnCondition } | undefined>(undefined);
  protected readonly chosen = computed(() => {
    const [condition, last] = [this.condition(), this.last()];
    if (!condition) return undefined;
    if (condition === last?.condition) return last.label;
    return this.choices().find((it) => 'value' in it && 'value' in condition && it.value === condition.value)?.label;
  });

  protected choose(label: string): void {
    const choice = this.choices().find((it) => it.label === label);
    const condition =
      choice && ('value' in choice ? { field: this.field(), operator: 'eq' as const, value: choice.value } : choice.condition());
    this.last.set(condition && { label: choice.label, condition });
    this.conditionChange.emit(condition);
  }
}
