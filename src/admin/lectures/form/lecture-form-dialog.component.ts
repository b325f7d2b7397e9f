import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';

export interface LectureFormDialogData {
  readonly orgId: string;
  /** Absent for a new session. */
  readonly eventId?: string;
}

/** The form in which organisers edit a session. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-lecture-form-dialog',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LectureFormDialogComponent {
  protected readonly data = inject<LectureFormDialogData>(MAT_DIALOG_DATA);
}
