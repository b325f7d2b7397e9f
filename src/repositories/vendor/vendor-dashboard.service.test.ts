import { TestBed } from '@angular/core/testing';
import { OrgVendorId } from '@core/ids/org-ids';
import { OnlineFacade } from '@core/requests/online.facade';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { Day } from '@core/time/day.api';
import { SECOND } from '@core/time/time-units';
import { BehaviorSubject } from 'rxjs';
import { VendorDashboardService } from './vendor-dashboard.service';

afterEach(() => vi.useRealTimers());

it('the figures of an exhibitor are read when they are shown, and again after an outage and after a visit', () => {
  vi.useFakeTimers();
  const visitors = { success: true, visitors: [] as object[] };
  const connectedAt = new BehaviorSubject(new Date());
  const figures = { success: true, visitorsTotal: { imageViews: 3 }, visitorsByDay: [{ day: [2026, 'JUN', 17], visitors: 2 }] };
  const visited = { ...figures, visitorsByDay: [{ day: [2026, 'JUN', 17], visitors: 3 }] };
  const answers: object[] = [{ success: false }, figures, visited, { success: false, reason: 'SearchVendorAnalyticsReason.FORBIDDEN' }];
  const sent: unknown[] = [];
  const answer = ({ url }: { readonly url: string }, request: object) => {
    if ('visitors' in request && request.visitors) return visitors;
    sent.push([url, request]);
    return answers.shift()!;
  };
  TestBed.configureTestingModule({ providers: [provideStoreWith(answer), { provide: OnlineFacade, useValue: { connectedAt } }] });
  const seen: unknown[] = [];
  const dashboard = TestBed.inject(VendorDashboardService).dashboard(OrgVendorId.make('expo', 'quayline'));
  const shown = dashboard.subscribe((it) => seen.push(it));
  connectedAt.next(new Date());
  vi.advanceTimersByTime(20 * SECOND);
  expect(sent).toHaveLength(2);
  visitors.visitors = [{ userType: 'PROFILE', profileId: 'anna', lastSeen: 5, totalDuration: 9 }];
  vi.advanceTimersByTime(20 * SECOND);
  expect(sent).toHaveLength(3);
  shown.unsubscribe();
  dashboard.subscribe((it) => seen.push(it));

  const request = { orgId: 'expo', vendorId: 'quayline', visitors: false, visitorsByDay: true, visitorsTotal: true, limit: null };
  expect(sent[0]).toEqual(['/api/v1/search/analytics/vendor', request]);
  const shownFigures = (visitors: number) => ({ imageViews: 3, days: [{ day: new Day(2026, 5, 17), visitors }] });
  expect(seen).toEqual([undefined, shownFigures(2), shownFigures(3), undefined, false]);
});
