import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The registrations that came in by the booking form. */
@Component({
  selector: 'kiv-booking-editor',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegistrationsPageComponent {}
