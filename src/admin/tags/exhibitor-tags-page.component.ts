import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TagCardComponent } from './tag-card.component';
import { exhibitorTagsCard } from './tag.cards';

/** The tags of exhibitors. */
@Component({
  selector: 'kiv-org-admin-config-lib-taxonomy-vendors-view',
  imports: [TagCardComponent],
  template: '<mv-tag-card tableKey="SUBJECT_TAG" [card]="card" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExhibitorTagsPageComponent {
  protected readonly card = exhibitorTagsCard;
}
