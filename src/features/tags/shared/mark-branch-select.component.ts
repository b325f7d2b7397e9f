import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { FilterSectionComponent } from '@ui-kit/directory/filter-section.component';
import { BranchSelectComponent } from '@ui-kit/tags/select/branch-select.component';
import type { BranchView } from '@ui-kit/tags/select/tag-select-view';

/** Trees of marks, in each of which the user can walk down to one mark. */
@Component({
  selector: 'kiv-tag-lib-mark-branch-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [BranchSelectComponent, FilterSectionComponent],
  template: `
    @for (branch of view(); track branch.tagSelect.objectId; let isFirst = $first) {
      <mv-filter-section [heading]="branch.title || untitled" [isOpen]="isFirst || startExpanded()">
        <form-generic-branch-select [view]="branch" [limit]="limit()" [pageSize]="pageSize()" (tagSelect)="markSelect.emit($event)" />
      </mv-filter-section>
    }
  `,
})
export class MarkBranchSelectComponent {
  readonly view = input.required<readonly BranchView[]>();
  readonly startExpanded = input(false);
  /** How many marks each tree shows at first; 0: all. */
  readonly limit = input(50, { transform: (limit: number) => limit || Infinity });
  /** How many more each press on "More" shows. */
  readonly pageSize = input(100);
  readonly markSelect = output<string>();

  protected readonly untitled = $localize`:@@participant_lib.hint.category:Category`;
}
