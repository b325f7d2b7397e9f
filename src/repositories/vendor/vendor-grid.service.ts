import { inject, Injectable } from '@angular/core';
import { OrgVendorId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { filter, map, merge, type Observable, Subject, switchMap, throttleTime } from 'rxjs';
import { type GridPage, gridPage } from '../grid/grid-page';
import type { GridSelection } from '../grid/grid-selection.api';
import type { GridState } from '../grid/grid-state.api';
import { selectedIds } from '../grid/selected-ids';
import { vendorGridApi } from './vendor-grid.api';
import { VendorService, type VendorSource } from './vendor.service';

/** Thousands of exhibitors can change at once, as by an import. The page is read again only so often, in milliseconds. */
const PAUSE = 5000;

@Injectable({ providedIn: 'root' })
export class VendorGridService {
  private readonly http = inject(HttpApiCallService);
  private readonly vendors = inject(VendorService);
  private readonly connectedAt = inject(OnlineFacade).connectedAt;
  /** The events whose exhibitors have changed. */
  private readonly changes = new Subject<string>();

  constructor() {
    const messages = inject(IncomingMessageService);
    messages.on(MessageType.VENDOR_CHANGE, ({ orgId }: { readonly orgId: string }) => this.changes.next(orgId));
  }

  /**
   * A page of the organisers' table, which follows the changes of the event's exhibitors; undefined on failure. Names are searched in the
   * given language.
   */
  grid(orgId: string, state: GridState, locale: Locale): Observable<GridPage<VendorSource> | undefined> {
    const request = { orgId, state, locale: Locale.toJson(locale) };
    return merge(this.connectedAt, this.changes.pipe(filter((changed) => changed === orgId))).pipe(
      throttleTime(PAUSE, undefined, { leading: true, trailing: true }),
      switchMap(() => this.http.post(vendorGridApi, request)),
      gridPage((reply) => {
        const ids = this.vendors.put(orgId, reply.vendors, reply).map((it) => it.getId());
        return this.vendors.vendorSourceArray(ids, true).pipe(map((now) => now.flatMap((it) => (it?.isNormal() ? it : []))));
      }),
    );
  }

  /** The exhibitors whose rows are selected, and that are not published; undefined if they could not be read. Emits once. */
  unpublished(orgId: string, selection: GridSelection, locale: Locale): Observable<readonly OrgVendorId[] | undefined> {
    const read = (state: GridState) => this.http.post(vendorGridApi, { orgId, state, locale: Locale.toJson(locale) });
    const isHidden = { field: 'isPublished', operator: 'eq', value: false } as const;
    // The store gets them, as their names are needed if something fails.
    return selectedIds(
      selection,
      read,
      (reply) => this.vendors.put(orgId, reply.vendors, reply).map((it) => it.getId().vendorId),
      isHidden,
    ).pipe(map((ids) => ids?.map((id) => OrgVendorId.make(orgId, id))));
  }
}
