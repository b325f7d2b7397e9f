import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The companies that want to take part as exhibitors or sponsors. */
@Component({
  selector: 'kiv-booking-partner',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PartnerBookingsPageComponent {}
