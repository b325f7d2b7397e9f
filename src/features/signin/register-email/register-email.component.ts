/*
 * Shows the first step of registering, which asks for an e-mail address, and passes a valid one to
 * the view model. The address from the first view prefills the form. What happens after that is up
 * to the view model, which is provided anew for each instance of the screen.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { emailValidator } from '@core/forms/email-address';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { EmailFieldComponent } from '../widgets/email-field.component';
import { OnboardOrgHelpComponent } from '../widgets/org-help.component';
import { OrComponent } from '../widgets/or.component';
import { SocialLoginComponent } from '../widgets/social-login.component';
import { RegisterEmailViewModel } from './register-email.view-model';

@Component({
  selector: 'kiv-login-signin-lib-register-email-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    OnboardOrgHelpComponent,
    EmailFieldComponent,
    MatButton,
    OrComponent,
    ReactiveFormsModule,
    SocialLoginComponent,
    StartFrameComponent,
  ],
  providers: [RegisterEmailViewModel],
  templateUrl: './register-email.component.html',
})
export class RegisterEmailViewComponent {
  protected readonly viewModel = inject(RegisterEmailViewModel);
  /**
   * Has to be initialized before `form`, which reads the address from it. `toSignal` throws if the
   * view model does not emit on subscription.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  protected readonly form = new FormGroup({
    email: new FormControl(this.view().email, { nonNullable: true, validators: [Validators.required, emailValidator] }),
  });

  protected submit(): void {
    // Makes the error of an empty field appear even if the user submits without having visited it.
    this.form.markAllAsTouched();
    // The raw value is { email }, so spreading it completes the CONTINUE event.
    if (this.form.valid) this.viewModel.handle({ type: 'CONTINUE', ...this.form.getRawValue() });
  }
}
