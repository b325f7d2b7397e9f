import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LocaleService } from '@core/locale/locale.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { formatTimespan, TimespanFormat } from '@core/time/timespan';

/** How long a vote on the time of a meeting still runs. */
@Component({
  selector: 'kiv-event-lib-poll-due-date-label',
  template: `<ng-container i18n="@@agenda_lib.calendar.event.not_replied">Please reply within</ng-container> <b>{{ rest() }}</b>`,
  styles: `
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
  protected readonly rest = computed(() =>
    formatTimespan(this.dueDate().getTime() - this.referenceDate().now.getTime(), TimespanFormat.DAYS_HOURS_MINUTES, this.language),
  );
}
