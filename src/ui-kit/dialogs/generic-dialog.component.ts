import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, ErrorHandler, inject, signal, TemplateRef } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import {
  MAT_DIALOG_DATA,
  MatDialogActions,
  MatDialogContent,
  MatDialogRef,
  MatDialogState,
  MatDialogTitle,
} from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { FormattedText } from '@core/values/formatted-text';
import { lastValueFrom, from, Observable } from 'rxjs';
import { RenderedMarkdownComponent } from '../markdown/rendered-markdown.component';
import { CloseDialogButtonComponent } from './close-dialog-button.component';

/** An action of a dialog or a form. It answers nothing when it worked, or in words why it did not. */
export type Run = () => Observable<string | void> | Promise<string | void>;

export interface GenericDialogButton<Action = unknown> {
  readonly label: string;
  /** The dialog's result when this button closes it. */
  readonly action?: Action;
}

export interface GenericDialogSubmitButton<Action = unknown> extends GenericDialogButton<Action> {
  /** Red, for what destroys something. */
  readonly kind?: 'danger';
  /** What the button does before the dialog closes. When it fails, the dialog says why and stays open, with all that was typed. */
  readonly run?: Run;
}

export interface GenericDialogOptions<Action = unknown> {
  readonly title?: string;
  /** Markup is sanitised. */
  readonly text?: string | { readonly html: string };
  readonly textTone?: 'warning';
  readonly iconName?: string;
  /** Also lets Escape and a click outside close the dialog. */
  readonly closeButton?: boolean;
  readonly cancelButton?: GenericDialogButton<Action>;
  readonly submitButton?: GenericDialogSubmitButton<Action>;
  /** Stands between the text and the buttons. Gets `form` as its implicit value, and the entries of `context`. */
  readonly template?: TemplateRef<unknown>;
  /** While it is invalid, the submit button shows its errors instead. */
  readonly form?: FormGroup;
  readonly context?: Readonly<Record<string, unknown>>;
}

export const somethingWentWrong = $localize`:@@notification_lib.error.popup.generic.title:We are sorry - something went wrong`;

/** Runs an action, and answers in words why it failed, if it did. */
export async function failureOf(run: Run, errorHandler: ErrorHandler): Promise<string | void> {
  try {
    return await lastValueFrom(from(run()), { defaultValue: undefined });
  } catch (error) {
    errorHandler.handleError(error);
    return somethingWentWrong;
  }
}

@Component({
  selector: 'kiv-generic-dialog',
  imports: [
    CloseDialogButtonComponent,
    MatButton,
    MatDialogActions,
    MatDialogContent,
    MatDialogTitle,
    MatIcon,
    NgTemplateOutlet,
    RenderedMarkdownComponent,
  ],
  templateUrl: './generic-dialog.component.html',
  styleUrl: './generic-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GenericDialogComponent<Action> {
  private readonly dialogRef = inject<MatDialogRef<unknown, Action | ''>>(MatDialogRef);
  private readonly errorHandler = inject(ErrorHandler);

  protected readonly options = inject<GenericDialogOptions<Action>>(MAT_DIALOG_DATA);
  protected readonly markup = typeof this.options.text === 'object' ? FormattedText.fromHtml(this.options.text.html) : undefined;
  protected readonly textId = `${this.dialogRef.id}-text`;
  protected readonly templateContext = { $implicit: this.options.form, ...this.options.context };
  protected readonly failure = signal<string | void>(undefined);
  /** The dialog cannot be closed meanwhile. */
  readonly isRunning = signal(false);

  protected close(result?: Action | ''): void {
    this.dialogRef.close(result);
  }

  protected async submit({ action, run }: GenericDialogSubmitButton<Action>): Promise<void> {
    if (this.isRunning() || this.dialogRef.getState() !== MatDialogState.OPEN) return;
    if (this.options.form?.invalid) return this.options.form.markAllAsTouched();
    if (run) {
      this.failure.set(undefined);
      this.isRunning.set(true);
      this.failure.set(await failureOf(run, this.errorHandler));
      this.isRunning.set(false);
    }
    if (!this.failure()) this.close(action);
  }
}
