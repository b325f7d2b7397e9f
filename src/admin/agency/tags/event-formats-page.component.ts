/*
 * Lets an agency edit the labels of its event tags in one card and warns before a deletion that
 * affects events. The card reads the labels as a list of entries and sends them back as a whole.
 * If entries are missing from the edited list, the events of the agency are loaded to count those
 * that carry a deleted tag.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { wholeList } from '@core/store/whole-list';
import { AgencyEventService } from '@repositories/agency-event/agency-event.service';
import type { AgencyChanges } from '@repositories/agency/agency.api';
import type { AgencySource } from '@repositories/agency/agency.service';
import { deletedTags, labelEntries, labelListField, labelsOf } from '../../card/label-entry';
import { lossOf } from '../../card/loss-of';
import { editedRecords } from '../../table/record-rows';
import { TagCardComponent } from '../../tags/tag-card.component';
import { agencyCard } from '../agency-card';

/**
 * Used both as the title of the card and as the label of its only field.
 */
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
  // The service is injected in the outer function, as inject needs an injection context and the
  // inner function runs later, with a change at hand.
  losses: () => {
    const events = inject(AgencyEventService);
    return (change) => {
      const deleted = deletedTags(change, 'tags');
      // Without a deletion there is nothing to warn of, and the events are not loaded at all.
      if (!deleted.length) return [];
      const { rows } = editedRecords(events, change.from.agencyId, (ids) => events.agencyEventModelArray(ids, true));
      // An event counts once, however many of its tags go: with a and b deleted, events tagged [a,
      // b], [b] and [c] give 2. If the whole list is not available, the count is undefined rather
      // than 0.
      const concerned = wholeList(rows).then(
        (all) => all?.filter(({ agencyTags }) => agencyTags.some((tag) => deleted.includes(tag))).length,
      );
      return [
        lossOf(
          concerned,
          (count) => $localize`:@@agency_lib.losses.formats:Events with a format that you delete: ${count}:count:. They lose it.`,
        ),
      ];
    };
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
