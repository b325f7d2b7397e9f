/*
 * Turns times on a local clock into conditions on instants, and conditions back into fields.
 * `enter` takes each change of the comparison or of a field, keeps the text in `entered`, reads it
 * on the owner's clock and passes the result to `give`; days from the inner choice filter go to
 * `give` directly. `give` remembers what goes out, so that `entered` can tell its own condition
 * coming back from one set elsewhere. Only the latter goes through `enteredFor`, which judges by
 * the operators and so depends on those that `choices` and `enter` use.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { ClockService } from '@core/time/clock.service';
import { Day } from '@core/time/day.api';
import type { GridCondition, GridOperator } from '@repositories/grid/grid-state.api';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { fieldDate, fieldFrom, instantIn, textIn } from '@ui-kit/period-select/field-date';
import { adminOwner } from '../../frame/admin-owner';
import type { ColumnCondition, FilterChoice } from '../admin-table';
import { ChoiceFilterComponent } from './choice-filter.component';
import { FilterOperatorComponent } from './filter-operator.component';

type Comparison = 'ON' | 'BEFORE' | 'AFTER' | 'BETWEEN';

interface Entered {
  readonly comparison: Comparison;
  /** As the fields have them: "2026-06-17T10:00", or nothing while a part is missing. */
  readonly times: readonly string[];
}

const between = $localize`:@@org_admin.grid.day.between:Between date range`;
/**
 * Has no `ON`, so a column of plain dates begins with `BEFORE`. The order of the keys is the order
 * in the menu, and the first is the default.
 */
const labels = {
  BEFORE: $localize`:@@org_admin.grid.date.before:Before`,
  AFTER: $localize`:@@org_admin.grid.date.after:After`,
  BETWEEN: between,
};
/**
 * Used when there are days. `ON` has to stay first, as `enteredFor` takes the first key for
 * conditions made of days.
 */
const startLabels = {
  ON: $localize`:@@org_admin.grid.day.on:Starts on`,
  BEFORE: $localize`:@@org_admin.grid.day.before:Starts before`,
  AFTER: $localize`:@@org_admin.grid.day.after:Starts after`,
  BETWEEN: between,
};

/** Compares a column with one or two times on the clock of the event or agency. What takes place has also its days to choose from. */
@Component({
  selector: 'mv-date-filter',
  imports: [ChoiceFilterComponent, FilterOperatorComponent, FormFieldModule],
  template: `
    <mv-filter-operator
      [title]="title()"
      [labels]="labels()"
      [operators]="comparisons()"
      [operator]="entered().comparison"
      (operatorChange)="enter($event, entered().times)"
    />
    <div>
      @if (entered().comparison === 'ON') {
        <mv-choice-filter
          [title]="title()"
          [field]="field()"
          [choices]="choices()"
          [condition]="condition()"
          (conditionChange)="give($event)"
        />
      } @else {
        @for (side of sides(); track $index) {
          <mat-form-field>
            <input
              #time
              matInput
              type="datetime-local"
              [attr.aria-label]="side"
              [value]="entered().times[$index] ?? ''"
              (input)="
                enter(entered().comparison, $index ? [entered().times[0] ?? '', time.value] : [time.value, entered().times[1] ?? ''])
              "
              (blur)="settle()"
            />
          </mat-form-field>
        }
      }
    </div>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
    }

    div {
      flex: 1;
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--mv-1);
      padding-block: var(--mv-1);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DateFilterComponent {
  private readonly clocks = inject(ClockService);
  private readonly owner = adminOwner();

  readonly title = input.required<string>();
  readonly field = input.required<string>();
  /** Those on which something starts, as in "2026-06-17", in their order. Undefined for a column of plain dates. */
  readonly days = input<readonly string[]>();
  readonly condition = input<ColumnCondition>();
  readonly conditionChange = output<ColumnCondition | undefined>();

  private readonly clock = computed(() => this.clocks.of(this.owner()));
  protected readonly labels = computed((): Readonly<Partial<Record<Comparison, string>>> => (this.days() ? startLabels : labels));
  protected readonly comparisons = computed(() => Object.keys(this.labels()) as readonly Comparison[]);

  /** The condition that was given last, null before the first. Any other one comes from outside, as when all filters are cleared. */
  private given: ColumnCondition | null | undefined = null;
  protected readonly entered = linkedSignal<ColumnCondition | undefined, Entered>({
    source: this.condition,
    // Keeps the text when the filter's own condition comes back. That one is undefined while a
    // time is incomplete, and translating it would empty the fields. `given` starts as null, which
    // equals no condition, so before the first `give` even a change to undefined counts as coming
    // from outside.
    computation: (condition, before) => (before && condition === this.given ? before.value : this.enteredFor(condition)),
  });

  protected readonly choices = computed(() =>
    (this.days() ?? []).map((it): FilterChoice => {
      const day = Day.fromString(it);
      const { timezone } = this.clock();
      // For 2026-06-17 in Tokyo these are 2026-06-16T15:00Z and 2026-06-17T15:00Z. The second is
      // excluded, so that an instant at midnight belongs to one day only.
      const [midnight, next] = [day.startDate(timezone), day.endDate(timezone)];
      // The `lt` also marks a day for `enteredFor`, since a range of times ends with `lte`.
      const filters = [this.compare('gte', midnight.getTime()), this.compare('lt', next.getTime())];
      return { label: this.clock().dayInTable(day), condition: () => ({ logic: 'and', filters }) };
    }),
  );
  /** What each field is called. */
  protected readonly sides = computed(() => {
    const title = this.title();
    // The template draws one field for each name, so this also decides that only a range has two.
    if (this.entered().comparison !== 'BETWEEN') return [title];
    return [$localize`:@@time_lib.period_select.start:Start`, $localize`:@@time_lib.period_select.end:End`].map((it) => `${title}: ${it}`);
  });

  /**
   * Replaces comparison and times together. The template passes the old times along when only the
   * comparison changes, so 10:00 entered for `BEFORE` counts for `AFTER` at once.
   */
  protected enter(comparison: Comparison, times: readonly string[]): void {
    this.entered.set({ comparison, times });
    const [first, last] = times.map((it) => this.read(it));
    // An entry is false or undefined until its times can be read, and then undefined is given: a
    // range with only a start sets no condition. `ON` has none either, as its condition comes from
    // the choice of a day.
    const conditions: Readonly<Record<Comparison, ColumnCondition | false | undefined>> = {
      ON: undefined,
      BEFORE: !!first && this.compare('lte', first),
      AFTER: !!first && this.compare('gte', first),
      BETWEEN: !!first && !!last && { logic: 'and', filters: [this.compare('gte', first), this.compare('lte', last, ':end')] },
    };
    this.give(conditions[comparison] || undefined);
  }

  /** Shows the time that is taken in place of one that the night leaves out. */
  protected settle(): void {
    // A text that cannot be read stays as it is. Only the fields change here and nothing is given,
    // as `enter` has already given the same instant.
    const shown = (text: string) => {
      const time = this.read(text);
      return time ? this.write(time) : text;
    };
    this.entered.update(({ comparison, times }) => ({ comparison, times: times.map(shown) }));
  }

  protected give(condition: ColumnCondition | undefined): void {
    // Noted before the emit, as the parent may pass the condition back at once.
    this.given = condition;
    this.conditionChange.emit(condition);
  }

  /** `side`: the end of what lasts. */
  private compare(operator: GridOperator, value: number, side = ''): GridCondition {
    // With `:end`, the field `seats` becomes `seats:end`. A range thus asks for what starts no
    // earlier than the first time and ends no later than the last.
    return { field: `${this.field()}${side}`, operator, value };
  }

  private read(text: string): number | undefined {
    // The text names no zone. The `Z` keeps the browser's own zone out, and `instantIn` then
    // applies the owner's clock: 10:00 in Tokyo becomes 01:00Z. An empty field gives undefined.
    const field = fieldFrom(`${text}Z`);
    return instantIn(field, field, this.clock())?.getTime();
  }

  private write(time: number): string {
    return textIn(fieldDate(new Date(time), this.clock()), 'datetime-local');
  }

  private enteredFor(condition: ColumnCondition | undefined): Entered {
    const conditions = !condition ? [] : 'logic' in condition ? condition.filters : [condition];
    const [first, last] = conditions as readonly Partial<GridCondition>[];
    // Three cases show no times: no condition at all, several days, whose parts are groups without
    // an operator, and one day, whose second part is `lt`.
    const isOfDays = !first?.operator || last?.operator === 'lt';
    if (isOfDays) return { comparison: this.comparisons()[0]!, times: [] };
    // Two parts are a range and a lone `lte` is `BEFORE`. Any other operator that stands alone
    // counts as `AFTER`.
    return {
      comparison: last ? 'BETWEEN' : first.operator === 'lte' ? 'BEFORE' : 'AFTER',
      times: conditions.map((it) => this.write(Number((it as GridCondition).value))),
    };
  }
}
