import { TestBed } from '@angular/core/testing';
import { OrgVendorId } from '@core/ids/org-ids';
import { OnlineFacade } from '@core/requests/online.facade';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { Day } from '@core/time/day.api';
import { BehaviorSubject } from 'rxjs';
import { VendorDashboardService } from './vendor-dashboard.service';

it('the figures of an exhibitor are read when they are shown, and again after an outage', () => {
  const connectedAt = new BehaviorSubject(new Date());
  const figures = { success: true, visitorsTotal: { imageViews: 3 }, visitorsByDay: [{ day: [2026, 'JUN', 17], visitors: 2 }] };
  const answers: object[] = [{ success: false }, figures, { success: false, reason: 'SearchVendorAnalyticsReason.FORBIDDEN' }];
  const sent: unknown[] = [];
  const answer = ({ url }: { readonly url: string }, request: object) => {
    sent.push([url, request]);
    return answers.shift()!;
  };
  TestBed.configureTestingModule({ providers: [provideStoreWith(answer), { provide: OnlineFacade, useValue: { connectedAt } }] });
  const seen: unknown[] = [];
  const dashboard = TestBed.inject(VendorDashboardService).dashboard(OrgVendorId.make('expo', 'quayline'));
  const shown = dashboard.subscribe((it) => seen.push(it));
  connectedAt.next(new Date());
  shown.unsubscribe();
  dashboard.subscribe((it) => seen.push(it));

  const request = { orgId: 'expo', vendorId: 'quayline', visitors: false, visitorsByDay: true, visitorsTotal: true, limit: null };
  expect(sent[0]).toEqual(['/api/v1/search/analytics/vendor', request]);
  expect(seen).toEqual([undefined, { imageViews: 3, days: [{ day: new Day(2026, 5, 17), visitors: 2 }] }, undefined, false]);
});
