/*
 * A page with a single card that edits the event's badge labels as one list; the key BADGE_TAG
 * goes through to the table inside it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TagCardComponent } from './tag-card.component';
import { peopleTagsCard } from './tag.cards';

/** The tags of people. */
@Component({
  selector: 'kiv-org-admin-config-lib-taxonomy-speakers-view',
  imports: [TagCardComponent],
  template: '<mv-tag-card tableKey="BADGE_TAG" [card]="card" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PeopleTagsPageComponent {
  protected readonly card = peopleTagsCard;
}
