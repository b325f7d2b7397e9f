import { ChangeDetectionStrategy, Component } from '@angular/core';

/** What the booking form asks. */
@Component({
  selector: 'kiv-booking-settings',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BookingSettingsPageComponent {}
