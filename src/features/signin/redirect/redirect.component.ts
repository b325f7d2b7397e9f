/*
 * Shows a spinner for a moment and then leaves by itself, to a place that depends on whether the
 * user is logged in. The constructor starts the timer, and `goOn` does the rest once it fires.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { log } from '@core/log/logger';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { LoginService } from '@core/session/login.service';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { LogoutHomeRouteService } from '@navigation/guards/logout-home-route.service';
import { LoginBackRouteService } from '@navigation/signin/login-back-route.service';
import { timer } from 'rxjs';

/** Redirects into the app, or to the logged-out start screen. */
@Component({
  selector: 'kiv-login-signin-lib-redirect-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatProgressSpinner, StartFrameComponent],
  template: `
    <kiv-start-frame>
      <mat-spinner diameter="64" aria-label="Loading" i18n-aria-label="@@login_signin_lib.loading" />
    </kiv-start-frame>
  `,
  styles: 'mat-spinner { margin: auto; }',
})
export class SigninRedirectViewComponent {
  private readonly back = inject(LoginBackRouteService);
  private readonly login = inject(LoginService);
  private readonly redirect = inject(LoginActionRedirectService);
  private readonly logoutHome = inject(LogoutHomeRouteService);

  constructor() {
    // Waits 250 ms. If the screen is destroyed before that, the subscription ends and no redirect
    // happens. `goOn` is asynchronous, so a failure has to be caught and logged here, or it would
    // be an unhandled rejection.
    timer(250)
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.goOn().catch((error) => log.error('cannot leave the redirect:', error)));
  }

  private async goOn(): Promise<void> {
    // Comes before either navigation, while this screen is still the current state.
    this.back.doNotGoBackToCurrentState();
    // No link is passed on here, unlike on the screens that know which one the user came with.
    if (this.login.isLoggedIn()) this.redirect.redirectAfterLogin();
    else await this.logoutHome.goLogoutHome();
  }
}
