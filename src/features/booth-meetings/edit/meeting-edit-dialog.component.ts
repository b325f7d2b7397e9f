import { ChangeDetectionStrategy, Component, computed, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialog, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import type { ScreenDialog } from '@navigation/screens/screen';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { MeetingEditComponent } from './meeting-edit.component';
import { type MeetingParams, MeetingEditViewModel } from './meeting-edit.view-model';
import { meetingTitle } from './meeting-title';

@Component({
  selector: 'kiv-edit-event-booth-lib-edit-event-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CloseDialogButtonComponent, MatDialogContent, MatDialogTitle, MeetingEditComponent],
  providers: [MeetingEditViewModel],
  template: `
    <h2 mat-dialog-title dir="auto">{{ title() }}</h2>
    @if (view(); as view) {
      <mat-dialog-content><kiv-edit-event-booth-lib-edit-event [view]="view" (action)="viewModel.handle($event)" /></mat-dialog-content>
    }
    <mv-close-dialog-button (buttonClick)="dialog.close()" />
  `,
  styles: `
    mat-dialog-content {
      padding-bottom: var(--mv-5);
    }
  `,
})
export class MeetingEditDialogComponent {
  protected readonly dialog = inject(MatDialogRef);
  protected readonly viewModel = inject(MeetingEditViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly title = computed(() => meetingTitle(this.view()));

  constructor() {
    this.viewModel.params.set(inject(MAT_DIALOG_DATA));
    this.viewModel.answered.pipe(takeUntilDestroyed()).subscribe(() => this.dialog.close());
  }
}

@Injectable({ providedIn: 'root' })
export class VendorEditEventBoothDialogService implements ScreenDialog {
  private readonly dialogs = inject(MatDialog);

  open({ orgId = '', eventId = '' }: Partial<MeetingParams>): void {
    // A click beside the dialog must not lose what was chosen.
    this.dialogs.open<MeetingEditDialogComponent, MeetingParams>(MeetingEditDialogComponent, {
      width: '525px',
      minWidth: '350px',
      maxWidth: '90vw',
      maxHeight: '80vh',
      disableClose: true,
      autoFocus: 'dialog',
      data: { orgId, eventId },
    });
  }
}
