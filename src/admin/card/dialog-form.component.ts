import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatDialogActions, type MatDialogConfig, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { type Outcome, type Reactions, UserAction } from '@core/view-model/user-action';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { onDismissal } from '@ui-kit/dialogs/on-dismissal';
import { FormPromptService } from '@ui-kit/segmented-form/form-prompt.service';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { combineLatest, map, type Observable, switchMap } from 'rxjs';
import type { CardFieldDirective } from './card-field.directive';
import { CardFieldsComponent } from './card-fields.component';
import type { CardForm } from './card-form';
import { refusedChange } from './refused-change';
import { SaveCancelButtonsComponent } from './save-cancel-buttons.component';

/** For the `MatDialog` in which such a form opens. */
export const shortFormDialog: MatDialogConfig = {
  width: '600px',
  maxWidth: 'calc(100vw - 32px)',
  maxHeight: '90vh',
  panelClass: 'mv-console',
  autoFocus: 'dialog',
  closeOnNavigation: false, // the form closes the dialog itself, and asks first if there are unsaved changes
};

/** How far the organisers are with something that they decide on. */
export interface ReviewState {
  readonly label: string;
  readonly tone: TagComponent['tone'] extends () => infer T ? T : never;
}

export interface Decision<C> {
  readonly label: string;
  readonly isApproval: boolean;
  /** Sends the decision, with what was changed in the form. */
  readonly run: (changes: C) => Observable<Outcome>;
}

/**
 * The content of a dialog with a short form. It stays open, with all that was entered, until the backend has said yes; the dialog's result is
 * then true. The content stands above the fields; what is marked `dialogAction`, at the foot. Organisers can also decide on something there:
 * a decision is sent once, and a save after its failure decides nothing.
 */
@Component({
  selector: 'mv-dialog-form',
  imports: [
    CardFieldsComponent,
    CloseDialogButtonComponent,
    MatButton,
    MatDialogActions,
    MatDialogContent,
    MatDialogTitle,
    SaveCancelButtonsComponent,
    TagComponent,
  ],
  templateUrl: './dialog-form.component.html',
  styleUrl: './dialog-form.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DialogFormComponent<S, C> {
  readonly label = input.required<string>();
  readonly form = input.required<CardForm<S, C>>();
  readonly templates = input<readonly CardFieldDirective[]>([]);
  /** A new record is sent whole; otherwise only what has changed. */
  readonly isNew = input(false);
  /** Absent when there is nothing to change any more. */
  readonly save = input<(changes: C) => Observable<Outcome>>();
  /** In place of "Save". */
  readonly submitLabel = input<string>();
  readonly refused = input<Reactions['refused']>(refusedChange);
  /** A click outside does not close the dialog. */
  readonly isModal = input(false, { transform: booleanAttribute });
  readonly state = input<ReviewState>();
  readonly decisions = input<readonly Decision<C>[]>([]);

  protected readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  private readonly prompts = inject(FormPromptService);
  private readonly saving = new UserAction();

  protected readonly view = toSignal(
    combineLatest([this.saving.state, toObservable(this.form).pipe(switchMap((form) => form.edits.pipe(map(() => form))))]).pipe(
      map(([state, { group, isChanged }]) => ({
        ...state,
        isValid: !group.invalid,
        canSave: !group.invalid && (this.isNew() || isChanged),
      })),
    ),
  );

  constructor() {
    onDismissal(this.dialog, () => this.leave(), { byClickOutside: () => !this.isModal() });
  }

  protected submit(): void {
    const save = this.save();
    if (save && this.view()?.canSave) this.send(save);
  }

  protected decide({ run }: Decision<C>): void {
    if (this.view()?.isValid) this.send(run);
  }

  protected async leave(): Promise<void> {
    if (this.saving.inProgress) return;
    const form = this.form();
    const isTouched = !!this.save() && (form.isChanged || form.isBroken);
    const choice = isTouched ? await this.prompts.maybeDisplayUnsavedPrompt(form.group) : 'DISCARD';
    if (choice === 'SAVE') this.submit();
    else if (choice === 'DISCARD') this.dialog.close();
  }

  private send(run: Decision<C>['run']): void {
    const changes = this.isNew() ? this.form().all() : this.form().changes();
    this.saving.run(() => run(changes), { done: () => this.dialog.close(true), refused: this.refused() });
  }
}
