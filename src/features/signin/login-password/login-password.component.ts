import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { StartFrameComponent } from '@navigation/frames/start-frame.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { LoginPasswordViewModel } from './login-password.view-model';

@Component({
  selector: 'kiv-login-signin-lib-login-password-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatButton, MatIcon, MatIconButton, ReactiveFormsModule, StartFrameComponent],
  providers: [LoginPasswordViewModel],
  templateUrl: './login-password.component.html',
  styleUrl: './login-password.component.scss',
})
export class LoginPasswordViewComponent {
  protected readonly viewModel = inject(LoginPasswordViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly isPasswordVisible = signal(false);

  protected readonly form = new FormGroup({
    email: new FormControl(this.view().email, { nonNullable: true, validators: [Validators.required, Validators.email] }),
    password: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });

  protected submit(): void {
    this.form.markAllAsTouched();
    if (this.form.valid && !this.view().inProgress) this.viewModel.handle({ type: 'LOGIN', ...this.form.getRawValue() });
  }
}
