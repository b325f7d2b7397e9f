import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Who gets the e-mails about bookings. */
@Component({
  selector: 'kiv-booking-email-settings',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BookingEmailPageComponent {}
