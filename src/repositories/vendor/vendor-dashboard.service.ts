import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { FailedReadsService } from '@core/requests/failed-reads.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { Day } from '@core/time/day.api';
import { map, type Observable, startWith, switchMap } from 'rxjs';
import { vendorAnalyticsApi, type VendorFigures } from './vendor-analytics.api';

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

  /** Counted anew for each subscriber. Undefined while it is loading, false if the user may not see it. */
  dashboard({ orgId, vendorId }: OrgVendorId): Observable<VendorDashboard | false | undefined> {
    const request = { orgId, vendorId, visitors: false, visitorsByDay: true, visitorsTotal: true, limit: null } as const;
    return this.online.connectedAt.pipe(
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
