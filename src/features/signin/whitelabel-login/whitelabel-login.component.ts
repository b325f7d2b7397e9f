/*
 * Hosts the sign-in page of an agency, with its state in the signal `view`. The view model is
 * provided here, so it ends with the page and then gives up the agency's colour.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { ExternalLinkDirective } from '@core/links/external-link.directive';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { WhitelabelLoginViewModel } from './whitelabel-login.view-model';

@Component({
  selector: 'kiv-login-signin-lib-whitelabel-login',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ExternalLinkDirective, MatButton, MatProgressSpinner, StartFrameComponent],
  providers: [WhitelabelLoginViewModel],
  templateUrl: './whitelabel-login.component.html',
  styleUrl: './whitelabel-login.component.scss',
})
export class WhitelabelLoginViewComponent {
  protected readonly viewModel = inject(WhitelabelLoginViewModel);
  /**
   * `requireSync` works because the stream begins with LOADING through `startWith`; without a
   * first value `toSignal` would throw.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
}
