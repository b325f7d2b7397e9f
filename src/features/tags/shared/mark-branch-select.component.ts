import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatExpansionModule } from '@angular/material/expansion';
import { BranchSelectComponent } from '@ui-kit/tags/select/branch-select.component';
import type { BranchView } from '@ui-kit/tags/select/tag-select-view';

/** Trees of marks, in each of which the user can walk down to one mark. */
@Component({
  selector: 'kiv-tag-lib-mark-branch-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [BranchSelectComponent, MatExpansionModule],
  template: `
    @for (branch of view(); track branch.tagSelect.objectId; let isFirst = $first) {
      <mat-expansion-panel class="mat-elevation-z0" [expanded]="isFirst || startExpanded()">
        <mat-expansion-panel-header>
          <mat-panel-title>{{ branch.tagSelect.title }}</mat-panel-title>
        </mat-expansion-panel-header>
        <form-generic-branch-select [view]="branch" [limit]="limit()" [pageSize]="pageSize()" (tagSelect)="markSelect.emit($event)" />
      </mat-expansion-panel>
    }
  `,
})
export class MarkBranchSelectComponent {
  readonly view = input.required<readonly BranchView[]>();
  readonly startExpanded = input(false);
  /** How many marks each tree shows at first. */
  readonly limit = input(Infinity);
  /** How many more each press on "More" shows. */
  readonly pageSize = input(100);
  readonly markSelect = output<string>();
}
