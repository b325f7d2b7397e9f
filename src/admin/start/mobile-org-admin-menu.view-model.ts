import { inject, Injectable } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Day } from '@core/time/day.api';
import { AllDayPeriod } from '@core/time/period.api';
import { ViewState } from '@core/view-model/view-state';
import { distinctDays, eventDays, eventToday } from '@repositories/organization/event-days';
import { OrganizationService } from '@repositories/organization/organization.service';
import { TicketCheckInService } from '@repositories/ticket/ticket-check-in.service';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, scan, shareReplay, startWith, switchMap } from 'rxjs';
import { adminOrgId } from '../frame/admin-org-id';
import { runningNumber } from './running-number';

export interface OnSiteView {
  /** Empty for an event of one day. */
  readonly days: readonly { readonly day: Day; readonly label: string; readonly isSelected: boolean }[];
  /** Participants that are on site. Both are undefined until they are loaded. */
  readonly current?: number;
  readonly total?: number;
}

/** How many participants are on site. */
@Injectable()
export class MobileOrgAdminMenuViewModel {
  private readonly orgId = adminOrgId();
  private readonly checkIns = inject(TicketCheckInService);
  private readonly weekday = new Intl.DateTimeFormat(inject(LocaleService).acceptLanguage(), { weekday: 'short' });
  private readonly state = new ViewState<{ chosen: Day | undefined }>({ chosen: undefined });

  private readonly days = combineLatest([
    inject(OrganizationService).organizationModel(this.orgId, true),
    inject(CurrentTimeFacade).referenceDate,
    this.state.select('chosen'),
  ]).pipe(
    filter(([event]) => !!event?.isNormal()),
    map(([event, { now }, chosen]) => {
      const today = eventToday(event!, now);
      return { all: distinctDays([today, ...eventDays(event!)]), day: chosen ?? today };
    }),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  private readonly count = this.days.pipe(
    map(({ day }) => day),
    distinctUntilChanged((a, b) => a.equals(b)),
    switchMap((day) => this.checkIns.checkInCount(this.orgId, AllDayPeriod.fromDays(day))),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  readonly view: Observable<OnSiteView> = combineLatest([
    this.days,
    this.count.pipe(
      map(({ checkIns }) => checkIns),
      runningNumber(),
      startWith(undefined),
    ),
    this.count.pipe(
      scan((shown, { participants }) => participants || shown, 0),
      startWith(undefined),
    ),
  ]).pipe(
    map(([{ all, day }, current, total]) => ({
      days:
        all.length > 1
          ? all.map((it) => ({ day: it, label: `${this.weekday.format(it.startDate())} ${it.day}`, isSelected: it.equals(day) }))
          : [],
      current,
      total,
    })),
  );

  choose(chosen: Day): void {
    this.state.update({ chosen });
  }
}
