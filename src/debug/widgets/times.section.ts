/*
 * Sample periods, a day and some past instants are made when the section is created, and the
 * template binds them to period selects, day arches and the pipe for ages. The selects write into
 * form controls, which are the only state that changes. Later fields use earlier ones, so the
 * order of the fields matters.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ClockService } from '@core/time/clock.service';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { ReferenceDate } from '@core/time/reference-date';
import { DAY, HOUR, MINUTE, SECOND } from '@core/time/time-units';
import { DayArchComponent } from '@ui-kit/day-arch/day-arch.component';
import { dayArch } from '@ui-kit/day-arch/day-arch';
import { PeriodSelectComponent } from '@ui-kit/period-select/period-select.component';
import { TimeAgoPipe } from '@ui-kit/time-ago/time-ago.pipe';
import { at } from '../samples/events';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DayArchComponent, PeriodSelectComponent, ReactiveFormsModule, SampleComponent, TimeAgoPipe],
  template: `
    <mv-sample caption="A period: its start, and its end or its length; the other one follows">
      <kiv-time-lib-period-select [formControl]="session" />
    </mv-sample>
    <mv-sample caption="Whole days, within the days of the event">
      <kiv-time-lib-period-select [formControl]="days" [orgPeriod]="event" />
    </mv-sample>
    <mv-sample caption="In the event's time zone">
      <kiv-time-lib-period-select [formControl]="session" timezone="Asia/Tokyo" />
    </mv-sample>
    <mv-sample caption="Something is missing">
      <kiv-time-lib-period-select [formControl]="empty" [showError]="true" />
    </mv-sample>
    <mv-sample caption="Disabled">
      <kiv-time-lib-period-select [formControl]="disabled" />
    </mv-sample>
    <mv-sample caption="The day of a session or a meeting; a time that is still voted on">
      <div class="abreast">
        <mv-day-arch [day]="day" />
        <mv-day-arch />
      </div>
    </mv-sample>
    <mv-sample caption="How long ago something was">
      <div class="abreast">
        @for (instant of past; track instant) {
          <span>{{ instant | timeAgo: now }}</span>
        }
      </div>
    </mv-sample>
  `,
})
export class TimesSection {
  /**
   * Must stay above the controls: field initializers run from top to bottom, and both the editable
   * and the disabled control start with this period.
   */
  private readonly period = TimedPeriod.fromStartDate(new Date(at(1, 10, 45)), 90);

  protected readonly event = AllDayPeriod.fromDays(Day.today().nextDay(), Day.makeFutureDay(Day.today(), 4));
  /**
   * Bound to two selects, one of which has a time zone of its own. They share one value, so a
   * change in either reaches the other.
   */
  protected readonly session = new FormControl<Period>(this.period);
  /**
   * Starts on the same day as the event and ends sooner, with 2 instead of 4 as the offset from
   * today, so the first value lies within the bounds that the select gets.
   */
  protected readonly days = new FormControl<Period>(AllDayPeriod.fromDays(Day.today().nextDay(), Day.makeFutureDay(Day.today(), 2)));
  protected readonly empty = new FormControl<Period | null>(null);
  protected readonly disabled = new FormControl<Period>({ value: this.period, disabled: true });

  protected readonly day = dayArch(Day.today(), Day.today(), inject(ClockService).here);
  /**
   * Taken once and handed to the pipe, so the ages don't grow while the page is open.
   */
  protected readonly now = new ReferenceDate(new Date());
  /**
   * Counted back from the same instant that the pipe compares with. The ages are thus exact, such
   * as 5 seconds or 400 days, however long the page takes to render.
   */
  protected readonly past = [5 * SECOND, 5 * MINUTE, HOUR, 13 * DAY, 400 * DAY].map((age) => new Date(this.now.now.getTime() - age));
}
