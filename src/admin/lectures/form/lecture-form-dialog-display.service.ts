import { inject, Injectable } from '@angular/core';
import type { MatDialogRef } from '@angular/material/dialog';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { longFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import { LectureFormDialogComponent } from './lecture-form-dialog.component';
import type { LectureFormParams } from './lecture-form.view-model';

/** Opens the form in which organisers edit a session. */
@Injectable({ providedIn: 'root' })
export class LectureFormDialogDisplayService {
  private readonly dialogs = inject(DialogService);

  /** Without an event id, the form is for a new session. The dialog's result is whether anything was saved. */
  show(orgId: string, eventId?: string): MatDialogRef<LectureFormDialogComponent, boolean> {
    const data: LectureFormParams = { orgId, eventId };
    return this.dialogs.open(LectureFormDialogComponent, { ...longFormDialog, data });
  }
}
