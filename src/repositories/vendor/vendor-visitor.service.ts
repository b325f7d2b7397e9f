import { inject, Injectable } from '@angular/core';
import { BrowserTabVisibilityService } from '@core/config/browser-tab-visibility.service';
import { OrgProfileId, type OrgVendorId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { searchBuilder } from '@core/store/incremental-search';
import { memoizeSelector } from '@core/store/memoize-selector';
import { SECOND } from '@core/time/time-units';
import { distinctUntilChanged, EMPTY, exhaustMap, map, type Observable, scan, shareReplay, switchMap, timer } from 'rxjs';
import { vendorAnalyticsApi, type VendorVisitorJson } from './vendor-analytics.api';

const PERIOD = 10 * SECOND;

/** Somebody who has looked at the page of an exhibitor. */
export interface VendorVisitor {
  /** Absent for a visitor without an account. */
  readonly orgProfileId?: OrgProfileId;
  readonly lastSeen: Date;
  /** Of all visits, in milliseconds. */
  readonly totalDuration: number;
}

/** The visitors of exhibitors, for their admins. */
@Injectable({ providedIn: 'root' })
export class VendorVisitorService {
  private readonly http = inject(HttpApiCallService);
  private readonly tab = inject(BrowserTabVisibilityService);

  /** The latest ones, read again every ten seconds while the user can see them. Undefined for as long as none could be read. */
  readonly currentVisitors = memoizeSelector({ nargs: 1, arg: 'object', limit: 5 }, (orgVendorId: OrgVendorId) =>
    this.tab.isVisibleObs.pipe(
      switchMap((isVisible) => (isVisible ? timer(0, PERIOD) : EMPTY)),
      exhaustMap(() => this.visitors(orgVendorId, 25)),
      scan((held: readonly VendorVisitor[] | undefined, read) => read ?? held, undefined),
      distinctUntilChanged(),
      shareReplay({ bufferSize: 1, refCount: true }),
    ),
  );

  /** All of them in pages, the latest first. */
  readonly searchBuilder = searchBuilder((orgVendorId: OrgVendorId, { limit }: { readonly limit: number }, cursor) =>
    this.visitors(orgVendorId, limit, cursor ? Number(cursor) : undefined).pipe(
      map((results) => {
        if (!results) return { success: false as const };
        const earliest = Math.min(...results.map(({ lastSeen }) => lastSeen.getTime()));
        return { results, cursor: results.length < limit ? null : String(earliest - 1) };
      }),
    ),
  );

  /** The latest ones first, or those before a time. Emits once; undefined if they cannot be read. */
  private visitors({ orgId, vendorId }: OrgVendorId, limit: number, before?: number): Observable<readonly VendorVisitor[] | undefined> {
    const request = { orgId, vendorId, visitors: true, visitorsByDay: false, visitorsTotal: false, limit, before };
    const visitorOf = ({ profileId, lastSeen, totalDuration }: VendorVisitorJson) => ({
      orgProfileId: profileId ? OrgProfileId.make(orgId, profileId) : undefined,
      lastSeen: new Date(lastSeen),
      totalDuration,
    });
    return this.http
      .post(vendorAnalyticsApi.visitors, request)
      .pipe(map((reply) => (reply.success ? reply.visitors.map(visitorOf) : undefined)));
  }
}
