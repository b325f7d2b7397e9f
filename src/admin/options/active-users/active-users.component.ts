/*
 * Loads the numbers of active users for the chosen interval and hands them to the template with
 * what the chart needs to draw them. Data goes one way: the event gives `dates`, these and
 * `choice` give `request`, and each new request makes the service load a `reply`. `dates` compares
 * its values as JSON, so new `Date` objects for the same moments do not load the chart again.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatSelectModule } from '@angular/material/select';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { ActiveUserInterval } from '@repositories/active-users/active-users.api';
import { OrgActiveUserService } from '@repositories/active-users/org-active-user.service';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { startWith, switchMap } from 'rxjs';
import { CardFrameComponent } from '../../card/card-frame.component';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { windowEnd, windowStart } from './active-user-window';
import { LineChartComponent } from './line-chart.component';

const { DAY, HOUR, MINUTE } = ActiveUserInterval;

/** How many people use the event, by days, hours or minutes. */
@Component({
  selector: 'mv-active-users',
  imports: [CardFrameComponent, FormFieldModule, LineChartComponent, LoadErrorComponent, MatSelectModule],
  templateUrl: './active-users.component.html',
  styles: `
    mat-form-field {
      width: 200px;
      margin-bottom: var(--mv-4);
    }

    .mv-bone {
      height: 320px;
    }

    small {
      display: block;
      margin-top: var(--mv-2);
      color: var(--mv-muted);
      font: var(--mv-caption);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ActiveUsersComponent {
  private readonly service = inject(OrgActiveUserService);
  private readonly clocks = inject(ClockService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly orgId = adminOrgId();
  private readonly event = adminEvent();

  protected readonly intervals = [
    { value: DAY, label: $localize`:@@org_admin.active_users.day:Per day` },
    { value: HOUR, label: $localize`:@@org_admin.active_users.hour:Per hour` },
    { value: MINUTE, label: $localize`:@@org_admin.active_users.minute:Per minute` },
  ];
  /** A new object also asks again. */
  protected readonly choice = signal<{ readonly interval: ActiveUserInterval }>({ interval: HOUR });

  /** Other changes of the event leave the chart as it is. */
  private readonly dates = computed(
    () => {
      // Without an event there is no request yet. If the event has no period, spreading `false`
      // adds neither `startDate` nor `endDate`, so `windowStart` and `windowEnd` both give
      // undefined and the service is asked without bounds.
      const event = this.event();
      if (!event) return undefined;
      const { occurs, openingDate } = event;
      return { openingDate: openingDate.general, ...(!occurs.isEmpty() && { startDate: occurs.start, endDate: occurs.end }) };
    },
    { equal: (a, b) => JSON.stringify(a) === JSON.stringify(b) },
  );
  /**
   * Builds a new object on each run, which is why a `choice` set again with the same interval gets
   * through to the service.
   */
  private readonly request = computed(() => {
    const [dates, { interval }] = [this.dates(), this.choice()];
    if (!dates) return undefined;
    const state = { interval, ...dates };
    return { interval, after: windowStart(state, this.time.now), before: windowEnd(state) };
  });
  /**
   * Undefined while there is no request and while one is under way. `switchMap` drops the answer
   * to an earlier request, so a slow reply by minutes can't replace a later one by days.
   */
  protected readonly reply = toSignal(
    toObservable(this.request).pipe(
      switchMap((it) => {
        if (!it) return [undefined];
        // Starting with undefined clears the previous reply at once. Otherwise the old numbers
        // would stay under the new interval until the answer came.
        return this.service.activeUsers(this.orgId, it.interval, it.after, it.before).pipe(startWith(undefined));
      }),
    ),
  );
  protected readonly clock = computed(() => this.clocks.of(this.event()));
  protected readonly isByDay = computed(() => this.choice().interval === DAY);
}
