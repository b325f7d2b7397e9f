import { inject, Injectable } from '@angular/core';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { searchBuilder } from '@core/store/incremental-search';
import { auditTime, filter, map, startWith, Subject, switchMap } from 'rxjs';
import { OrgAccessAuthorizationService } from '../org-access/org-access-authorization.service';
import { type VendorProjection, VendorService } from '../vendor/vendor.service';
import { emptyVendorSearchQuery, searchApi, type VendorLookup } from './search.api';

/** Changes of exhibitors come in series. Every client of the event answers them with one search, in milliseconds. */
const CHANGES_PAUSE = 5000;

/** Finds exhibitors by their admins, staff or booth. The directory's search is `VendorSearchService`. */
@Injectable({ providedIn: 'root' })
export class VendorQueryService {
  private readonly http = inject(HttpApiCallService);
  private readonly access = inject(OrgAccessAuthorizationService);
  private readonly vendors = inject(VendorService);
  /** The event of each exhibitor that changes. */
  private readonly changes = new Subject<string>();

  constructor() {
    inject(IncomingMessageService).on(MessageType.VENDOR_CHANGE, ({ orgId }: { readonly orgId: string }) => this.changes.next(orgId));
  }

  readonly queryBuilder = searchBuilder(
    (orgId: string, { limit = emptyVendorSearchQuery.limit, ...query }: VendorLookup, cursor) =>
      this.http.post(searchApi.vendorQuery, { ...query, orgId, limit, cursor, auth: this.access.getAuth(orgId) }).pipe(
        map((reply) => {
          if (reply.success) return { ...reply, results: this.vendors.put(orgId, reply.vendors, reply) };
          // Whoever may not see the event's exhibitors administers none.
          return query.admin && reply.reason?.endsWith('.FORBIDDEN') ? { results: [] } : reply;
        }),
      ),
    (found: readonly VendorProjection[]) => this.vendors.current(found),
  );

  /** The exhibitors whose page an account may edit, as an admin or by an edit link, also when that changes. */
  administeredBy(orgId: string, admin: string) {
    return this.changes.pipe(
      filter((changed) => changed === orgId),
      auditTime(CHANGES_PAUSE),
      startWith(undefined),
      switchMap(() => this.queryBuilder(orgId, 'own-exhibitors').start({ admin })),
    );
  }
}
