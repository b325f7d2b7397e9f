import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ParticipantLibRouteService } from '@navigation/screens/participant-lib-route.service';
import { AttendeeSelectDialogComponent } from './attendee-select-dialog.component';
import type { AttendeeChoice } from './attendee-choice';

@Injectable({ providedIn: 'root' })
export class AttendeeSelectDialogService {
  private readonly dialogs = inject(MatDialog);
  private readonly device = inject(DeviceDetectService);
  private readonly participants = inject(ParticipantLibRouteService);

  /** On a phone, opens a page instead of a dialog. */
  open(choice: AttendeeChoice): void {
    if (this.device.isPhone) return void this.participants.gotoAttendeeSelect(choice.orgEventId, choice.isLocal ? 'local' : 'remote');
    this.dialogs.open(AttendeeSelectDialogComponent, {
      data: choice,
      width: '500px',
      maxWidth: '500px',
      height: '700px',
      maxHeight: '90vh',
    });
  }
}
