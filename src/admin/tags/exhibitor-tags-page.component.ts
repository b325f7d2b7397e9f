/*
 * Puts two editors of exhibitor tags on one page: above, a card that saves the event's subject
 * labels as one list, and below it the sets that are replaced by uploaded files, requested with
 * EXHIBITORS.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TagFilesComponent } from './files/tag-files.component';
import { TagCardComponent } from './tag-card.component';
import { exhibitorTagsCard } from './tag.cards';

/** The tags of exhibitors. */
@Component({
  selector: 'kiv-org-admin-config-lib-taxonomy-vendors-view',
  imports: [TagCardComponent, TagFilesComponent],
  template: `
    <mv-tag-card tableKey="SUBJECT_TAG" [card]="card" />
    <kiv-org-admin-config-lib-mark-config-view of="EXHIBITORS" />
  `,
  styleUrl: '../general/cards-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExhibitorTagsPageComponent {
  protected readonly card = exhibitorTagsCard;
}
