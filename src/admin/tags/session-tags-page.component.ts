/*
 * Stacks three editors on one page: two cards for the session tags and the speakers' topics, each
 * saving its own list, and the quick filters, which refer to the session tags by id and save
 * independently of the cards.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { QuickFiltersComponent } from './quick-filters.component';
import { TagCardComponent } from './tag-card.component';
import { sessionTagsCard, topicsCard } from './tag.cards';

/** The tags of sessions, and the buttons that filter the programme by them. */
@Component({
  selector: 'kiv-org-admin-config-lib-lectures-classification-view',
  imports: [QuickFiltersComponent, TagCardComponent],
  template: `
    <mv-tag-card tableKey="LECTURE_OFFICIAL_TAG" [card]="sessionTags" />
    <mv-tag-card tableKey="LECTURE_SPEAKER_TAG" [card]="topics" />
    <kiv-org-admin-config-lib-quick-filter-buttons-editor-view />
  `,
  styleUrl: '../general/cards-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SessionTagsPageComponent {
  protected readonly sessionTags = sessionTagsCard;
  protected readonly topics = topicsCard;
}
