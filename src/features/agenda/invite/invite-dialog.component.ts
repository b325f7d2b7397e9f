/*
 * Lets the user pick contacts in a dialog and add them to a meeting. The component passes the
 * dialog's data to an InviteViewModel of its own, draws the dialog from the views that come back
 * and hands the submit to handle. Nothing is drawn before the first view, since the signal starts
 * as undefined.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { ContactPickerComponent } from '@features/contacts/shared/picker/contact-picker.component';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { InviteViewModel } from './invite.view-model';

@Component({
  selector: 'mv-invite-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ContactPickerComponent, DialogComponent],
  providers: [InviteViewModel],
  template: `
    @if (view(); as view) {
      <mv-dialog
        [heading]="view.title"
        [submitLabel]="view.submitLabel"
        [canSubmit]="view.canSave"
        [action]="view"
        (submitted)="viewModel.handle({ type: 'SAVE' })"
      >
        <kiv-contact-picker class="picker" [class.mv-unsaved]="view.hasChoice" [selection]="viewModel.selection" [taken]="view.members" />
      </mv-dialog>
    }
  `,
  styleUrl: '../../contacts/shared/picker/picker-dialog.scss',
})
export class InviteDialogComponent {
  protected readonly viewModel = inject(InviteViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    // The opener of the dialog has to pass an object with the eventId, as the view model finds its
    // event by it.
    this.viewModel.params.set(inject(MAT_DIALOG_DATA));
  }
}
