import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The meetings that participants have booked at the meeting spots. */
@Component({
  selector: 'kiv-org-admin-participant-meetings-lib-participant-reservations-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReservationsPageComponent {}
