import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { AccessDialog, AccessWay } from '@navigation/signin/access-dialog';
import { AccessDialogComponent } from './access-dialog.component';

@Injectable({ providedIn: 'root' })
export class AccessDialogService implements AccessDialog {
  private readonly dialogs = inject(MatDialog);
  private readonly device = inject(DeviceDetectService);

  /** On a phone, the dialog is a sheet at the bottom. */
  open(way: AccessWay): void {
    const { isPhone } = this.device;
    this.dialogs.open(AccessDialogComponent, {
      data: way,
      panelClass: 'kiv-access-dialog',
      ariaLabel: $localize`:@@login_code_lib.search_ticket_code.title:Join event or community`,
      autoFocus: 'dialog', // its content takes the focus
      ...(isPhone ? { width: '100vw', maxWidth: '100vw', maxHeight: '100dvh', position: { bottom: '0' } } : { width: '440px' }),
    });
  }
}
