/*
 * Filters a column by an operator and an entered text or number. What the user enters is kept here
 * and shown at once, while the condition made from it goes out throttled. That condition is
 * remembered, so that its return through the input does not overwrite what has been typed since.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import type { GridCondition, GridOperator } from '@repositories/grid/grid-state.api';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { map, Subject, tap, throttleTime } from 'rxjs';
import type { ColumnCondition } from '../admin-table';
import { FilterOperatorComponent, needsValue, operatorLabels } from './filter-operator.component';

interface Entered {
  readonly operator: GridOperator;
  readonly text: string;
}

/**
 * The order matters in both lists: the first operator is the one a filter starts with, and returns
 * to when its condition is taken away.
 */
const textOperators: readonly GridOperator[] = [
  ...(['contains', 'doesnotcontain', 'eq', 'neq', 'startswith', 'endswith'] as const),
  ...(['isempty', 'isnotempty'] as const),
];
const numberOperators: readonly GridOperator[] = ['eq', 'neq', 'gt', 'gte', 'lt', 'lte', 'isempty', 'isnotempty'];

/** Compares a column with a text or a number. */
@Component({
  selector: 'mv-text-filter',
  imports: [FilterOperatorComponent, FormFieldModule],
  template: `
    <mat-form-field>
      <mv-filter-operator
        matPrefix
        [title]="title()"
        [labels]="labels"
        [operators]="operators()"
        [operator]="entered().operator"
        (operatorChange)="choose($event)"
      />
      <input
        #field
        matInput
        [type]="isNumber() ? 'number' : 'text'"
        [attr.aria-label]="title()"
        [value]="entered().text"
        [disabled]="!hasValue()"
        [placeholder]="hasValue() ? '' : labels[entered().operator]"
        (input)="enter(field.value)"
      />
    </mat-form-field>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TextFilterComponent {
  readonly title = input.required<string>();
  readonly field = input.required<string>();
  readonly condition = input<ColumnCondition>();
  readonly isNumber = input(false);

  protected readonly labels = operatorLabels;
  protected readonly operators = computed(() => (this.isNumber() ? numberOperators : textOperators));

  /** The condition that was given last, null before the first. Any other one comes from outside, as when all filters are cleared. */
  private given: ColumnCondition | null | undefined = null;
  protected readonly entered = linkedSignal<ColumnCondition | undefined, Entered>({
    source: this.condition,
    computation: (condition, before) => {
      // Compared by identity, so this holds only while the parent passes back the very object that
      // was emitted. Without it, a returning condition would replace newer text, or turn a typed
      // "1.0" into "1".
      if (before && condition === this.given) return before.value;
      // A condition with `logic` does not fit into one operator and one text, so it is shown like
      // none: `contains` for texts or `eq` for numbers, and an empty field.
      if (!condition || 'logic' in condition) return { operator: this.operators()[0]!, text: '' };
      return { operator: condition.operator, text: String(condition.value ?? '') };
    },
  });
  protected readonly hasValue = computed(() => needsValue(this.entered().operator));

  /** The first letter searches at once, the next ones together. */
  private readonly typed = new Subject<void>();
  /**
   * Typing "a", "ab" and "abc" within 300 ms emits a condition for "a" and then one for "abc".
   * `typed` carries no value, as `wanted` reads the current state when the throttle lets an event
   * through. `given` is set before the output emits, so it is in place when the parent hands the
   * condition back.
   */
  readonly conditionChange = outputFromObservable(
    this.typed.pipe(
      throttleTime(300, undefined, { leading: true, trailing: true }),
      map(() => this.wanted()),
      tap((condition) => (this.given = condition)),
    ),
  );

  protected enter(text: string): void {
    this.entered.update((entered) => ({ ...entered, text }));
    this.typed.next();
  }

  protected choose(operator: GridOperator): void {
    // The text survives a change from `contains` to `eq`, but is dropped for an operator without a
    // value, whose field is disabled.
    this.entered.update(({ text }) => ({ operator, text: needsValue(operator) ? text : '' }));
    this.typed.next();
  }

  private wanted(): GridCondition | undefined {
    const [field, { operator, text }] = [this.field(), this.entered()];
    if (!this.hasValue()) return { field, operator, value: null };
    // Blank text means no condition. This is checked before the conversion, as `Number(' ')` would
    // be 0. Other text is kept with its outer spaces.
    return text.trim() ? { field, operator, value: this.isNumber() ? Number(text) : text } : undefined;
  }
}
