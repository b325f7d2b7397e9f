/*
 * Shows a spinner while a link that validates an e-mail address is being used, or the error in its
 * place. There is nothing to click: creating the view model starts the work, and the page follows
 * its `view`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { UseEmailValidationViewModel } from './use-email-validation.view-model';

@Component({
  selector: 'kiv-login-signin-lib-email-validation-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatProgressSpinner, StartFrameComponent],
  providers: [UseEmailValidationViewModel],
  template: `
    <kiv-start-frame form>
      @if (view().error; as error) {
        <h1>{{ error }}</h1>
      } @else {
        <h1 i18n="@@login_signin_lib.email_validation.title">Activating your account...</h1>
        <mat-spinner diameter="32" aria-label="Loading" i18n-aria-label="@@login_signin_lib.loading" />
      }
    </kiv-start-frame>
  `,
  styles: 'mat-spinner { margin-top: 24px; }',
})
export class UseEmailValidationViewComponent {
  /**
   * With `requireSync` the signal is never without a value, but `toSignal` throws if the view
   * model does not emit at once on subscription.
   */
  protected readonly view = toSignal(inject(UseEmailValidationViewModel).view, { requireSync: true });
}
