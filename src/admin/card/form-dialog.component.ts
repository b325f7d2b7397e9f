import { ChangeDetectionStrategy, Component, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialog, MatDialogActions, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { type Outcome, UserAction } from '@core/view-model/user-action';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { onDismissal } from '@ui-kit/dialogs/on-dismissal';
import { FormPromptService } from '@ui-kit/segmented-form/form-prompt.service';
import { combineLatest, map, type Observable } from 'rxjs';
import type { CardFieldDirective } from './card-field.directive';
import { CardFieldsComponent } from './card-fields.component';
import { CardForm } from './card-form';
import { refusedChange } from './refused-change';
import { SaveCancelButtonsComponent } from './save-cancel-buttons.component';
import type { CardFields } from './settings-card';

/** A record that is created or changed in a dialog. Its fields are declared as those of a settings card. */
export interface FormDialog<S, C> {
  readonly title: string;
  readonly fields: CardFields<S, C>;
  /** For each `ownField`, from the template of the component that opens the dialog. */
  readonly templates?: readonly CardFieldDirective[];
  /** What the fields show: the record, or the defaults of a new one. */
  readonly from: S;
  /** A new record is sent whole; otherwise only what has changed. */
  readonly isNew: boolean;
  /** In place of "Save". */
  readonly submitLabel?: string;
  readonly save: (changes: C) => Observable<Outcome>;
}

@Component({
  selector: 'mv-form-dialog',
  imports: [
    CardFieldsComponent,
    CloseDialogButtonComponent,
    MatDialogActions,
    MatDialogContent,
    MatDialogTitle,
    SaveCancelButtonsComponent,
  ],
  template: `
    @let view = this.view();
    <h2 mat-dialog-title>{{ data.title }}</h2>
    <mat-dialog-content>
      <form (submit)="$event.preventDefault(); save()">
        <mv-card-fields isNarrow [form]="form" [templates]="data.templates ?? []" />
        <!-- The Enter key in a field submits the form. -->
        <button type="submit" hidden></button>
      </form>
    </mat-dialog-content>
    <!-- Outside of what scrolls, so that it is in view. -->
    @if (view?.error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
    <mat-dialog-actions>
      <form-grid-save-cancel-buttons
        [submitLabel]="data.submitLabel"
        [isCancelDisabled]="!!view?.inProgress"
        [isSubmitDisabled]="!view?.canSave"
        [inProgress]="!!view?.inProgress"
        (cancelClick)="dialog.close()"
        (submitClick)="save()"
      />
    </mat-dialog-actions>
    <mv-close-dialog-button (buttonClick)="leave()" />
  `,
  styles: `
    form {
      padding-top: var(--mv-2); /* for the focus ring of the first field */
    }

    mat-dialog-actions {
      padding-top: 20px;
      border-top: 1px solid var(--mv-line);
    }

    .mv-error-note {
      margin: var(--mv-4) var(--mv-5);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormDialogComponent<S, C> {
  protected readonly data = inject<FormDialog<S, C>>(MAT_DIALOG_DATA);
  protected readonly dialog = inject(MatDialogRef);
  private readonly prompts = inject(FormPromptService);
  private readonly saving = new UserAction();

  protected readonly form = new CardForm(this.data.fields, this.data.from);
  protected readonly view = toSignal(
    combineLatest([this.saving.state, this.form.edits]).pipe(
      map(([state]) => ({ ...state, canSave: this.form.group.valid && (this.data.isNew || this.form.isChanged) })),
    ),
  );

  constructor() {
    onDismissal(this.dialog, () => this.leave());
  }

  protected save(): void {
    if (!this.view()?.canSave) return;
    const changes = this.data.isNew ? this.form.all() : this.form.changes();
    this.saving.run(() => this.data.save(changes), { done: () => this.dialog.close(true), refused: refusedChange });
  }

  protected async leave(): Promise<void> {
    if (this.saving.inProgress) return;
    const choice = this.form.isChanged || this.form.isBroken ? await this.prompts.maybeDisplayUnsavedPrompt(this.form.group) : 'DISCARD';
    if (choice === 'SAVE') this.save();
    else if (choice === 'DISCARD') this.dialog.close();
  }
}

/** Opens the form of a record. It stays open until the backend has taken the changes, and then has the result true. */
@Injectable({ providedIn: 'root' })
export class FormDialogService {
  private readonly dialogs = inject(MatDialog);

  open<S, C>(form: FormDialog<S, C>): MatDialogRef<unknown, boolean> {
    return this.dialogs.open(FormDialogComponent, {
      data: form,
      width: '600px',
      maxWidth: 'calc(100vw - 32px)',
      maxHeight: '90vh',
      panelClass: 'mv-console',
      autoFocus: 'first-tabbable',
      closeOnNavigation: false,
    });
  }
}
