/*
 * Offers two ways on: the filled button loads the root again with the current account, the other
 * goes to the ticket menu. Neither logs anybody out in this component.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ReloadService } from '@core/session/reload.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';

/** Lets a logged-in user continue with that account, or choose another. */
@Component({
  selector: 'kiv-login-widget-lib-onboard-continue-as',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  template: `
    <p i18n="@@login_lib.onboard.continue_as.header">Log in with the data used during registration.</p>
    @if (account(); as it) {
      <button matButton="filled" class="mv-large" type="button" (click)="reload.loadRoot()">
        <ng-container i18n="@@login_lib.onboard.continue_as.text">Continue as</ng-container>
        {{ it.firstName && it.lastName ? it.firstName + ' ' + it.lastName : it.email }}
      </button>
    }
    <button matButton type="button" (click)="routes.gotoTicketMenu()" i18n="@@login_lib.onboard.continue_as.switch_account">
      Switch Account
    </button>
  `,
  styles: ':host { display: grid; gap: 12px; }',
})
export class ContinueAsComponent {
  /**
   * Without an account only the button for continuing is left out; the text and the way to another
   * account stay. The name needs both parts: with the first name "Ada" and no last name, the
   * button shows the e-mail address.
   */
  readonly account = input<{ readonly firstName?: string; readonly lastName?: string; readonly email: string }>();

  /**
   * Both services are protected rather than private because the template calls them directly.
   */
  protected readonly reload = inject(ReloadService);
  protected readonly routes = inject(LoginSigninLibRouteService);
}
