import { inject, Injectable } from '@angular/core';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { longFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import { LectureFormDialogComponent } from './lecture-form-dialog.component';
import type { LectureFormParams } from './lecture-form.view-model';

/** Opens the form in which organisers edit a session. */
@Injectable({ providedIn: 'root' })
export class LectureFormDialogService {
  private readonly dialogs = inject(DialogService);

  /** Without an event id, the form is for a new session. */
  open(orgId: string, eventId?: string): void {
    const data: LectureFormParams = { orgId, eventId };
    this.dialogs.open(LectureFormDialogComponent, { ...longFormDialog, isModal: true, data });
  }
}
