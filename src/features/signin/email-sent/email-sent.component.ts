import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import type { Reply } from '@core/requests/call';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import type { Observable } from 'rxjs';
import { EmailSentViewModel } from './email-sent.view-model';

/**
 * The screen after an e-mail has been sent, which can send it again. Its content is the text.
 *
 *     <kiv-email-sent heading="We have sent you an email!" resendLabel="Resend magic link" [email]="email" [send]="send">
 *       Please click on the magic link …
 *     </kiv-email-sent>
 */
@Component({
  selector: 'kiv-email-sent',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, NgTemplateOutlet, StartFrameComponent],
  providers: [EmailSentViewModel],
  templateUrl: './email-sent.component.html',
  styleUrl: './email-sent.component.scss',
})
export class EmailSentComponent {
  readonly heading = input.required<string>();
  readonly resendLabel = input.required<string>();
  readonly email = input.required<string>();
  /** Sends the e-mail once more: `() => this.api.post(authApi.sendLoginLink, { email, hyperlink: null })`. */
  readonly send = input.required<() => Observable<Reply<object, string>>>();
  /** Offers to log in with a password even if no account with one is known. */
  readonly hasPassword = input(false, { transform: booleanAttribute });
  /** How long the button is disabled when the screen opens, and after each e-mail, in milliseconds. */
  readonly rest = input({ first: 0, then: 0 });

  /** False where it is the content of a dialog, or of a screen that has its frame. */
  readonly isFramed = input(true);

  protected readonly viewModel = inject(EmailSentViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  constructor() {
    this.viewModel.params.bind(() => ({ email: this.email(), send: this.send(), rest: this.rest() }));
  }
}
