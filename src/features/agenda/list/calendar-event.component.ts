/*
 * Draws one calendar row from two sources. calendarEventView works out the status at once from the
 * row and its context, while CalendarEventDetailsService reads people, place and the like from
 * other records and delivers later. The computed signals merge both, and each copes with details
 * that are still undefined, so the row can be drawn before they arrive.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { ClockService } from '@core/time/clock.service';
import { ChatIconComponent } from '@features/chat/shared/names/chat-icon.component';
import { lectureTypes } from '@features/programme/shared/lecture-type/lecture-type';
import type { EventLocationClick } from '@features/programme/shared/rooms/event-location-click-action.service';
import { Vote } from '@repositories/ballot/period-ballot.service';
import { Course } from '@repositories/organization/course';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { MarkedTextComponent } from '@ui-kit/marked-text/marked-text.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { distinctUntilChanged, switchMap } from 'rxjs';
import { EventStatusBadgeComponent } from '../shared/event-status-badge.component';
import { PollDueDateLabelComponent } from '../shared/poll-due-date-label.component';
import { withoutExhibitor } from '../shared/status-badge';
import { timesElsewhere } from '../shared/times-elsewhere';
import { CalendarEventDetailsService } from './calendar-event-details.service';
import { type CalendarContext, calendarEventView, nameAtMatch } from './calendar-event-view';
import type { EventRow } from './calendar-rows';

/**
 * The row carries out neither action itself; it reports them to its parent, with the eventId or
 * the click of the place.
 */
export type CalendarEventEvent =
  { readonly type: 'OPEN'; readonly eventId: string } | { readonly type: 'LOCATION'; readonly click: EventLocationClick };

/** A meeting or a session in the user's calendar. */
@Component({
  selector: 'kiv-agenda-lib-calendar-event',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ChatIconComponent,
    EventStatusBadgeComponent,
    MarkedTextComponent,
    MatIcon,
    PollDueDateLabelComponent,
    PortraitComponent,
    TagComponent,
  ],
  templateUrl: './calendar-event.component.html',
  styleUrl: './calendar-event.component.scss',
  host: {
    role: 'article',
    '[attr.aria-label]': 'event().name',
    '[class.wide-times]': 'clock.hasDayPeriod',
    '[class.open]': '!view().isConfirmed',
    '[class.running]': 'row().isRunning',
    '[class.over]': 'row().isOver',
    '[class.cancelled]': 'view().isCancelled',
    '[style.--format-color]': 'details()?.format?.color',
  },
})
export class CalendarEventComponent {
  private readonly reader = inject(CalendarEventDetailsService);
  protected readonly clock = inject(ClockService).here;
  /**
   * Templates see members of the class alone, so the enum has to be one to be used there.
   */
  protected readonly Vote = Vote;

  readonly row = input.required<EventRow>();
  readonly context = input.required<CalendarContext>();
  /** What the user searches for. */
  readonly words = input<readonly string[]>([]);
  readonly action = output<CalendarEventEvent>();

  /**
   * A new row object with the same event leaves this signal unchanged, and the details are not
   * read again.
   */
  protected readonly event = computed(() => this.row().event);
  protected readonly view = computed(() => calendarEventView(this.row(), this.context()));
  /**
   * When the event changes, switchMap drops the reading for the old one, so a late answer cannot
   * land in the wrong row. The signal keeps its last value until the new details come.
   */
  protected readonly details = toSignal(
    toObservable(this.event).pipe(
      distinctUntilChanged(),
      switchMap((event) => this.reader.details(event)),
    ),
  );
  protected readonly badge = computed(() => {
    const { isCancelled, badge } = this.view();
    // A deleted exhibitor matters more than the usual status, but not once the meeting is
    // cancelled or over; then the badge of the view stays.
    return this.details()?.hasLostExhibitor && !isCancelled && !this.row().isOver ? withoutExhibitor : badge;
  });
  /**
   * The place from the details wins; the one known from the event itself fills in until then, or
   * when the details have none.
   */
  protected readonly location = computed(() => this.details()?.location ?? this.view().location);
  protected readonly name = computed(() => nameAtMatch(this.event().name, this.words()));
  /** How the user takes part in a session, as far as its room does not say it. */
  protected readonly course = computed(() => {
    const { course, isChoice } = this.details() ?? {};
    // ON_PREMISE without a choice gives undefined, since the room says enough. A hybrid session
    // for which the user enrolled locally is ON_PREMISE too, but has isChoice and is labelled.
    return course && (isChoice || course !== Course.ON_PREMISE) ? lectureTypes[Course.toJson(course)] : undefined;
  });
  /** When it is in the event's own time zone, if the clocks there differ. */
  protected readonly timesThere = computed(() => {
    const { timezone: zone } = this.details() ?? {};
    const { period } = this.event();
    // Needs both a zone and a period; a meeting whose time is not fixed yet may lack the latter.
    return zone && period && timesElsewhere(period, { zone }, this.clock);
  });
  /** Those who have not agreed yet are not shown. */
  protected readonly people = computed(() => (this.view().isConfirmed ? (this.details()?.people ?? []) : []));
  /**
   * Follows people, so it is an empty string as long as the meeting is not confirmed.
   */
  protected readonly names = computed(() =>
    this.people()
      .map(({ name }) => name)
      .join(', '),
  );
}
