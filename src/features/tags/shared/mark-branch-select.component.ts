import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { BranchSelectComponent } from '@ui-kit/tags/select/branch-select.component';
import type { BranchView } from '@ui-kit/tags/select/tag-select-view';

/** Trees of marks, in each of which the user can walk down to one mark. */
@Component({
  selector: 'kiv-tag-lib-mark-branch-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [BranchSelectComponent, MatIcon],
  template: `
    @for (branch of view(); track branch.tagSelect.objectId; let isFirst = $first) {
      <details [open]="isFirst || startExpanded()">
        <summary>
          @if (branch.tagSelect.title; as title) {
            {{ title }}
          } @else {
            <ng-container i18n="@@participant_lib.hint.category">Category</ng-container>
          }
          <mat-icon svgIcon="kiv-keyboard-arrow-down" />
        </summary>
        <form-generic-branch-select [view]="branch" [limit]="limit()" [pageSize]="pageSize()" (tagSelect)="markSelect.emit($event)" />
      </details>
    }
  `,
  styles: `
    details {
      padding-bottom: var(--mv-2);
      border-top: 1px solid var(--mv-line);
    }

    summary {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: 44px;
      border-radius: var(--mv-r-s);
      color: var(--mv-ink);
      font: var(--mv-label);
      list-style: none;
      cursor: pointer;

      &::-webkit-details-marker {
        display: none;
      }
    }

    mat-icon {
      width: 20px;
      height: 20px;
      color: var(--mv-muted);

      details[open] & {
        rotate: 180deg;
      }
    }
  `,
})
export class MarkBranchSelectComponent {
  readonly view = input.required<readonly BranchView[]>();
  readonly startExpanded = input(false);
  /** How many marks each tree shows at first. */
  readonly limit = input(50);
  /** How many more each press on "More" shows. */
  readonly pageSize = input(100);
  readonly markSelect = output<string>();

  protected readonly untitled = $localize`:@@tag_lib.mark_branch_select.untitled:Categories`;
}
