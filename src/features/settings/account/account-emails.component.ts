/*
 * Connects the form for a new address and the list of existing ones with their view model. A valid
 * address goes out as an `ADD` event; once the view reports in `sentTo` that a link is on its way,
 * the form is emptied for the next one.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { emailValidator } from '@core/forms/email-address';
import { forgetFilledIn, forgetUndone } from '@core/forms/forget-undone';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { AccountEmailsViewModel } from './account-emails.view-model';

/** The e-mail addresses of the account: the one to log in with, and others that reach it, too. */
@Component({
  selector: 'kiv-account-emails',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatButton, MatIcon, MatIconButton, ReactiveFormsModule, TagComponent],
  providers: [AccountEmailsViewModel],
  templateUrl: './account-emails.component.html',
  styleUrls: ['../settings-page.scss', '../field-form.scss', './account-emails.component.scss'],
})
export class AccountEmailsComponent {
  protected readonly viewModel = inject(AccountEmailsViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly forgetFilledIn = forgetFilledIn;
  protected readonly form = new FormGroup({
    email: new FormControl('', { nonNullable: true, validators: [Validators.required, emailValidator] }),
  });
  /** An address can be valid, and still be refused by the backend. */
  protected readonly errorState = {
    // A refusal counts even in an untouched field. A malformed address counts after the field was
    // touched, and an empty one is not marked at all.
    isErrorState: () => !!this.view().adding.error || (this.form.controls.email.touched && this.form.controls.email.hasError('email')),
  };

  constructor() {
    forgetUndone(this.form.controls.email);
    // Narrows the view to this one value. If the effect read the whole view, each change of it
    // while `sentTo` is set would reset the form and wipe what the user is typing.
    const sentTo = computed(() => this.view().sentTo);
    effect(() => sentTo() && this.form.reset());
  }

  protected add(): void {
    if (this.form.valid) this.viewModel.handle({ type: 'ADD', email: this.form.getRawValue().email });
  }
}
