import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LocaleService } from '@core/locale/locale.service';
import type { Clock } from '@core/time/clock';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { DAY, HOUR, MINUTE } from '@core/time/time-units';

/** How long a vote on the time of a meeting still runs. */
@Component({
  selector: 'kiv-event-lib-poll-due-date-label',
  template: `
    @if (isAsked()) {
      <ng-container i18n="@@agenda_lib.calendar.event.not_replied"
        >Please reply within <b>{{ rest() }}</b></ng-container
      >
    } @else {
      {{ until() }}
    }
  `,
  styles: `
    :host {
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }

    b {
      color: var(--mv-ink);
      font-weight: 600;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PollDueDateLabelComponent {
  readonly dueDate = input.required<Date>();
  /** The user has not voted yet. */
  readonly isAsked = input(true);

  private readonly language = inject(LocaleService).acceptLanguage();
  private readonly clock = inject(ClockService).here;
  private readonly referenceDate = toSignal(inject(CurrentTimeFacade).referenceDate, { requireSync: true });
  protected readonly until = computed(() => voteUntil(this.dueDate(), this.clock));
  /** In one unit, as in "47 hours": there is little room. */
  protected readonly rest = computed(() => {
    const rest = this.dueDate().getTime() - this.referenceDate().now.getTime();
    const [unit, length] = units.find(([, length]) => rest >= 2 * length) ?? units[2];
    return new Intl.NumberFormat(this.language, { style: 'unit', unit, unitDisplay: 'long' }).format(
      Math.max(1, Math.floor(rest / length)),
    );
  });
}

export function voteUntil(dueDate: Date, clock: Clock): string {
  return $localize`:@@chat_lib.event-invitation-blurb.event_box.poll:Vote until ${clock.dateAndTime(dueDate)}:date:`;
}

const units = [
  ['day', DAY],
  ['hour', HOUR],
  ['minute', MINUTE],
] as const;
