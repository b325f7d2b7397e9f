import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';

/** The profile of a person, with everything that can be done with them. It loads by itself. */
@Component({
  selector: 'kiv-participant-lib-participant-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class ParticipantDetailComponent {
  /** A person in an event, or the profile id of a person outside of events. */
  readonly cardId = input.required<OrgProfileId | string>();
}
