import { ChangeDetectionStrategy, Component, inject, Injectable } from '@angular/core';
import { MAT_DIALOG_DATA, type MatDialogRef } from '@angular/material/dialog';
import { RecordForm } from '@core/forms/record-form';
import type { Outcome, Reactions } from '@core/view-model/user-action';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import type { Observable } from 'rxjs';
import type { CardFieldDirective } from './card-field.directive';
import { DialogFormComponent, shortFormDialog } from './dialog-form.component';
import type { CardFields } from './settings-card';

/**
 * A record that is created or changed in a dialog. Its fields are declared as those of a settings card. A dialog that shows or does more has an
 * `mv-dialog-form`.
 */
export interface FormDialog<S, C> {
  readonly title: string;
  readonly fields: CardFields<S, C>;
  /** For each `ownField`, from the template of the component that opens the dialog. */
  readonly templates?: readonly CardFieldDirective[];
  /** What the fields show: the record, or the defaults of a new one. */
  readonly from: S;
  /** A new record is sent whole; otherwise only what has changed. */
  readonly isNew: boolean;
  /** In place of "Save", for a form that does more. */
  readonly submitLabel?: string;
  readonly save: (changes: C) => Observable<Outcome>;
  readonly unsure?: Reactions['unsure'];
}

@Component({
  selector: 'mv-form-dialog',
  imports: [DialogFormComponent],
  template: `
    <mv-dialog-form
      [label]="data.title"
      [form]="form"
      [templates]="data.templates ?? []"
      [isNew]="data.isNew"
      [submitLabel]="data.submitLabel"
      [save]="data.save"
      [unsure]="data.unsure"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormDialogComponent<S, C> {
  protected readonly data = inject<FormDialog<S, C>>(MAT_DIALOG_DATA);
  protected readonly form = new RecordForm(this.data.fields, this.data.from);
}

/** Opens the form of a record. It stays open until the backend has taken the changes, and then has the result true. */
@Injectable({ providedIn: 'root' })
export class FormDialogService {
  private readonly dialogs = inject(DialogService);

  open<S, C>(form: FormDialog<S, C>): MatDialogRef<unknown, boolean> {
    // Whoever makes something names it first, also below a switch.
    return this.dialogs.open(FormDialogComponent, { ...shortFormDialog, autoFocus: 'input', data: form });
  }
}
