/*
 * Asks for an e-mail address and passes it to the view model, which sends the login link. The view
 * model supplies the initial address and later the progress and errors; the form owns what the
 * user types.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { EmailFieldComponent } from '../widgets/email-field.component';
import { OnboardOrgHelpComponent } from '../widgets/org-help.component';
import { OrComponent } from '../widgets/or.component';
import { ScanButtonComponent } from '../widgets/scan-button.component';
import { SocialLoginComponent } from '../widgets/social-login.component';
import { LoginEmailViewModel } from './login-email.view-model';

@Component({
  selector: 'kiv-login-signin-lib-login-email-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    OnboardOrgHelpComponent,
    EmailFieldComponent,
    MatButton,
    OrComponent,
    ReactiveFormsModule,
    ScanButtonComponent,
    SocialLoginComponent,
    StartFrameComponent,
  ],
  providers: [LoginEmailViewModel],
  templateUrl: './login-email.component.html',
})
export class LoginEmailViewComponent {
  protected readonly viewModel = inject(LoginEmailViewModel);
  /**
   * Must stay above the form, whose initializer reads it. With requireSync the first view is
   * already there at that point.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  /**
   * Takes the address of the first view only, so later views do not overwrite the input. Both
   * validators are needed, because Validators.email accepts an empty field.
   */
  protected readonly form = new FormGroup({
    email: new FormControl(this.view().email, { nonNullable: true, validators: [Validators.required, Validators.email] }),
  });

  protected submit(): void {
    // Makes the field show its error even if the user submits without having touched it.
    this.form.markAllAsTouched();
    if (this.form.valid) this.viewModel.handle({ type: 'SEND_LINK', ...this.form.getRawValue() });
  }
}
