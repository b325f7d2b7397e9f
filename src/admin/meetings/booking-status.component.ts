/*
 * Draws the status of a meeting as a coloured tag, taking its words from the shared labels and its
 * tone from a map of its own.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { BookingStatus } from '@repositories/event/meeting-status';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { bookingStatusLabels } from './booking-status';

/** In a table: how a meeting stands. */
@Component({
  selector: 'mv-booking-status',
  imports: [TagComponent],
  template: `<mv-tag [tone]="tones[status()]">{{ labels[status()] }}</mv-tag>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BookingStatusComponent {
  readonly status = input.required<BookingStatus>();

  protected readonly labels = bookingStatusLabels;
  /**
   * A past meeting gets no tone. The template looks up the status directly, so a new
   * `BookingStatus` needs an entry here as well.
   */
  protected readonly tones = { CONFIRMED: 'success', UNCONFIRMED: 'warning', CANCELED: 'error', PAST: undefined } as const;
}
