/*
 * Edits the first and last name of one contact in a dialog. The contact arrives as the dialog's
 * data and fills the form, whose fields each say how their value is read and how it is sent. The
 * dialog's button and the Enter key both lead to `save`, which updates the contact through
 * `ContactService`. The state of that action goes to the dialog as `saving`. Success closes the
 * dialog, while a refusal is passed to `refused`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { RecordForm } from '@core/forms/record-form';
import { UserAction } from '@core/view-model/user-action';
import type { ContactJson } from '@repositories/contact/contact.api';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { map } from 'rxjs';

type Names = Pick<ContactJson, 'firstName' | 'lastName'>;

/** The name under which the user wants to see a contact. */
@Component({
  selector: 'kiv-inbox-lib-rename-contact-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, FormFieldModule, ReactiveFormsModule],
  template: `
    <mv-dialog
      heading="Rename contact"
      i18n-heading="@@inbox_lib.chat_settings.rename.title"
      submitLabel="Save"
      i18n-submitLabel="@@save"
      [canSubmit]="hasName()"
      [action]="saving()"
      (submitted)="save()"
    >
      <form [formGroup]="form.group" (ngSubmit)="save()">
        <mat-form-field>
          <mat-label i18n="@@first_name">First name</mat-label>
          <input matInput formControlName="firstName" autocomplete="off" />
        </mat-form-field>
        <mat-form-field>
          <mat-label i18n="@@last_name">Last name</mat-label>
          <input matInput formControlName="lastName" autocomplete="off" />
        </mat-form-field>
        <p role="status">
          @if (hasName()) {
            <ng-container i18n="@@inbox_lib.chat_settings.rename.hint">Only you see this name.</ng-container>
          } @else {
            <ng-container i18n="@@inbox_lib.chat_settings.rename.empty">Enter a first or a last name.</ng-container>
          }
        </p>
        <!-- The Enter key in a field submits the form. -->
        <button type="submit" hidden></button>
      </form>
    </mv-dialog>
  `,
  styles: `
    form {
      display: grid;
      gap: var(--mv-3);
    }

    p {
      margin: 0;
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }
  `,
})
export class RenameContactDialogComponent {
  private readonly contacts = inject(ContactService);
  private readonly dialog = inject(MatDialogRef);
  /**
   * Whoever opens the dialog has to pass the contact as its data. The type is only asserted here,
   * not checked at run time.
   */
  private readonly contact = inject<ContactModel>(MAT_DIALOG_DATA);
  private readonly renaming = new UserAction();
  private readonly refused = formRefusal();

  /**
   * Spaces are trimmed only in what is sent, so the user can go on typing them in the field: ' Ann
   * ' is sent as 'Ann'. Fields are initialised in order, so `contact` has to be declared above.
   */
  protected readonly form = new RecordForm<ContactModel, Names>(
    {
      firstName: { read: ({ firstName }) => firstName, send: (text: string) => ({ firstName: text.trim() }) },
      lastName: { read: ({ lastName }) => lastName, send: (text: string) => ({ lastName: text.trim() }) },
    },
    this.contact,
  );
  /**
   * With `requireSync` the signal is never undefined, but creating it throws unless the state
   * emits as soon as it is subscribed to.
   */
  protected readonly saving = toSignal(this.renaming.state, { requireSync: true });
  /**
   * One name is enough: an empty first name with the last name 'Li' passes, while two fields of
   * spaces do not.
   */
  protected readonly hasName = toSignal(this.form.edits.pipe(map((names) => Object.values(names).some((name) => `${name}`.trim()))), {
    requireSync: true,
  });

  protected save(): void {
    // The Enter key submits the form itself and so gets past the disabled state of the dialog's
    // button. The names have to be checked here too.
    if (!this.hasName()) return;
    // Nothing was typed, so there is nothing to send. Text that was typed and then put back is no
    // longer pristine, and goes on to the save.
    if (this.form.group.pristine) return this.dialog.close();
    // The dialog closes only in `done`, so after a refusal the typed names are still there to
    // correct.
    this.renaming.run(() => this.form.save((names) => this.contacts.update(this.contact.accountId, names)), {
      done: () => this.dialog.close(),
      refused: this.refused,
    });
  }
}
