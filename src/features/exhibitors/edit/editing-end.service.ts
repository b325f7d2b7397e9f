/*
 * Asks whether to finish editing and logs out after a yes. `finish` first lets the leave guard
 * object, and only then opens the dialog.
 */
import { inject, Injectable } from '@angular/core';
import { typedFields } from '@core/leaving/typed-text';
import { LogoutActionService } from '@core/session/logout-action.service';
import { LeaveGuardService } from '@navigation/history/leave-guard.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';

const saved = $localize`:@@form_edit_vendor_lib.end.saved:Everything is saved.`;
const waiting = $localize`:@@form_edit_vendor_lib.end.waiting:The organiser still has to approve some of it.`;
const wayBack = $localize`:@@form_edit_vendor_lib.end.way_back:To go on later, open the link in your email again.`;

/** Ends the session of somebody who has come by an edit link. Only the link leads back, so it says so before. */
@Injectable({ providedIn: 'root' })
export class EditingEndService {
  private readonly dialogs = inject(GenericDialogService);
  private readonly guard = inject(LeaveGuardService);
  private readonly logout = inject(LogoutActionService);

  async finish(isWaiting = false): Promise<void> {
    // Worked out before the guard is asked, so it describes the fields as they were at the call.
    // With typed text left over, nothing is claimed to be saved, and `isWaiting` makes no
    // difference; the dialog then shows only `wayBack`.
    const state = typedFields().length ? [] : isWaiting ? [saved, waiting] : [saved];
    // If the guard refuses, no dialog opens and the session goes on.
    if (!(await this.guard.mayLeavePage())) return;
    this.dialogs
      .open({
        title: $localize`:@@form_edit_vendor_lib.end.title:Finish editing?`,
        text: [...state, wayBack].join(' '),
        cancelButton: { label: $localize`:@@form_edit_vendor_lib.end.stay:Keep editing` },
        submitButton: { label: $localize`:@@form_edit_vendor_lib.leave:Finish editing`, action: true },
      })
      .subscribe((isFinished) => isFinished && this.logout.logout());
  }
}
