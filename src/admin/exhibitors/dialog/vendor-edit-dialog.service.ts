/*
 * Opens the same exhibitor form for two purposes, told apart by the data it gets: with an
 * organisation id alone the form creates, and with an exhibitor id as well it edits. Both ways end
 * in one private method, which sets the dialog options.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { longFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import { map, type Observable } from 'rxjs';
import { VendorFormDialogComponent } from './vendor-form-dialog.component';
import type { VendorFormParams } from './vendor-form.view-model';

/** Opens the form in which organisers edit an exhibitor or sponsor. The dialog's result is the exhibitor that was saved. */
@Injectable({ providedIn: 'root' })
export class VendorEditDialogService {
  private readonly dialogs = inject(DialogService);

  add(orgId: string): { afterClosed(): Observable<OrgVendorId | undefined> } {
    return this.open({ orgId });
  }

  /**
   * The organisation is taken from the exhibitor's own id, so the two cannot contradict each
   * other.
   */
  edit(orgVendorId: OrgVendorId): { afterClosed(): Observable<OrgVendorId | undefined> } {
    return this.open({ orgId: orgVendorId.orgId, orgVendorId });
  }

  private open(data: VendorFormParams) {
    const dialog = this.dialogs.open(VendorFormDialogComponent, { ...longFormDialog, isModal: true, data });
    const form = dialog.componentInstance;
    return { afterClosed: () => dialog.afterClosed().pipe(map(() => form.saved)) };
  }
}
