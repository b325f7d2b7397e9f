import { ChangeDetectionStrategy, Component } from '@angular/core';

/** All tickets of the event in one list. */
@Component({
  selector: 'kiv-org-admin-config-lib-ticketing',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventTicketsPageComponent {}
