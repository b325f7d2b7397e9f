/*
 * Opens the access form as a small dialog and hands the way in to it as the dialog's data. How it
 * covers a phone depends on `configId`: 'BOTTOM' with one, `true` without.
 */
import { inject, Injectable } from '@angular/core';
import type { AccessDialog, AccessWay } from '@navigation/signin/access-dialog';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { AccessDialogComponent } from './access-dialog.component';

@Injectable({ providedIn: 'root' })
export class AccessDialogService implements AccessDialog {
  private readonly dialogs = inject(DialogService);

  open(way: AccessWay): void {
    this.dialogs.open(AccessDialogComponent, {
      data: way,
      size: 'small',
      coversPhone: way.configId ? 'BOTTOM' : true, // visitors still see their event behind it
      panelClass: ['kiv-access-dialog', 'mv-passing'],
      ariaLabel: $localize`:@@login_code_lib.search_ticket_code.title:Join event or community`,
    });
  }
}
