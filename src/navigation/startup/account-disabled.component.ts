/*
 * Shows a notice with the user's address, a mail link to the support and a logout button.
 * AccountDisabledService also creates it by hand, outside any route, and puts it at the front of
 * the body while the page is hidden.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ConfigService } from '@core/config/config.service';
import { LoginService } from '@core/session/login.service';
import { LogoutActionService } from '@core/session/logout-action.service';
import { OpenedPlaceService } from '../guards/opened-place.service';
import { LogoutGuardService } from '../history/logout-guard.service';
import { StartFrameComponent } from '../layouts/start-frame.component';

/** The only screen that the user of a disabled account sees. */
@Component({
  selector: 'kiv-account-disabled',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, StartFrameComponent],
  template: `
    <kiv-start-frame>
      <h1 i18n="@@startup.account_disabled.title">Your account is disabled</h1>
      <p i18n="@@startup.account_disabled.text">
        {{ email }} cannot be used at the moment. If you think that this is a mistake, please write to
        <a [href]="'mailto:' + supportEmail">{{ supportEmail }}</a>.
      </p>
      <button matButton="filled" class="mv-large" (click)="logOut()" i18n="@@start.logout">Log out</button>
    </kiv-start-frame>
  `,
  styles: '.mv-large { margin-top: 24px; }',
})
export class AccountDisabledComponent {
  private readonly logout = inject(LogoutActionService);
  private readonly logoutGuard = inject(LogoutGuardService);
  private readonly opened = inject(OpenedPlaceService);
  /**
   * Read once when the component is created, so the notice keeps naming the same account even if
   * the session changes while it is shown.
   */
  protected readonly email = inject(LoginService).email();
  protected readonly supportEmail = inject(ConfigService).supportEmail;

  protected async logOut(): Promise<void> {
    // Read before the guard is awaited, so that the guard and the logout get the same place. If
    // the guard says no, nothing happens and the notice stays.
    const place = this.opened.forNextUser;
    if (await this.logoutGuard.mayLogOut(place)) this.logout.logout(place);
  }
}
