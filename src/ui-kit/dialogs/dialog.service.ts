import { ESCAPE, hasModifierKey } from '@angular/cdk/keycodes';
import type { ComponentType } from '@angular/cdk/portal';
import { ApplicationRef, inject, Injectable } from '@angular/core';
import { MatDialog, type MatDialogConfig, type MatDialogRef } from '@angular/material/dialog';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { isBack } from '@core/leaving/back.service';
import { giveUp, isUnanswered, typedFields } from '@core/leaving/typed-text';
import { filter, firstValueFrom, merge, tap } from 'rxjs';
import { GenericDialogComponent, type GenericDialogOptions } from './generic-dialog.component';
import { OpenOverlays } from './open-overlays';

/**
 * For a question, a short form, a long one, one that grows and shrinks under the user's hands and so keeps its height, and what needs the
 * whole window.
 */
export type DialogSize = 'small' | 'medium' | 'large' | 'steady' | 'window';

const sizes: Record<DialogSize, Pick<MatDialogConfig, 'width' | 'height'>> = {
  small: { width: '390px' },
  medium: { width: '640px' },
  large: { width: '880px' },
  steady: { width: '880px', height: 'min(840px, 100dvh - 32px)' },
  window: { width: '100vw', height: '100dvh' },
};

const covers = {
  true: { height: '100dvh', panelClass: 'mv-full-screen' },
  BOTTOM: { maxHeight: 'calc(100dvh - 48px)', position: { bottom: '0' }, panelClass: 'mv-bottom-sheet' },
};

export interface DialogOptions<D = unknown> extends Pick<
  MatDialogConfig<D>,
  | 'ariaDescribedBy'
  | 'ariaLabel'
  | 'ariaLabelledBy'
  | 'autoFocus'
  | 'backdropClass'
  | 'closeOnNavigation'
  | 'data'
  | 'id'
  | 'injector'
  | 'maxHeight'
  | 'panelClass'
  | 'position'
  | 'role'
> {
  readonly size?: DialogSize;
  /** Escape and a click outside do not close it. Back does. CLICKS: Escape does, too. */
  readonly isModal?: boolean | 'CLICKS';
  /** On phones it has no margin. BOTTOM: it is a sheet at the bottom of the screen, as high as its content. */
  readonly coversPhone?: boolean | 'BOTTOM';
}

/** A form that can save what was typed in it when the user leaves. */
export interface SavingForm {
  readonly element: Element;
  /**
   * False while there are errors. Undefined if its button says more than "Save", as it then sends, publishes or approves something: nobody
   * does that by leaving.
   */
  canSave(): boolean | undefined;
  /** Returns whether it worked, and the user can go on to where they wanted. */
  save(): Promise<boolean>;
  /** The user goes on editing. */
  stay?(): void;
}

/**
 * Opens a component in a dialog. Whichever way the user leaves it, by Escape, Back, a click outside, Cancel or a link, they are asked first
 * if something that they typed would be lost. The component frames its content with `<mv-dialog>`, and calls `close` of its `MatDialogRef`
 * once all is saved.
 */
@Injectable({ providedIn: 'root' })
export class DialogService {
  private readonly dialogs = inject(MatDialog);
  private readonly device = inject(DeviceDetectService);
  private readonly app = inject(ApplicationRef);
  private readonly forms = new Set<SavingForm>();
  private readonly leavings = new WeakMap<object, () => unknown>();
  private question?: Promise<boolean>;

  constructor() {
    inject(OpenOverlays);
  }

  open<C, R = unknown, D = unknown>(
    component: ComponentType<C>,
    {
      size = 'medium',
      maxHeight = 'calc(100dvh - 32px)',
      autoFocus = 'dialog',
      isModal,
      coversPhone,
      panelClass = [],
      ...config
    }: DialogOptions<D> = {},
  ): MatDialogRef<C, R> {
    const cover = this.device.isPhone && coversPhone && covers[`${coversPhone}`];
    const dialog = this.dialogs.open<C, D, R>(component, {
      autoFocus: this.device.hasScreenKeyboard && autoFocus !== '[type=submit]' ? 'dialog' : autoFocus, // a field would open the keyboard
      enterAnimationDuration: 320,
      exitAnimationDuration: 200,
      ...config,
      ...(cover
        ? { width: '100vw', maxWidth: '100vw', ...cover, panelClass: [cover.panelClass].concat(panelClass) }
        : { ...sizes[size], maxWidth: 'calc(100vw - 32px)', maxHeight, panelClass }),
      disableClose: true, // it is closed below
    });
    const escapes = dialog.keydownEvents().pipe(
      filter(
        (event) => event.keyCode === ESCAPE && !event.defaultPrevented && !hasModifierKey(event) && (isModal !== true || isBack(event)),
      ),
      tap((event) => event.preventDefault()),
    );
    const clicksOutside = dialog.backdropClick().pipe(filter(() => !isModal));
    merge(escapes, clicksOutside).subscribe(() => void this.leave(dialog));
    return dialog;
  }

  /** What the dialog's own Cancel and close buttons do. It stays open while an action runs. */
  async leave<R>(dialog: MatDialogRef<unknown, R>, result?: R): Promise<void> {
    const leave = this.leavings.get(dialog);
    if (leave) return void leave();
    const element = document.getElementById(dialog.id);
    if (!element?.querySelector('button[aria-busy=true]') && (await this.mayClose(element!))) dialog.close(result);
  }

  /** For a dialog that has to do something else when the user leaves it, such as to return a result. */
  onLeave(dialog: MatDialogRef<unknown>, leave: () => unknown): void {
    this.leavings.set(dialog, leave);
  }

  /** Lets the question before a loss offer to save. Returns a function that ends it. */
  offerToSave(form: SavingForm): () => void {
    this.forms.add(form);
    return () => void this.forms.delete(form);
  }

  /** For the end of a form. Asks if something that was typed in it would be lost. */
  mayClose(form: Element): Promise<boolean> {
    this.app.tick(); // marks the field that has been typed into just now
    return this.mayLose(typedFields(form));
  }

  /**
   * Asks whether the content of these fields may be lost, for each form. Resolves to true as well when it has been saved. Who asks while a
   * question is open waits for its answer.
   */
  async mayLose(fields: readonly Element[]): Promise<boolean> {
    if (!fields.length) return true; // so that the question itself can be closed
    while (this.question) if (!(await this.question)) return false;
    const typed = typedFields();
    this.question = this.askFor(fields.filter((it) => typed.includes(it))).finally(() => (this.question = undefined));
    return this.question;
  }

  private async askFor(fields: readonly Element[]): Promise<boolean> {
    if (!fields.length) return true;
    const form = [...this.forms].find(({ element }) => element.contains(fields.at(-1)!));
    const own = fields.filter((it) => !form || form.element.contains(it));
    const choice = await this.ask(form?.canSave(), isUnanswered(own));
    if (choice === 'DISCARD') giveUp(own);
    else if (choice !== 'SAVE' || !(await form!.save())) {
      form?.stay?.();
      return false;
    }
    return this.askFor(form ? fields.filter((it) => !form.element.contains(it)) : []);
  }

  private async ask(canSave: boolean | undefined, isUnanswered: boolean): Promise<'DISCARD' | 'SAVE' | 'RETURN' | '' | undefined> {
    const discard = { label: $localize`:@@org_admin.unsaved_prompt.discard:Discard`, action: 'DISCARD' } as const;
    const data: GenericDialogOptions<'DISCARD' | 'SAVE' | 'RETURN'> = {
      title: $localize`:@@org_admin.unsaved_prompt.title:You have changed content of this form`,
      closeButton: true,
      ...(canSave
        ? {
            cancelButton: { label: $localize`:@@cancel:Cancel`, action: 'RETURN' },
            otherButton: discard,
            text: $localize`:@@org_admin.unsaved_prompt.valid.message:Do you want to save your changes before leaving?`,
            submitButton: { label: $localize`:@@org_admin.unsaved_prompt.save:Save`, action: 'SAVE' },
          }
        : {
            cancelButton: discard,
            text:
              canSave === false
                ? $localize`:@@org_admin.unsaved_prompt.invalid.message:Your changes cannot be saved due to form errors. Would you like to continue editing or discard your entry?`
                : $localize`:@@unsaved_prompt.message:Your changes are not saved yet. Would you like to continue editing or discard them?`,
            textTone: 'warning',
            submitButton: { label: $localize`:@@org_admin.unsaved_prompt.edit:Edit`, action: 'RETURN' },
          }),
      ...(isUnanswered && {
        text: $localize`:@@unsaved_prompt.unanswered:An attempt to save or send this has not been answered, so it may have worked. If you discard your entry, please check before you do it again.`,
        textTone: 'warning',
      }),
    };
    const question = this.open<unknown, 'DISCARD' | 'SAVE' | 'RETURN' | ''>(GenericDialogComponent, {
      size: 'small',
      autoFocus: '[type=submit]',
      data,
    });
    return firstValueFrom(question.afterClosed());
  }
}
