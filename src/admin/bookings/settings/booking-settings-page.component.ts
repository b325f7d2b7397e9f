/*
 * Puts two settings cards below each other, first what the form asks, then its wording. Each gets
 * its own declaration, so neither card's fields take part in the other's rules.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SettingsCardComponent } from '../../card/settings-card.component';
import { bookingFormCard, bookingTextsCard } from './booking.cards';

/** What the booking form asks. */
@Component({
  selector: 'kiv-booking-settings',
  imports: [SettingsCardComponent],
  template: '<mv-settings-card [card]="card" /><mv-settings-card [card]="texts" />',
  styleUrl: '../../general/cards-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BookingSettingsPageComponent {
  protected readonly card = bookingFormCard;
  protected readonly texts = bookingTextsCard;
}
