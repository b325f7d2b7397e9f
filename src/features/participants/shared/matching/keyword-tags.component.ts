import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { LimitedTagContainerComponent } from '@ui-kit/tags/limited-tag-container.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import type { KeywordTag } from './keyword-tag';

/** The keywords of a person. Those that fit the user are tinted. */
@Component({
  selector: 'kiv-participant-lib-keyword-tags',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LimitedTagContainerComponent, TagComponent],
  template: `
    <kiv-tag-lib-limited-tag-container [tags]="keywords()" [limit]="limit()" [wrap]="wrap()" [tagTemplate]="tag">
      <ng-content />
    </kiv-tag-lib-limited-tag-container>
    <ng-template #tag let-keyword>
      <mv-tag [tone]="keyword.isMatch ? 'tint' : undefined" [dot]="keyword.color" [title]="keyword.label">{{ keyword.label }}</mv-tag>
    </ng-template>
  `,
})
export class KeywordTagsComponent {
  readonly keywords = input.required<readonly KeywordTag[]>();
  /** How many to show at first; "+3" opens the others. 0: all. */
  readonly limit = input(0);
  /** False: as many as fit into one row. */
  readonly wrap = input(true);
}
