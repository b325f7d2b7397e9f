import { inject, Injectable } from '@angular/core';
import type { MatDialogRef } from '@angular/material/dialog';
import type { OrgVendorId } from '@core/ids/org-ids';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { longFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import { VendorFormDialogComponent } from './vendor-form-dialog.component';
import type { VendorFormParams } from './vendor-form.view-model';

/** Opens the form in which organisers edit an exhibitor or sponsor. */
@Injectable({ providedIn: 'root' })
export class VendorFormDialogService {
  private readonly dialogs = inject(DialogService);

  /** Without a vendor id, the form is for a new exhibitor. The dialog's result is whether anything was saved. */
  open(orgId: string, orgVendorId?: OrgVendorId): MatDialogRef<unknown, boolean> {
    const data: VendorFormParams = { orgId, orgVendorId };
    return this.dialogs.open(VendorFormDialogComponent, { ...longFormDialog, isModal: true, data });
  }
}
