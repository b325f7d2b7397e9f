/*
 * Applies one answer about a pending person to the exhibitor's staff lists, and hands the request
 * to the error service, whose promise the caller gets.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { VendorService } from '@repositories/vendor/vendor.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { first, switchMap } from 'rxjs';
import type { StaffAnswer } from '../vendor-display-view';

/** Puts somebody on the staff of an exhibitor, or no longer asks about them. */
@Injectable({ providedIn: 'root' })
export class StaffAnswerService {
  private readonly vendors = inject(VendorService);
  private readonly errors = inject(ErrorNotificationService);

  answer(id: OrgVendorId, { accountId, profileId, isAccepted }: StaffAnswer): Promise<boolean> {
    // Waits for a readable exhibitor, since the new lists are built from its present ones. Taking
    // just the first also keeps later emissions from sending the update again.
    const change = this.vendors.vendorModel(id, true).pipe(
      first((vendor) => !!vendor?.isNormal()),
      switchMap((vendor) => {
        const { staff, staffPending } = vendor!;
        // Pending people are known by account, staff by profile. Both answers end the asking, but
        // only acceptance adds the profile.
        const others = { staffPending: staffPending.filter((it) => it !== accountId) };
        return this.vendors.update(id, isAccepted ? { ...others, staff: [...staff, profileId] } : others);
      }),
    );
    return this.errors.follow(change);
  }
}
