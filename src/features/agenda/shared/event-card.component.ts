import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { EventModel } from '@repositories/event/event.service';

/** A meeting or a session in a list of organisers. */
@Component({
  selector: 'kiv-event-lib-event-card',
  template: `{{ event().name }}`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventCardComponent {
  readonly event = input.required<Pick<EventModel, 'eventId' | 'eventType' | 'name' | 'period' | 'dueDate'>>();
  readonly formatBadge = input<string>();
  readonly formatBadgeColor = input<string>();
  readonly photos = input<readonly string[]>([]);
  readonly location = input<string>();
  readonly participantCount = input<number>();
  readonly showDeleteButton = input(false);
  readonly cardClick = output<string>();
  readonly deleteClick = output();
}
