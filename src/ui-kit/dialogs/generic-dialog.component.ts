import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, signal, type TemplateRef } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { FormGroup } from '@angular/forms';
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
import { type Reactions, type Run, UserAction } from '@core/view-model/user-action';
import { RenderedMarkdownComponent } from '../markdown/rendered-markdown.component';
import type { Observable } from 'rxjs';
import { CloseDialogButtonComponent } from './close-dialog-button.component';

export interface GenericDialogButton<Action = unknown> {
  readonly label: string;
  /** The dialog's result when this button closes it. */
  readonly action?: Action;
}

export interface GenericDialogSubmitButton<Action = unknown> extends GenericDialogButton<Action>, Pick<Reactions, 'refused' | 'unsure'> {
  /** Shown in red, for destructive actions. */
  readonly kind?: 'danger';
  /** What the button does before the dialog closes. When it fails, the dialog says why and stays open, with all that was typed. */
  readonly run?: Run;
}

export interface GenericDialogOptions<Action = unknown> {
  readonly title?: string;
  /** Markup is sanitised. Until a text is there that comes later, the submit button is locked. */
  readonly text?: string | { readonly html: string } | Promise<string>;
  readonly textTone?: 'warning';
  readonly iconName?: string;
  /** Also lets Escape and a click outside close the dialog. */
  readonly closeButton?: boolean;
  readonly cancelButton?: GenericDialogButton<Action>;
  /** A second way to go on, between the two. */
  readonly otherButton?: GenericDialogButton<Action>;
  readonly submitButton?: GenericDialogSubmitButton<Action>;
  /** Shown between the text and the buttons. Gets `form` as its implicit value, and the entries of `context`. */
  readonly template?: TemplateRef<unknown>;
  /** While this form is invalid, the submit button shows its errors instead of submitting. */
  readonly form?: FormGroup;
  readonly context?: Readonly<Record<string, unknown>>;
  /** Closes the dialog, but asks first if that would lose what was typed. */
  readonly leave?: (result?: Action | '') => void;
  /** Emits when what the dialog says is no longer true, which closes it. */
  readonly isOver?: Observable<unknown>;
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
  private readonly submitting = new UserAction();
  private readonly reading = new UserAction();

  protected readonly options = inject<GenericDialogOptions<Action>>(MAT_DIALOG_DATA);
  protected readonly isLate = this.options.text instanceof Promise;
  protected readonly text = signal(typeof this.options.text === 'string' ? this.options.text : undefined);
  protected readonly markup =
    typeof this.options.text === 'object' && 'html' in this.options.text ? FormattedText.fromHtml(this.options.text.html) : undefined;
  protected readonly textId = `${this.dialogRef.id}-text`;
  protected readonly templateContext = { $implicit: this.options.form, ...this.options.context };
  protected readonly state = toSignal(this.submitting.state, { requireSync: true });
  protected readonly textState = toSignal(this.reading.state, { requireSync: true });
  protected readonly isLocked = computed(() => this.isLate && this.text() === undefined);

  constructor() {
    const { text } = this.options;
    if (text instanceof Promise) this.reading.run(async () => this.text.set(await text));
  }

  protected close(result?: Action | ''): void {
    if (this.options.leave) this.options.leave(result);
    else this.dialogRef.close(result);
  }

  protected submit({ action, run, ...reactions }: GenericDialogSubmitButton<Action>): void {
    if (this.dialogRef.getState() !== MatDialogState.OPEN || this.isLocked()) return;
    if (this.options.form?.invalid) return this.options.form.markAllAsTouched();
    const done = () => this.dialogRef.close(action);
    if (run) this.submitting.run(run, { ...reactions, done });
    else done();
  }
}
