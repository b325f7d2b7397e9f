/*
 * Opens the attendee selection in the form that suits the device: a page on a phone, a dialog
 * elsewhere.
 */
import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ParticipantLibRouteService } from '@navigation/screens/participant-lib-route.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { AttendeeSelectDialogComponent } from './attendee-select-dialog.component';
import type { AttendeeChoice } from './attendee-choice';

@Injectable({ providedIn: 'root' })
export class AttendeeSelectDialogService {
  private readonly dialogs = inject(DialogService);
  private readonly device = inject(DeviceDetectService);
  private readonly participants = inject(ParticipantLibRouteService);

  /** On a phone, opens a page instead of a dialog. */
  open(choice: AttendeeChoice): void {
    // The page gets its choice from the route, so isLocal travels as the word "local" or "remote";
    // the page's view model compares with "local" and must change along with it.
    if (this.device.isPhone) return void this.participants.gotoAttendeeSelect(choice.orgEventId, choice.isLocal ? 'local' : 'remote');
    this.dialogs.open(AttendeeSelectDialogComponent, { data: choice, autoFocus: 'first-tabbable' });
  }
}
