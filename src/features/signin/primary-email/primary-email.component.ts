/*
 * Lets the user enter a primary e-mail address and reports both typing and submitting to the view
 * model. The view may arrive late, so the form starts empty and is filled in once there is an
 * address. What a submission does is the view's current choice, which comes back as the type of
 * the event.
 */
import { ChangeDetectionStrategy, Component, effect, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { emailValidator } from '@core/forms/email-address';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { EmailFieldComponent } from '../widgets/email-field.component';
import { type PrimaryEmailView, PrimaryEmailViewModel } from './primary-email.view-model';

@Component({
  selector: 'kiv-login-signin-lib-primary-email-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmailFieldComponent, MatButton, MatProgressSpinner, ReactiveFormsModule, StartFrameComponent],
  providers: [PrimaryEmailViewModel],
  templateUrl: './primary-email.component.html',
  styles: 'mat-spinner { margin: 32px auto; }',
})
export class PrimaryEmailViewComponent {
  protected readonly viewModel = inject(PrimaryEmailViewModel);
  /**
   * Undefined until the account is known, hence no `requireSync` here.
   */
  protected readonly view = toSignal(this.viewModel.view);

  protected readonly form = new FormGroup({
    email: new FormControl('', { nonNullable: true, validators: [Validators.required, emailValidator] }),
  });

  constructor() {
    const { email } = this.form.controls;
    effect(() => {
      // Setting the value in code leaves the control pristine, so later views can still fill it;
      // the first typed character ends that. Without `emitEvent: false` the filling would be
      // reported as typing.
      if (email.pristine) email.setValue(this.view()?.email ?? '', { emitEvent: false });
    });
    // Each edit goes to the view model, which works out the choice anew.
    email.valueChanges.pipe(takeUntilDestroyed()).subscribe((it) => this.viewModel.handle({ type: 'TYPE', email: it }));
  }

  protected submit(choice: PrimaryEmailView['choice']): void {
    this.form.markAllAsTouched();
    // With the choice 'ADD', for example, the event is { type: 'ADD', email } with the address as
    // typed.
    if (this.form.valid) this.viewModel.handle({ type: choice, email: this.form.controls.email.value });
  }
}
