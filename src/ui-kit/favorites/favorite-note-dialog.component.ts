/*
 * Lets the user edit the note about one favourite in a dialog. The notes service feeds the form
 * through `follow`, and saving sends the changes of the form back to the same service, inside a
 * `UserAction` whose state the dialog frame displays. The dialog closes once that action is done.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { RecordForm } from '@core/forms/record-form';
import { LoginService } from '@core/session/login.service';
import { UserAction } from '@core/view-model/user-action';
import type { OrgFavoriteId } from '@repositories/favorite/favorite-note.api';
import { type FavoriteNoteModel, FavoriteNoteService, isNoteKnown } from '@repositories/favorite/favorite-note.service';
import { filter } from 'rxjs';
import { DialogComponent } from '../dialogs/dialog.component';
import { FormFieldModule } from '../material/form-field';

/**
 * Handed over when the dialog is opened. `name` serves as the heading, while `id` decides which
 * note is read and changed.
 */
export interface FavoriteNoteDialogData {
  readonly id: OrgFavoriteId;
  readonly name: string;
}

/** The user's own note about a favourite. */
@Component({
  selector: 'mv-favorite-note-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, FormFieldModule, ReactiveFormsModule],
  template: `
    <mv-dialog
      [heading]="data.name"
      submitLabel="Save"
      i18n-submitLabel="@@save"
      [canSubmit]="form.group.dirty"
      [action]="action()"
      (submitted)="save()"
    >
      <form [formGroup]="form.group" (ngSubmit)="save()">
        <mat-form-field>
          <mat-label i18n="@@favorites.note">Private note</mat-label>
          <textarea matInput formControlName="note" rows="5" maxlength="2000"></textarea>
        </mat-form-field>
        @if (isVisitor) {
          <p i18n="@@favorites.on_device">
            Without an account, it is kept on this device alone. If others use it, too, end your visit before you go.
          </p>
        } @else {
          <p i18n="@@favorites.private">Only you can see it.</p>
        }
      </form>
    </mv-dialog>
  `,
  styles: `
    mat-form-field {
      width: 100%;
    }

    p {
      margin: var(--mv-1) 0 0;
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }
  `,
})
export class FavoriteNoteDialogComponent {
  private readonly notes = inject(FavoriteNoteService);
  private readonly dialog = inject(MatDialogRef);
  private readonly saving = new UserAction();

  protected readonly data = inject<FavoriteNoteDialogData>(MAT_DIALOG_DATA);
  /**
   * Read once, when the dialog opens. It chooses the hint below the field and also what the form
   * follows.
   */
  protected readonly isVisitor = !inject(LoginService).isLoggedIn();
  /**
   * `requireSync` makes `toSignal` throw if the state has no value on subscription, so the
   * template need not handle undefined. The field must stay below `saving`, as fields are
   * initialised in order.
   */
  protected readonly action = toSignal(this.saving.state, { requireSync: true });
  /**
   * `read` takes the text out of the model and `send` turns it into the change. Spaces around it
   * are cut off on the way out: "  Booth 4 " is sent as "Booth 4", and a note of nothing but
   * spaces as an empty text.
   */
  protected readonly form = new RecordForm({
    note: { read: ({ note }: Pick<FavoriteNoteModel, 'note'>) => note, send: (note: string) => ({ note: note.trim() }) },
  });

  /**
   * Notes that are not known are held back, so that a failed or pending read is not taken for an
   * empty note. `takeUntilDestroyed` without an argument needs the injection context of the
   * constructor.
   */
  constructor() {
    this.notes
      .of(this.data.id)
      .pipe(filter(isNoteKnown), takeUntilDestroyed())
      // That of a visitor is on the device: the form need not read it again before it is saved.
      .subscribe((model) => this.form.follow(this.isVisitor ? { note: model.note } : model));
  }

  /**
   * Both the button of the dialog and a submit of the form itself end up here, and the latter does
   * not pass through `canSubmit`. Hence the check for changes is made again.
   */
  protected save(): void {
    if (!this.form.group.dirty) return;
    this.saving.run(() => this.form.save((changes) => this.notes.change(this.data.id, changes)), {
      done: () => this.dialog.close(),
    });
  }
}
