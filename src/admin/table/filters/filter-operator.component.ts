/*
 * Names the operators of conditions, and offers a menu button to pick how a column is compared.
 * The component does not know what its values mean: the parent passes them with their labels and
 * the current one, and gets the picked one back. Nothing is stored here, so the check mark moves
 * only when the parent passes the new `operator`.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import type { GridOperator } from '@repositories/grid/grid-state.api';
import { MenuModule } from '@ui-kit/material/menu';

/**
 * Typed as a full record, so an operator without a label does not compile. The column filter takes
 * the labels of its choices on emptiness from here too.
 */
export const operatorLabels: Readonly<Record<GridOperator, string>> = {
  contains: $localize`:@@org_admin.grid.operator.contains:Contains`,
  doesnotcontain: $localize`:@@org_admin.grid.operator.doesnotcontain:Does not contain`,
  eq: $localize`:@@org_admin.grid.operator.eq:Is equal to`,
  neq: $localize`:@@org_admin.grid.operator.neq:Is not equal to`,
  startswith: $localize`:@@org_admin.grid.operator.startswith:Starts with`,
  endswith: $localize`:@@org_admin.grid.operator.endswith:Ends with`,
  gt: $localize`:@@org_admin.grid.operator.gt:Is greater than`,
  gte: $localize`:@@org_admin.grid.operator.gte:Is greater than or equal to`,
  lt: $localize`:@@org_admin.grid.operator.lt:Is less than`,
  lte: $localize`:@@org_admin.grid.operator.lte:Is less than or equal to`,
  isempty: $localize`:@@org_admin.grid.operator.isempty:Is empty`,
  isnotempty: $localize`:@@org_admin.grid.operator.isnotempty:Is not empty`,
};

/**
 * False for the two that only ask whether a cell is empty. The column filter gives their
 * conditions null as the value.
 */
export function needsValue(operator: GridOperator): boolean {
  return operator !== 'isempty' && operator !== 'isnotempty';
}

/** Chooses how a column is compared with what is entered. */
@Component({
  selector: 'mv-filter-operator',
  imports: [MatIcon, MenuModule],
  template: `
    <button
      type="button"
      [matMenuTriggerFor]="menu"
      [attr.aria-label]="title() + ': ' + labels()[operator()]"
      [title]="labels()[operator()] ?? ''"
    >
      <mat-icon svgIcon="kiv-filter-list" />
    </button>
    <mat-menu #menu class="mv-console">
      <ng-template matMenuContent>
        @for (it of operators(); track it) {
          <button mat-menu-item role="menuitemradio" [attr.aria-checked]="it === operator()" (click)="operatorChange.emit(it)">
            <mat-icon [svgIcon]="it === operator() ? 'kiv-check' : ''" />
            {{ labels()[it] }}
          </button>
        }
      </ng-template>
    </mat-menu>
  `,
  styleUrl: './filter-operator.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterOperatorComponent<Operator extends string> {
  /**
   * Begins the accessible name of the button, as in "Filter by Seats: Starts on".
   */
  readonly title = input.required<string>();
  /**
   * Their order is the order in the menu.
   */
  readonly operators = input.required<readonly Operator[]>();
  readonly operator = input.required<Operator>();
  /**
   * Partial, as the date filter has no label for `ON` in a column of plain dates. Each of
   * `operators` needs one, or its menu item has no text.
   */
  readonly labels = input.required<Readonly<Partial<Record<Operator, string>>>>();
  readonly operatorChange = output<Operator>();
}
