import { Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { EMPTY, type Observable } from 'rxjs';

/** Opens the form in which organisers edit an exhibitor or sponsor. The dialog's result is the exhibitor that was saved. */
@Injectable({ providedIn: 'root' })
export class VendorEditDialogService {
  add(_orgId: string): { afterClosed(): Observable<OrgVendorId | undefined> } {
    return { afterClosed: () => EMPTY };
  }

  edit(_orgVendorId: OrgVendorId): { afterClosed(): Observable<OrgVendorId | undefined> } {
    return { afterClosed: () => EMPTY };
  }
}
