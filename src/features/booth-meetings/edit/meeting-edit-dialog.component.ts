/*
 * Shows the answer form of a meeting in a dialog under the meeting's title. The view flows from
 * the view model into the form, and the form's events go back to `handle`. The view model is
 * provided here, so each dialog has one of its own.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { MeetingEditComponent } from './meeting-edit.component';
import { MeetingEditViewModel } from './meeting-edit.view-model';
import { meetingTitle } from './meeting-title';

@Component({
  selector: 'kiv-edit-event-booth-lib-edit-event-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, MeetingEditComponent],
  providers: [MeetingEditViewModel],
  template: `
    <mv-dialog [heading]="title()">
      @if (view(); as view) {
        <kiv-edit-event-booth-lib-edit-event [view]="view" (action)="viewModel.handle($event)" />
      }
    </mv-dialog>
  `,
})
export class MeetingEditDialogComponent {
  protected readonly viewModel = inject(MeetingEditViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly title = computed(() => meetingTitle(this.view()));

  constructor() {
    const dialog = inject(MatDialogRef);
    // The dialog data are untyped: whoever opens the dialog has to pass the ids that
    // `MeetingParams` names.
    this.viewModel.params.set(inject(MAT_DIALOG_DATA));
    // A save and a confirmed decline both end here.
    this.viewModel.answered.pipe(takeUntilDestroyed()).subscribe(() => dialog.close());
  }
}
