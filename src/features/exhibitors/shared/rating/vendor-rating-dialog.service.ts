import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import type { OrgVendorId } from '@core/ids/org-ids';
import { VendorRatingDialogComponent } from './vendor-rating-dialog.component';

/** Lets the user give an exhibitor some of their credit. */
@Injectable({ providedIn: 'root' })
export class VendorRatingDialogService {
  private readonly dialogs = inject(MatDialog);

  open(orgVendorId: OrgVendorId) {
    return this.dialogs.open(VendorRatingDialogComponent, { data: orgVendorId, width: '440px', maxWidth: 'calc(100vw - 32px)' });
  }
}
