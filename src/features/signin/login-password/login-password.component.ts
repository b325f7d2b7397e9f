/*
 * Shows the form for logging in with e-mail address and password, and hands a valid submission to
 * the view model. The component provides that view model itself, so each instance of the screen
 * starts with fresh state. The first view prefills the address, and later views leave the form's
 * controls alone.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { EmailFieldComponent } from '../widgets/email-field.component';
import { OnboardOrgHelpComponent } from '../widgets/org-help.component';
import { OrComponent } from '../widgets/or.component';
import { PasswordFieldComponent } from '../widgets/password-field.component';
import { SocialLoginComponent } from '../widgets/social-login.component';
import { LoginPasswordViewModel } from './login-password.view-model';

@Component({
  selector: 'kiv-login-signin-lib-login-password-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    OnboardOrgHelpComponent,
    EmailFieldComponent,
    MatButton,
    OrComponent,
    PasswordFieldComponent,
    ReactiveFormsModule,
    SocialLoginComponent,
    StartFrameComponent,
  ],
  providers: [LoginPasswordViewModel],
  templateUrl: './login-password.component.html',
  styleUrl: './login-password.component.scss',
})
export class LoginPasswordViewComponent {
  protected readonly viewModel = inject(LoginPasswordViewModel);
  /**
   * With `requireSync`, a view has to be there on subscription, or `toSignal` throws. This field
   * must stay above `form`, whose initializer already reads it.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  protected readonly form = new FormGroup({
    email: new FormControl(this.view().email, { nonNullable: true, validators: [Validators.required, Validators.email] }),
    password: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });

  protected submit(): void {
    // Lets fields that the user has not visited show their errors as well.
    this.form.markAllAsTouched();
    // The raw value holds `email` and `password`, which together with the type make up the whole
    // LOGIN event.
    if (this.form.valid) this.viewModel.handle({ type: 'LOGIN', ...this.form.getRawValue() });
  }
}
