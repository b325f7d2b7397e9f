import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Everybody who belongs to the event. */
@Component({
  selector: 'kiv-org-admin-people-lib-grid-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PeoplePageComponent {}
