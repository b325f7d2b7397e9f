/*
 * Shows the form for a new password and passes a valid one to the view model, which belongs to
 * this instance of the screen. Whether a password can be set at all is decided there, and reaches
 * the template through the `view` signal.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { newPasswordControl, PasswordFieldComponent } from '../widgets/password-field.component';
import { PasswordResetViewModel } from './password-reset.view-model';

@Component({
  selector: 'kiv-login-signin-lib-password-reset-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, PasswordFieldComponent, ReactiveFormsModule, StartFrameComponent],
  providers: [PasswordResetViewModel],
  templateUrl: './password-reset.component.html',
})
export class PasswordResetViewComponent {
  protected readonly viewModel = inject(PasswordResetViewModel);
  /**
   * The view model has to emit on subscription, or `toSignal` throws here.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  /**
   * The control brings its own validation rules, so none are added here.
   */
  protected readonly form = new FormGroup({ password: newPasswordControl() });

  protected submit(): void {
    // An invalid password sends nothing. The key `password` of the form has to match the field of
    // the event, because the raw value is spread into it.
    if (this.form.valid) this.viewModel.handle({ type: 'CHANGE_PASSWORD', ...this.form.getRawValue() });
  }
}
