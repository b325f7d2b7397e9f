/*
 * Works out the time that goes with a system sentence. It is the time of day, except for a call
 * that belongs to no event: that one shows its age for the first hour, and the age follows the
 * signal of the current time.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LocaleService } from '@core/locale/locale.service';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { timeAgo } from '@core/time/time-ago';
import { MINUTE } from '@core/time/time-units';
import type { BlurbAction, SystemItem } from '../chat-view';
import { EnterCallButtonComponent } from './enter-call-button.component';

/** A sentence about something that has happened, and when that was. */
@Component({
  selector: 'kiv-chat-lib-simple-sys-blurb',
  imports: [EnterCallButtonComponent],
  templateUrl: './simple-sys-blurb.component.html',
  styleUrl: './simple-sys-blurb.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SimpleSysBlurbComponent {
  readonly item = input.required<SystemItem>();
  readonly action = output<BlurbAction>();

  private readonly clock = inject(ClockService).here;
  private readonly language = inject(LocaleService).acceptLanguage();
  /**
   * With requireSync, this throws if referenceDate does not emit on subscription.
   */
  private readonly now = toSignal(inject(CurrentTimeFacade).referenceDate, { requireSync: true });
  protected readonly time = computed(() => {
    const { call, date } = this.item();
    const isInstantCall = !!call && call.eventId === undefined;
    return (isInstantCall && this.age(date)) || this.clock.time(date);
  });

  /** In whole minutes, for an hour: who reads of a call that somebody has started wants to know whether it is worth joining. */
  private age(date: Date): string | undefined {
    const reference = this.now();
    // A date ahead of the clock counts as now: 40 seconds ahead is -0.67 minutes, rounds to -1 and
    // is raised to 0.
    const minutes = Math.max(0, Math.round((reference.now.getTime() - date.getTime()) / MINUTE));
    // The date is rebuilt from the rounded minutes, so 4.6 minutes reach timeAgo as exactly 5. At
    // 59.5 the rounding gives 60, and undefined makes the caller fall back to the time of day.
    return minutes < 60 ? timeAgo(new Date(reference.now.getTime() - minutes * MINUTE), reference, this.language) : undefined;
  }
}
