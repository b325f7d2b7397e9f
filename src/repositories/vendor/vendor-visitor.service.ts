import { inject, Injectable } from '@angular/core';
import { BrowserTabVisibilityService } from '@core/config/browser-tab-visibility.service';
import { OrgProfileId, type OrgVendorId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { SECOND } from '@core/time/time-units';
import { EMPTY, exhaustMap, filter, map, type Observable, switchMap, timer } from 'rxjs';
import { vendorAnalyticsApi, type VendorVisitorJson } from './vendor-analytics.api';

const PERIOD = 10 * SECOND;

/** Somebody who has looked at the page of an exhibitor. */
export interface VendorVisitor {
  /** Absent for a visitor without an account. */
  readonly orgProfileId?: OrgProfileId;
  readonly lastSeen: Date;
}

/** The visitors of exhibitors, for their admins. */
@Injectable({ providedIn: 'root' })
export class VendorVisitorService {
  private readonly http = inject(HttpApiCallService);
  private readonly tab = inject(BrowserTabVisibilityService);

  /** The latest ones, read again every ten seconds while the user can see them. */
  currentVisitors(orgVendorId: OrgVendorId): Observable<readonly VendorVisitor[]> {
    return this.tab.isVisibleObs.pipe(
      switchMap((isVisible) => (isVisible ? timer(0, PERIOD) : EMPTY)),
      exhaustMap(() => this.visitors(orgVendorId, 25)),
      filter((visitors) => !!visitors),
    );
  }

  /** The latest ones first. Emits once; undefined if they cannot be read. */
  visitors({ orgId, vendorId }: OrgVendorId, limit: number): Observable<readonly VendorVisitor[] | undefined> {
    const request = { orgId, vendorId, visitors: true, visitorsByDay: false, visitorsTotal: false, limit };
    const visitorOf = ({ profileId, lastSeen }: VendorVisitorJson) => ({
      orgProfileId: profileId ? OrgProfileId.make(orgId, profileId) : undefined,
      lastSeen: new Date(lastSeen),
    });
    return this.http
      .post(vendorAnalyticsApi.visitors, request)
      .pipe(map((reply) => (reply.success ? reply.visitors.map(visitorOf) : undefined)));
  }
}
