/*
 * Puts the shared contact form into a dialog whose frame has the submit button. A press calls the
 * form's submit, and the form's view goes back to the frame as the state of the action. Only the
 * form's `added` output closes the dialog from here, so a refusal leaves the input in place.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import type { NewContact } from '@navigation/screens/directory-lib-route.service';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { CreateContactComponent } from './create-contact.component';

/** Closes with the id of the new contact's account. */
@Component({
  selector: 'kiv-directory-lib-create-contact-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CreateContactComponent, DialogComponent],
  template: `
    <mv-dialog
      heading="New contact"
      i18n-heading="@@directory_lib.contact.new_contact"
      submitLabel="Add contact"
      i18n-submitLabel="@@directory_lib.add_contact"
      [action]="form.view()"
      (submitted)="form.submit()"
    >
      <kiv-directory-lib-create-contact #form [person]="person" (added)="dialog.close($event)" />
    </mv-dialog>
  `,
})
export class CreateContactDialogComponent {
  protected readonly dialog = inject<MatDialogRef<CreateContactDialogComponent, string>>(MatDialogRef);
  /**
   * Fills the form in advance. The opener must pass an object, if only `{}`: without data Material
   * injects null, which the form cannot destructure.
   */
  protected readonly person = inject<NewContact>(MAT_DIALOG_DATA);
}
