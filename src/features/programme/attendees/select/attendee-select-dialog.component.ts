import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { AttendeeSelectComponent } from './attendee-select.component';
import { ATTENDEE_CHOICE, AttendeeSelectViewModel } from './attendee-select.view-model';

@Component({
  selector: 'kiv-lecture-participant-lib-attendee-select-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AttendeeSelectComponent, CloseDialogButtonComponent, MatDialogTitle],
  providers: [AttendeeSelectViewModel, { provide: ATTENDEE_CHOICE, useExisting: MAT_DIALOG_DATA }],
  template: `
    <h2 mat-dialog-title>{{ viewModel.title }}</h2>
    <kiv-lecture-participant-lib-attendee-select />
    <mv-close-dialog-button (buttonClick)="dialog.close()" />
  `,
  styles: `
    :host {
      --attendee-select-side: 28px;
    }
  `,
})
export class AttendeeSelectDialogComponent {
  protected readonly dialog = inject(MatDialogRef);
  protected readonly viewModel = inject(AttendeeSelectViewModel);

  constructor() {
    this.viewModel.applied.pipe(takeUntilDestroyed()).subscribe(() => this.dialog.close());
  }
}
