import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { FailedReadsService } from '@core/requests/failed-reads.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { Day } from '@core/time/day.api';
import { distinctUntilChanged, map, merge, type Observable, skip, startWith, switchMap } from 'rxjs';
import { vendorAnalyticsApi, type VendorFigures } from './vendor-analytics.api';
import { VendorVisitorService } from './vendor-visitor.service';

export interface VendorDashboard extends VendorFigures {
  /** Each day from the first visit to the last. */
  readonly days: readonly { readonly day: Day; readonly visitors: number }[];
}

/** What the admins of an exhibitor learn of its visitors. */
@Injectable({ providedIn: 'root' })
export class VendorDashboardService {
  private readonly http = inject(HttpApiCallService);
  private readonly online = inject(OnlineFacade);
  private readonly failedReads = inject(FailedReadsService);
  private readonly visitors = inject(VendorVisitorService);

  /** Counted anew for each subscriber and after each visit. Undefined while it is loading, false if the user may not see it. */
  dashboard(orgVendorId: OrgVendorId): Observable<VendorDashboard | false | undefined> {
    const { orgId, vendorId } = orgVendorId;
    const visits = this.visitors.currentVisitors(orgVendorId).pipe(
      map((visitors) => visitors?.[0]?.lastSeen.getTime()),
      distinctUntilChanged(),
      skip(1),
    );
    const request = { orgId, vendorId, visitors: false, visitorsByDay: true, visitorsTotal: true, limit: null } as const;
    return merge(this.online.connectedAt, visits).pipe(
      switchMap(() => this.failedReads.untilAnswered(() => this.http.post(vendorAnalyticsApi.search, request))),
      map((reply) => {
        if (!reply.success) return false;
        const days = reply.visitorsByDay.map(({ day, visitors }) => ({ day: Day.fromJson(day), visitors }));
        return { ...reply.visitorsTotal, days };
      }),
      startWith(undefined),
    );
  }
}
