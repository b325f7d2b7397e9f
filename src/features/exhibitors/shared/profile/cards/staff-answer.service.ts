import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { VendorService } from '@repositories/vendor/vendor.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { first, switchMap } from 'rxjs';

/** Puts somebody who says to work for an exhibitor on its staff, or no longer asks about them. */
@Injectable({ providedIn: 'root' })
export class StaffAnswerService {
  private readonly vendors = inject(VendorService);
  private readonly errors = inject(ErrorNotificationService);

  answer(id: OrgVendorId, { accountId, isAccepted }: { readonly accountId: string; readonly isAccepted: boolean }): Promise<boolean> {
    const change = this.vendors.vendorModel(id, true).pipe(
      first((vendor) => !!vendor?.isNormal()),
      switchMap((vendor) => {
        const { staff, staffPending } = vendor!;
        const others = { staffPending: staffPending.filter((it) => it !== accountId) };
        return this.vendors.update(id, isAccepted ? { ...others, staff: [...staff, accountId] } : others);
      }),
    );
    return this.errors.follow(change);
  }
}
