import { ChangeDetectionStrategy, Component, inject, Injectable } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialog } from '@angular/material/dialog';
import type { ScreenDialog } from '@navigation/screens/screen';

/** The parameters of the screen's URL. */
interface RosterDialogParams {
  readonly orgId: string;
  readonly vendorId: string;
  readonly eventType?: string;
}

@Component({
  selector: 'kiv-edit-event-booth-lib-roster-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class RosterDialogComponent {
  protected readonly params = inject<RosterDialogParams>(MAT_DIALOG_DATA);
}

@Injectable({ providedIn: 'root' })
export class VendorBoothRosterEditDialogOpenerService implements ScreenDialog {
  private readonly dialogs = inject(MatDialog);

  open(params: RosterDialogParams): void {
    this.dialogs.open(RosterDialogComponent, { data: params });
  }
}
