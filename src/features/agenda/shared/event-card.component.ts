import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { LocaleService } from '@core/locale/locale.service';
import { TimeFormatService } from '@core/time/time-format.service';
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

  private readonly language = inject(LocaleService).acceptLanguage();
  private readonly times = inject(TimeFormatService);

  protected readonly deleteLabel = computed(() => $localize`:@@event_lib.event_card.delete:Remove ${this.event().name}:name:`);
  protected readonly day = computed(() => {
    const { period } = this.event();
    return period && dayArch(period.start, new Date(), this.language);
  });
  protected readonly facts = computed(() => {
    const { period, dueDate } = this.event();
    const count = this.participantCount();
    return [
      period ? period.isTimed && this.times.formatTimes(period) : voteUntil(dueDate, this.language),
      this.location(),
      count !== undefined && $localize`:@@chat_lib.event-invitation-blurb.event_box.participants:${count}:count: participants`,
    ]
      .filter(Boolean)
      .join(' · ');
  });
}
