/*
 * Translates between a condition and the labels in a select. The incoming condition is split into
 * its parts, each part is mapped to the label it was made for, and a new choice of labels becomes
 * one condition for the parent. What is shown follows from `condition`, so the parent has to pass
 * back the very objects it was given, as the labels hang on their identity.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatSelectModule } from '@angular/material/select';
import { FormFieldModule } from '@ui-kit/material/form-field';
import type { ColumnCondition, FilterChoice } from '../admin-table';

/** Which choice a condition was made for: also when the table opens again, and when no row has the label any more. */
const labelOf = new WeakMap<ColumnCondition, string>();

/** Offers some conditions by their labels. Rows pass if they meet one of those that are chosen. */
@Component({
  selector: 'mv-choice-filter',
  imports: [FormFieldModule, MatSelectModule],
  template: `
    <mat-form-field>
      <mat-select
        panelClass="mv-console"
        [panelWidth]="null"
        [placeholder]="all"
        [multiple]="!isSingle()"
        [aria-label]="title()"
        [value]="isSingle() ? value()[0] : value()"
        (selectionChange)="choose(isSingle() ? [$event.value] : $event.value)"
      >
        <mat-option value="">{{ all }}</mat-option>
        @for (label of labels(); track label) {
          <mat-option [value]="label">{{ label }}</mat-option>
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
  readonly isSingle = input(false);
  readonly condition = input<ColumnCondition>();
  readonly conditionChange = output<ColumnCondition | undefined>();

  protected readonly all = $localize`:@@parenthesis_all:(All)`;
  /**
   * Takes only an `or` group apart. An `and` group, such as the two bounds of a day, stays one
   * entry with one label.
   */
  private readonly chosen = computed(() => {
    const condition = this.condition();
    const conditions = condition && 'logic' in condition && condition.logic === 'or' ? condition.filters : condition ? [condition] : [];
    return new Map(conditions.map((it) => [labelOf.get(it) ?? '', it]));
  });
  protected readonly value = computed(() => (this.chosen().size ? [...this.chosen().keys()] : ['']));
  /**
   * A label that is chosen but no longer offered is added at the end, and the set drops those that
   * are in both lists.
   */
  protected readonly labels = computed(() => new Set([...this.choices().map(({ label }) => label), ...this.chosen().keys()]));

  protected choose(labels: readonly string[]): void {
    // The empty value is still selected when the first label is picked. So ["", "Open"] means Open
    // if nothing was chosen before, but a return to all rows if something was.
    const isCleared = this.chosen().size > 0 && labels.includes('');
    // Labels that stay chosen keep their condition objects, which also works for those that have
    // no choice any more.
    const filters = isCleared ? [] : labels.filter(Boolean).map((label) => this.chosen().get(label) ?? this.conditionFor(label));
    this.conditionChange.emit(filters.length > 1 ? { logic: 'or', filters } : filters[0]);
  }

  private conditionFor(label: string): ColumnCondition {
    // Only labels that are not chosen yet get here, and those come from `choices`, so one is
    // found.
    const choice = this.choices().find((it) => it.label === label)!;
    const condition = 'value' in choice ? { field: this.field(), operator: 'eq' as const, value: choice.value } : choice.condition();
    labelOf.set(condition, label);
    return condition;
  }
}
