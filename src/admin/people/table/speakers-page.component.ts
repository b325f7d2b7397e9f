import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The speakers of the event. */
@Component({
  selector: 'kiv-org-admin-people-lib-org-profile-speakers-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpeakersPageComponent {}
