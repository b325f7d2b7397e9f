/*
 * Combines the chosen day with the check-in count of that day into one view for the phone page,
 * and carries out what the user taps. Choosing a day goes to EventDayViewModel and returns through
 * its view, which starts a new count; the other two events open screens.
 */
import { inject, Injectable } from '@angular/core';
import type { Day } from '@core/time/day.api';
import { AllDayPeriod } from '@core/time/period.api';
import { TicketScanLibRouteService } from '@navigation/screens/ticket-scan-lib-route.service';
import { TicketCheckInService } from '@repositories/ticket/ticket-check-in.service';
import { combineLatest, distinctUntilChanged, map, type Observable, scan, shareReplay, startWith, switchMap } from 'rxjs';
import { type DayButton, EventDayViewModel } from '../check-in/day/event-day.view-model';
import { adminOrgId } from '../frame/admin-org-id';
import { runningNumber } from './running-number';

export interface OnSiteView {
  /** Empty for an event of one day. */
  readonly days: readonly DayButton[];
  /** Participants that are on site. Both are undefined until they are loaded. */
  readonly current?: number;
  readonly total?: number;
}

export type OnSiteEvent = { readonly type: 'DAY'; readonly day: Day } | { readonly type: 'SCAN' | 'LIST' };

/** How many participants are on site, and the ways to let others in. */
@Injectable()
export class MobileOrgAdminMenuViewModel {
  private readonly orgId = adminOrgId();
  private readonly checkIns = inject(TicketCheckInService);
  private readonly days = inject(EventDayViewModel);
  private readonly routes = inject(TicketScanLibRouteService);

  /**
   * Counts again only when the day itself changes, not whenever the day view emits, and drops the
   * count of the former day. The result is shared because the view below subscribes twice, for
   * current and for total; without sharing each would ask for its own count.
   */
  private readonly count = this.days.view.pipe(
    map(({ day }) => day),
    distinctUntilChanged((a, b) => a.equals(b)),
    switchMap((day) => this.checkIns.checkInCount(this.orgId, AllDayPeriod.fromDays(day))),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  /**
   * Both numbers start as undefined so that the day buttons appear before the count has loaded.
   * The total keeps its last value when a count reports 0 participants: 300, 0, 310 shows 300,
   * 300, 310.
   */
  readonly view: Observable<OnSiteView> = combineLatest([
    this.days.view,
    this.count.pipe(
      map(({ checkIns }) => checkIns),
      runningNumber(),
      startWith(undefined),
    ),
    this.count.pipe(
      scan((shown, { participants }) => participants || shown, 0),
      startWith(undefined),
    ),
  ]).pipe(map(([{ buttons }, current, total]) => ({ days: buttons, current, total })));

  handle(event: OnSiteEvent): void {
    switch (event.type) {
      case 'DAY':
        return this.days.choose(event.day);
      case 'SCAN':
        return void this.routes.gotoDetail(this.orgId);
      case 'LIST':
        return void this.routes.gotoList(this.orgId);
    }
  }
}
