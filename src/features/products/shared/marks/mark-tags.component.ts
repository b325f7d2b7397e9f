import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { LimitedTagContainerComponent } from '@ui-kit/tags/limited-tag-container.component';
import { TagWithLineageComponent } from '@ui-kit/tags/tag-with-lineage.component';
import type { MarkTag } from './mark-tag';

/** The marks of a product. */
@Component({
  selector: 'kiv-product-lib-mark-tags',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LimitedTagContainerComponent, TagWithLineageComponent],
  template: `
    <kiv-tag-lib-limited-tag-container [tags]="marks()" [limit]="limit()" [wrap]="wrap()" [tagTemplate]="tag" />
    <ng-template #tag let-mark><kiv-tag-with-lineage [title]="mark.title" [lineage]="mark.lineage" /></ng-template>
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
  `,
})
export class MarkTagsComponent {
  readonly marks = input.required<readonly MarkTag[]>();
  /** How many to show at first; "+3" opens the others. 0: all. */
  readonly limit = input(4);
  /** False: as many as fit into one row. */
  readonly wrap = input(true);
}
