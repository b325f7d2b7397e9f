import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The sessions that exhibitors have booked. */
@Component({
  selector: 'kiv-booking-session',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SessionBookingsPageComponent {}
