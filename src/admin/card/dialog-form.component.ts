import { LiveAnnouncer } from '@angular/cdk/a11y';
import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, inject, Injector, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatDialogRef } from '@angular/material/dialog';
import { type Outcome, type Reactions, UserAction } from '@core/view-model/user-action';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { type DialogOptions, DialogService } from '@ui-kit/dialogs/dialog.service';
import { leadToErrors } from '@ui-kit/segmented-form/form-errors';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { combineLatest, map, type Observable, switchMap } from 'rxjs';
import type { CardFieldDirective } from './card-field.directive';
import { CardFieldsComponent } from './card-fields.component';
import { refusedForm } from './refused-change';
import type { CardForm } from './settings-card';

/** For the dialog in which such a form opens. */
export const shortFormDialog: DialogOptions = { panelClass: 'mv-console' };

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
  imports: [CardFieldsComponent, DialogComponent, MatButton, TagComponent],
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
  /** In place of "Save", for a form that does more. */
  readonly submitLabel = input<string>();
  readonly refused = input<Reactions['refused']>((refusal) => refusedForm(this.form())(refusal));
  readonly unsure = input<Reactions['unsure']>();
  readonly state = input<ReviewState>();
  readonly decisions = input<readonly Decision<C>[]>([]);

  private readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  private readonly dialogs = inject(DialogService);
  private readonly announcer = inject(LiveAnnouncer);
  private readonly saving = new UserAction();
  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly saveLabel = $localize`:@@button.save:Save`;
  protected readonly view = toSignal(
    combineLatest([this.saving.state, toObservable(this.form).pipe(switchMap((form) => form.edits.pipe(map(() => form))))]).pipe(
      map(([state, { group }]) => ({ ...state, isValid: !group.invalid, canSubmit: this.isNew() || group.dirty })),
    ),
  );

  constructor() {
    const offered = this.dialogs.offerToSave({
      element: this.element,
      canSave: () => (this.submitLabel() ? undefined : !!this.view()?.isValid),
      save: () => {
        this.submit();
        return this.saving.ended();
      },
      stay: () => this.view()?.isValid || this.showErrors(),
    });
    inject(DestroyRef).onDestroy(offered);
  }

  protected submit(): void {
    const save = this.save();
    if (save && this.view()?.canSubmit) this.send(save);
  }

  protected send(run: Decision<C>['run']): void {
    const form = this.form();
    if (form.group.invalid) return this.showErrors();
    this.saving.run(() => form.save((changes) => run(this.isNew() ? form.all() : changes)), {
      done: () => {
        this.dialog.close(true);
        void this.announcer.announce($localize`:@@settings_lib.saved:Saved`);
      },
      refused: this.refused(),
      unsure: this.unsure(),
    });
  }

  private showErrors(): void {
    leadToErrors(this.form().group, this.element, this.injector);
  }
}
