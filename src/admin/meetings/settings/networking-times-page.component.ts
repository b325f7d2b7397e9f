import { ChangeDetectionStrategy, Component } from '@angular/core';

/** When participants can meet each other. */
@Component({
  selector: 'kiv-org-admin-participant-meetings-lib-participant-meetings-settings-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NetworkingTimesPageComponent {}
