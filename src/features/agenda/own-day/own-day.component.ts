import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import { outputFromObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ClockService } from '@core/time/clock.service';
import { dayParts, timesOnDay } from '@core/time/day-parts';
import type { Period } from '@core/time/period.api';
import { labelOf } from '@ui-kit/controls/label-of';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { Subject } from 'rxjs';
import { type EventStatusBadgeView, timeBadge } from '../shared/status-badge';
import { UpcomingCalendarEventsService, type UpcomingEvents } from '../shared/upcoming-calendar-events.service';
import { fewOf, ownDay } from './own-day';

/** What the user has on the days of a proposed time, with that time among it, and whether that seems to fit. */
@Component({
  selector: 'kiv-calendar-availability-day',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, TagComponent],
  templateUrl: './own-day.component.html',
  styleUrl: './own-day.component.scss',
  host: { '[class.wide-times]': 'clock.hasDayPeriod' },
})
export class OwnDayComponent {
  readonly period = input.required<Period>();
  /** What is proposed. */
  readonly name = input('');
  /** The meeting itself, which may be in the calendar already. */
  readonly eventId = input<string>();
  /** The meeting is being made, and stands in the calendar as soon as it is. It must not clash with itself. */
  readonly isSaving = input(false);
  /** Shows only the verdict until it is pressed. */
  readonly isFolded = input(false, { transform: booleanAttribute });
  /** Without it, there is only the calendar: the verdict stands elsewhere on the page. */
  readonly hasVerdict = input(true);

  protected readonly opens = new Subject<string>();
  /** The id of another meeting that was pressed. Without a listener, they lead nowhere. */
  readonly opened = outputFromObservable(this.opens);

  protected readonly clock = inject(ClockService).here;
  private readonly latest = toSignal(inject(UpcomingCalendarEventsService).eventsAndEnrollments);
  private readonly upcoming = linkedSignal<UpcomingEvents | undefined, UpcomingEvents | undefined>({
    source: this.latest,
    computation: (latest, before) => (before && untracked(this.isSaving) ? before.value : latest),
  });

  protected readonly isOpen = signal(false);
  protected readonly showsAll = signal(false);

  protected readonly verdict = computed((): Partial<EventStatusBadgeView> & { readonly text: string } => {
    const upcoming = this.upcoming();
    const badge = upcoming && timeBadge(this.period(), upcoming, this.eventId());
    if (badge) return { ...badge, text: `${badge.message}.` };
    // The frame of the screen says what could not be read.
    if (upcoming?.busy.status === 'ERROR') return { text: $localize`:@@agenda_lib.detail.day:Your calendar` };
    return { text: $localize`:@@agenda_lib.own_day.loading:One moment, please...` };
  });
  /** Tells the verdicts on several times apart. */
  protected readonly label = computed(() => {
    const { message, text } = this.verdict();
    return labelOf(message ?? text, this.clock.period(this.period()));
  });
  protected readonly rows = computed(() => {
    const upcoming = this.upcoming();
    return upcoming ? ownDay(this.period(), upcoming, this.eventId()) : [];
  });
  protected readonly hasOthers = computed(() => this.rows().length > 1);
  protected readonly few = computed(() => fewOf(this.rows()));
  protected readonly isListShown = computed(() => !this.hasVerdict() || (this.hasOthers() && (this.isOpen() || !this.isFolded())));

  /** Without the days, if a single one stands above. */
  protected timesOf(planned: Period): string {
    const { startDay } = this.period();
    if (!this.period().isSingleDay()) return this.clock.period(planned);
    const part = dayParts(planned, startDay, this.clock).find(({ day }) => day.equals(startDay));
    return timesOnDay(planned, part ?? { end: planned.end }, this.clock); // the evening before goes on into this day's night
  }
}
