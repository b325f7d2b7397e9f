import { ChangeDetectionStrategy, Component } from '@angular/core';
import type { AgencyChanges } from '@repositories/agency/agency.api';
import type { AgencySource } from '@repositories/agency/agency.service';
import { labelEntries, labelListField, labelsOf } from '../../card/label-entry';
import { TagCardComponent } from '../../tags/tag-card.component';
import { agencyCard } from '../agency-card';

const title = $localize`:@@agency_lib.submenu.event_formats:Event formats`;

/** The tags of the agency's events. An update sends all of them: what is missing is deleted. */
const eventFormatsCard = agencyCard({
  title,
  help: 'AGENCY_TAG_EDITOR',
  fields: {
    tags: labelListField<AgencySource, AgencyChanges>({
      label: title,
      read: ({ agencyTagLabelsSource }) => labelEntries([...agencyTagLabelsSource.keys()], agencyTagLabelsSource),
      send: (tags) => ({ agencyTagLabelsSource: labelsOf(tags) }),
    }),
  },
});

/** The tags by which an agency sorts its events. */
@Component({
  selector: 'kiv-agency-lib-agency-event-formats',
  imports: [TagCardComponent],
  template: `<mv-tag-card tableKey="AGENCY_TAG" [card]="card" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventFormatsPageComponent {
  protected readonly card = eventFormatsCard;
}
