/*
 * Builds the data source of the invitation table by joining two reads: a page of invitations, and
 * then the exhibitors that this page mentions. `fromServer` calls the loader with the grid state,
 * and each row gets its names from the shared lookup result. A page that could not be read stays
 * undefined and skips the second read.
 */
import { inject } from '@angular/core';
import { OrgVendorId } from '@core/ids/org-ids';
import { InviteService, type OrgInviteModel } from '@repositories/invite/invite.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { map, type Observable, of, switchMap } from 'rxjs';
import type { TableRows } from '../../table/admin-table';
import { namesOf } from '../../table/row-records';
import { fromServer } from '../../table/table-rows';
import type { InvitationRow } from './invitations.table';

/**
 * The order matters: `vendors` come before `vendorAdmin`, and the names in the row follow it.
 */
const employersOf = ({ orgInviteId: { orgId }, vendors, vendorAdmin }: OrgInviteModel) =>
  OrgVendorId.addCommonOrgId(orgId, [...vendors, ...vendorAdmin]);

/** The rows of the table, with the exhibitors that they name, read again whenever `changes` emits. Needs an injection context. */
export function invitationRows(orgId: string, changes: Observable<unknown>): TableRows<InvitationRow> {
  const [invites, vendors] = [inject(InviteService), inject(VendorService)];
  // Collects the ids of the whole page for one lookup, instead of one per row. When the lookup
  // emits again, all rows of the page are built anew with the current names.
  const withVendors = (page: readonly OrgInviteModel[]) =>
    vendors.vendorProjectionMap(new Set(page.flatMap(employersOf)), true).pipe(
      map((found) =>
        page.map((invite): InvitationRow => ({
          invite,
          vendors: namesOf(employersOf(invite), found, (it) => it.name),
        })),
      ),
    );
  // `switchMap` drops the exhibitor lookup of an earlier page once a newer one arrives. `total` is
  // taken from the page answer, since `rows` holds just the current page.
  return fromServer(
    (state) =>
      invites
        .grid(orgId, state)
        .pipe(switchMap((page) => (page ? withVendors(page.rows).pipe(map((rows) => ({ rows, total: page.total }))) : of(undefined)))),
    changes,
  );
}
