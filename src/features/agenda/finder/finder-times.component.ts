/*
 * Lists the free times by day and lets the user jump to another one. The date field and the view
 * follow each other: the first listed day fills the field, and a date the user enters leaves as a
 * DAY event, which asks for the times from that day on. Two guards, a silent `setValue` and the
 * check for `pristine`, keep this from going round in circles.
 */
import { ChangeDetectionStrategy, Component, effect, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { LocaleService } from '@core/locale/locale.service';
import { ClockService } from '@core/time/clock.service';
import { MINUTE } from '@core/time/time-units';
import { formatTimespan, TimespanFormat } from '@core/time/timespan';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { dayTimeControls, DayTimeFieldsComponent } from '@ui-kit/period-select/day-time-fields.component';
import { dayIn, fieldOf } from '@ui-kit/period-select/field-date';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { EventStatusBadgeComponent } from '../shared/event-status-badge.component';
import { FinderOptionComponent } from './finder-option.component';
import type { FinderEvent, TimeContent } from './finder-view';

/** The free times by day, with the user's own events between them. */
@Component({
  selector: 'kiv-pair-finder-lib-pair-finder-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DayTimeFieldsComponent,
    EmptyStateComponent,
    EventStatusBadgeComponent,
    FinderOptionComponent,
    MatButton,
    MatIcon,
    SlideToggleModule,
    TagComponent,
  ],
  templateUrl: './finder-times.component.html',
  styleUrl: './finder-times.component.scss',
  host: { '[class.wide-times]': 'hasDayPeriod' },
})
export class FinderTimesComponent {
  readonly view = input.required<TimeContent>();
  readonly action = output<FinderEvent>();

  /**
   * Concerns the display alone, so it stays here and does not go through the view model.
   */
  protected readonly isDurationOpen = signal(false);
  protected readonly neverMeet = $localize`:@@agenda_lib.pair_finder.no_day_ahead:There is no day left on which both are at the event.`;
  protected readonly onlyReserved = $localize`:@@agenda_lib.pair_finder.none_reserved:Nothing is free at the reserved meeting spots. Switch that off to look at the others, too.`;
  protected readonly bones = Array.from({ length: 12 });
  /**
   * Read once, when the component is created; it sets the host's `wide-times` class.
   */
  protected readonly hasDayPeriod = inject(ClockService).here.hasDayPeriod;
  private readonly language = inject(LocaleService).acceptLanguage();
  /** From which the times are listed. */
  protected readonly day = dayTimeControls();
  /**
   * Makes the imported function available to the template.
   */
  protected readonly fieldOf = fieldOf;

  constructor() {
    const { date } = this.day.controls;
    date.clearValidators(); // an empty field changes nothing
    effect(() => {
      const span = this.view().days?.span;
      // Once the user has edited the date it is no longer pristine, and the view stops overwriting
      // it. While days are loading there is no span, and the field keeps its value. `emitEvent:
      // false` stops the listener below from reporting this date as the user's wish.
      if (span && date.pristine) date.setValue(fieldOf(span.from), { emitEvent: false });
    });
    date.valueChanges.pipe(takeUntilDestroyed()).subscribe((value) => {
      // An empty or invalid date is ignored, so the list stays as it is while the user is still
      // typing. `dayIn` turns the field's value back into a day, the reverse of `fieldOf` above.
      if (value && date.valid) this.action.emit({ type: 'DAY', day: dayIn(value) });
    });
  }

  /** As in "1 hour 30 minutes". */
  protected inWords(minutes: number): string {
    // Minutes are scaled to the unit of `formatTimespan` first: 90 is passed as 90 * MINUTE and
    // reads "1 hour 30 minutes" in English.
    return formatTimespan(minutes * MINUTE, TimespanFormat.DAYS_HOURS_MINUTES, this.language);
  }
}
