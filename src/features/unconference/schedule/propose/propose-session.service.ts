import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { OrgFormatId } from '@core/ids/org-ids';
import { segmentedFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import type { Observable } from 'rxjs';
import { ProposeSessionComponent } from './propose-session.component';

@Injectable({ providedIn: 'root' })
export class ProposeSessionService {
  private readonly dialogs = inject(MatDialog);
  private readonly device = inject(DeviceDetectService);

  /** Opens the form for a new session. Emits whether one was proposed. */
  open(orgFormatId: OrgFormatId): Observable<boolean | undefined> {
    return this.dialogs
      .open<ProposeSessionComponent, OrgFormatId, boolean>(ProposeSessionComponent, {
        ...segmentedFormDialog(this.device),
        ...(this.device.isPhone ? {} : { panelClass: '', width: '600px' }),
        data: orgFormatId,
      })
      .afterClosed();
  }
}
