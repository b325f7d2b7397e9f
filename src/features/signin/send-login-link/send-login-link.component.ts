/*
 * Shows a form with one email field and passes a valid address to the view model, with the kind of
 * sending that was chosen. The view model is provided here, so each instance of the component has
 * its own.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { EmailFieldComponent } from '../widgets/email-field.component';
import { type SendLoginLinkEvent, SendLoginLinkViewModel } from './send-login-link.view-model';

@Component({
  selector: 'kiv-login-signin-lib-send-magic-link-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmailFieldComponent, MatButton, ReactiveFormsModule, StartFrameComponent],
  providers: [SendLoginLinkViewModel],
  templateUrl: './send-login-link.component.html',
  styles: '.title { margin-bottom: 8px; font: var(--mv-label); color: var(--mv-muted); }',
})
export class SendLoginLinkViewComponent {
  protected readonly viewModel = inject(SendLoginLinkViewModel);
  /**
   * The view has to emit on subscription, or toSignal throws. It must stay above the form, which
   * reads its first value from it.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  protected readonly form = new FormGroup({
    email: new FormControl(this.view().email, { nonNullable: true, validators: [Validators.required, Validators.email] }),
  });

  /**
   * Marking the field as touched makes its error show even if the user has never entered it.
   */
  protected submit(type: SendLoginLinkEvent['type']): void {
    this.form.markAllAsTouched();
    if (this.form.valid) this.viewModel.handle({ type, ...this.form.getRawValue() });
  }
}
