import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LocaleService } from '@core/locale/locale.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { DAY, HOUR, MINUTE } from '@core/time/time-units';
import { formatTimespan, TimespanFormat } from '@core/time/timespan';

/** How long a vote on the time of a meeting still runs. */
@Component({
  selector: 'kiv-event-lib-poll-due-date-label',
  template: `<ng-container i18n="@@agenda_lib.calendar.event.not_replied">Please reply within</ng-container>&ngsp;<b>{{ rest() }}</b>`,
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

  private readonly language = inject(LocaleService).acceptLanguage();
  private readonly referenceDate = toSignal(inject(CurrentTimeFacade).referenceDate, { requireSync: true });
  protected readonly rest = computed(() => {
    const rest = Math.max(this.dueDate().getTime() - this.referenceDate().now.getTime(), MINUTE);
    // Days in advance, minutes do not matter.
    return formatTimespan(rest < DAY ? rest : rest - (rest % HOUR), TimespanFormat.DAYS_HOURS_MINUTES, this.language);
  });
}
