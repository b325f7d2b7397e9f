/*
 * Prepares a poll for its template and reports what the user does as events, without changing any
 * vote itself. Everything about the poll is computed from the view input, so a choice shows only
 * after the parent's view model has sent a new view. The one state kept here is the option whose
 * day is being looked at.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ClockService } from '@core/time/clock.service';
import type { Period } from '@core/time/period.api';
import { Vote } from '@repositories/ballot/period-ballot.service';
import { labelOf } from '@ui-kit/controls/label-of';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { PeriodTextService } from '../detail/period-text.service';
import { OwnDayComponent } from '../own-day/own-day.component';
import type { TimeStatus } from '../shared/busy-times';
import { voteLooks } from '../shared/vote-looks';
import { ZoneTimesComponent } from '../zones/zone-times.component';
import { ZonesButtonComponent } from '../zones/zones-button.component';
import { isSuggestible } from './poll-table';
import type { PollVoteEvent, PollVoteView } from './poll-vote.view-model';

/**
 * The record must name every status, so a new one does not compile until it has a label.
 */
const timeStatuses: Readonly<Record<TimeStatus, string>> = {
  HAVE_TIME: $localize`:@@agenda_lib.poll.free:Free`,
  MAYBE_HAVE_TIME: $localize`:@@agenda_lib.poll.perhaps_free:Perhaps free`,
  NO_TIME: $localize`:@@agenda_lib.poll.busy:Busy`,
};

/** The proposed times by month and day, the user's votes on them and those of the others. The button to send is in the frame around it. */
@Component({
  selector: 'kiv-agenda-lib-poll-vote',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ButtonToggleModule,
    LoadErrorComponent,
    MatButton,
    MatIcon,
    NgTemplateOutlet,
    OwnDayComponent,
    ZonesButtonComponent,
    ZoneTimesComponent,
  ],
  templateUrl: './poll-vote.component.html',
  styleUrl: './poll-vote.component.scss',
  host: { '[class.mv-unsaved]': 'poll()?.isChanged' },
})
export class PollVoteComponent {
  readonly view = input.required<PollVoteView>();
  readonly action = output<PollVoteEvent>();

  protected readonly clock = inject(ClockService).here;
  private readonly texts = inject(PeriodTextService);

  /**
   * Vote.NONE is not offered: an answer can be changed to another but not taken back to none.
   */
  protected readonly choices = [Vote.YES, Vote.MAYBE, Vote.NO];
  protected readonly looks = voteLooks;
  protected readonly timeStatuses = timeStatuses;
  protected readonly labelOf = labelOf;
  /** The time on whose day the user looks into the own calendar. */
  protected readonly shown = signal<Period | undefined>(undefined);

  /**
   * An absence is a string, unlike a poll. Turning it into undefined lets the values below fall
   * back to false or to no options.
   */
  protected readonly poll = computed(() => {
    const { poll } = this.view();
    return typeof poll === 'string' ? undefined : poll;
  });
  protected readonly hasTimes = computed(() => !!this.poll()?.options.some(({ period }) => period.isTimed));
  /**
   * This uses the same test as the filling itself, so it is true only if at least one option would
   * get a vote.
   */
  protected readonly canFill = computed(() => !!this.poll()?.options.some(isSuggestible));

  protected isShown(period: Period): boolean {
    // Keys are compared because a newer view may hold another object for the same period.
    return this.shown()?.key === period.key;
  }

  /** The days, if there are several. */
  protected timeOf(period: Period): string {
    const { times, day } = this.texts.of(period);
    // A long period without a day text still falls back to its times.
    return (this.clock.isLong(period) && day) || times;
  }

  /** There is a line before the first option of each day. */
  protected startsDay(index: number): boolean {
    const { options = [] } = this.poll() ?? {};
    // The first option has none before it, which makes the comparison undefined and the result
    // true. Two options on one day and a third on the next give true, false, true.
    return !options[index - 1]?.period.startDay.equals(options[index]!.period.startDay);
  }
}
