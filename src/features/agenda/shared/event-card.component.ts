import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { EventModel } from '@repositories/event/event.service';
import { dayArch } from '@ui-kit/day-arch/day-arch';
import { DayArchComponent } from '@ui-kit/day-arch/day-arch.component';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { EventStatusBadgeComponent } from './event-status-badge.component';
import { voteUntil } from './poll-due-date-label.component';
import type { EventStatusBadgeView } from './status-badge';

/** A session or a meeting in a list of organisers, who can take it out there, or of an exhibitor. */
@Component({
  selector: 'kiv-event-lib-event-card',
  imports: [DayArchComponent, EventStatusBadgeComponent, MatIcon, MatIconButton, PortraitComponent, TagComponent],
  templateUrl: './event-card.component.html',
  styleUrl: './event-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventCardComponent {
  readonly event = input.required<Pick<EventModel, 'eventId' | 'name' | 'period' | 'dueDate'>>();
  /** Where it takes place; the device's if absent. */
  readonly timezone = input<string>();
  /** The name of a session's format. */
  readonly formatBadge = input<string>();
  readonly formatBadgeColor = input<string>();
  /** How a meeting stands. */
  readonly badge = input<EventStatusBadgeView>();
  readonly photos = input<readonly string[]>([]);
  readonly location = input<string>();
  readonly participantCount = input<number>();
  readonly showDeleteButton = input(false);
  /** The event's id. */
  readonly cardClick = output<string>();
  readonly deleteClick = output();

  private readonly clocks = inject(ClockService);
  private readonly referenceDate = toSignal(inject(CurrentTimeFacade).referenceDate, { requireSync: true });
  private readonly clock = computed(() => this.clocks.of({ timezone: this.timezone() }));

  protected readonly deleteLabel = computed(() => $localize`:@@event_lib.event_card.delete:Remove ${this.event().name}:name:`);
  protected readonly day = computed(() => {
    const { period } = this.event();
    return period && dayArch(this.clock().dayOf(period), this.clock().dayOf(this.referenceDate().now), this.clock());
  });
  protected readonly facts = computed(() => {
    const { period, dueDate } = this.event();
    const count = this.participantCount();
    return [
      period ? period.isTimed && this.clock().times(period) : voteUntil(dueDate, this.clock()),
      this.location(),
      count !== undefined && $localize`:@@chat_lib.event-invitation-blurb.event_box.participants:${count}:count: participants`,
    ]
      .filter(Boolean)
      .join(' · ');
  });
}
