import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatDialogActions, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { type Outcome, type Reactions, UserAction } from '@core/view-model/user-action';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { onDismissal } from '@ui-kit/dialogs/on-dismissal';
import { FormPromptService } from '@ui-kit/segmented-form/form-prompt.service';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { combineLatest, map, type Observable, switchMap } from 'rxjs';
import type { CardFieldDirective } from '../../card/card-field.directive';
import { CardFieldsComponent } from '../../card/card-fields.component';
import type { CardForm } from '../../card/card-form';
import { refusedChange } from '../../card/refused-change';
import { SaveCancelButtonsComponent } from '../../card/save-cancel-buttons.component';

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
 * The content of a dialog in which organisers decide on something and can change it. A decision is sent once: after a failure the dialog stays
 * open with all that was entered, and a later save decides nothing. The content stands above the fields; what is marked `reviewAction`, at the
 * foot.
 */
@Component({
  selector: 'mv-review-form',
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
  templateUrl: './review-form.component.html',
  styleUrl: './review-form.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReviewFormComponent<S, C> {
  readonly label = input.required<string>();
  readonly state = input.required<ReviewState>();
  readonly decisions = input.required<readonly Decision<C>[]>();
  readonly form = input.required<CardForm<S, C>>();
  readonly templates = input<readonly CardFieldDirective[]>([]);
  /** Absent when there is nothing to change any more. */
  readonly save = input<(changes: C) => Observable<Outcome>>();
  readonly refused = input<Reactions['refused']>(refusedChange);

  protected readonly dialog = inject<MatDialogRef<unknown>>(MatDialogRef);
  private readonly prompts = inject(FormPromptService);
  private readonly saving = new UserAction();

  protected readonly view = toSignal(
    combineLatest([this.saving.state, toObservable(this.form).pipe(switchMap((form) => form.edits.pipe(map(() => form))))]).pipe(
      map(([state, { group, isChanged }]) => ({ ...state, isValid: !group.invalid, canSave: !group.invalid && isChanged })),
    ),
  );

  constructor() {
    onDismissal(this.dialog, () => this.leave());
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
    const changes = this.form().changes();
    this.saving.run(() => run(changes), { done: () => this.dialog.close(), refused: this.refused() });
  }
}
