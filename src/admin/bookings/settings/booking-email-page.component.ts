/*
 * Shows one settings card and has no logic of its own: what is read and sent is settled by the
 * fields of `bookingEmailCard`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SettingsCardComponent } from '../../card/settings-card.component';
import { bookingEmailCard } from './booking.cards';

/** Who gets the e-mails about bookings. */
@Component({
  selector: 'kiv-booking-email-settings',
  imports: [SettingsCardComponent],
  template: `<mv-settings-card [card]="card" />`,
  styleUrl: '../../general/cards-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BookingEmailPageComponent {
  protected readonly card = bookingEmailCard;
}
