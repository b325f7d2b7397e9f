/*
 * Finds the editable exhibitors in one of two ways, depending on the kind of token, and gives both
 * results the same `StatusArray` form.
 */
import { inject, Injectable } from '@angular/core';
import { OrgVendorId } from '@core/ids/org-ids';
import { OrgEditJwt } from '@core/session/jwt';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { VendorQueryService } from '@repositories/search/vendor-query.service';
import { type VendorProjection, VendorService } from '@repositories/vendor/vendor.service';
import { map, type Observable } from 'rxjs';

/** The exhibitors of an event whose page the user may edit: those of the edit link, or those that the account is an admin of. */
@Injectable({ providedIn: 'root' })
export class EditableVendorsService {
  private readonly login = inject(LoginService);
  private readonly vendors = inject(VendorService);
  private readonly queries = inject(VendorQueryService);

  of(orgId: string, accountId: string): Observable<StatusArray<VendorProjection>> {
    const { jwt } = this.login;
    if (!(jwt instanceof OrgEditJwt)) return this.queries.administeredBy(orgId, accountId);
    // A link for another event gives no ids rather than foreign ones. `accountId` plays no part
    // for an edit link.
    const ids = jwt.orgId === orgId ? jwt.editScope.map((vendorId) => OrgVendorId.make(orgId, vendorId)) : [];
    return this.vendors.vendorProjectionArray(ids, true).pipe(
      map((answers) => {
        const found = answers.filter((it) => !!it);
        // A missing answer outranks a failed one: with three ids and two answers the status is
        // 'INITIAL', even if one of the two is a special network. The status must come from
        // `found`, before those that are not normal are filtered out.
        const status = found.length < ids.length ? 'INITIAL' : found.some((it) => it.isSpecialNetwork()) ? 'ERROR' : 'COMPLETE';
        return new StatusArray(
          found.filter((it) => it.isNormal()),
          status,
        );
      }),
    );
  }
}
