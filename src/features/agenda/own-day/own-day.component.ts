import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { Period } from '@core/time/period.api';

/** What the user has on the days of a proposed time, with that time among it, and whether that seems to fit. */
@Component({
  selector: 'kiv-calendar-availability-day',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class OwnDayComponent {
  readonly period = input.required<Period>();
  /** What is proposed. */
  readonly name = input('');
  /** The meeting itself, which may be in the calendar already. */
  readonly eventId = input<string>();
  /** Shows only the verdict until it is pressed. */
  readonly isFolded = input(false);
  /** The id of another meeting that was pressed. Without a listener, they lead nowhere. */
  readonly opened = output<string>();
}
