/*
 * Shows one form that serves both sign-up and login. A valid change of the address goes to the
 * view model, which has the account info renewed; `isRegistered` in the view then decides whether
 * a submit means LOGIN or REGISTER. The form owns the text being typed, and the view supplies only
 * its start value.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { emailValidator } from '@core/forms/email-address';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { filter } from 'rxjs';
import { EmailFieldComponent } from '../widgets/email-field.component';
import { OnboardOrgHelpComponent } from '../widgets/org-help.component';
import { newPasswordControl, PasswordFieldComponent } from '../widgets/password-field.component';
import { TermsAndConditionsComponent } from '@navigation/layouts/terms-and-conditions.component';
import { RegisterPasswordViewModel } from './register-password.view-model';

@Component({
  selector: 'kiv-login-signin-lib-register-password-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    OnboardOrgHelpComponent,
    EmailFieldComponent,
    MatButton,
    PasswordFieldComponent,
    ReactiveFormsModule,
    StartFrameComponent,
    TermsAndConditionsComponent,
  ],
  providers: [RegisterPasswordViewModel],
  templateUrl: './register-password.component.html',
})
export class RegisterPasswordViewComponent {
  protected readonly viewModel = inject(RegisterPasswordViewModel);
  /**
   * `requireSync` throws if the view has no value on subscription. In return `form` below can read
   * the address while the fields are being initialised, so this field has to stay above it.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  protected readonly form = new FormGroup({
    email: new FormControl(this.view().email, { nonNullable: true, validators: [Validators.required, emailValidator] }),
    password: newPasswordControl(),
  });

  constructor() {
    const { email } = this.form.controls;
    // Angular settles a control's validity before it emits the value, so the filter judges the new
    // text and not the previous one. `takeUntilDestroyed()` without an argument needs an injection
    // context, hence the constructor.
    email.valueChanges
      .pipe(
        filter(() => email.valid),
        takeUntilDestroyed(),
      )
      .subscribe((value) => this.viewModel.handle({ type: 'EMAIL_CHANGED', email: value }));
  }

  protected submit(): void {
    this.form.markAllAsTouched();
    const { isRegistered } = this.view();
    // A login needs only a valid address, so the password field is ignored here: a registered
    // address with an unusable password still sends LOGIN. With an invalid address the second
    // condition fails too, and nothing is sent.
    if (isRegistered && this.form.controls.email.valid) this.viewModel.handle({ type: 'LOGIN', email: this.form.controls.email.value });
    else if (this.form.valid) this.viewModel.handle({ type: 'REGISTER', ...this.form.getRawValue() });
  }
}
