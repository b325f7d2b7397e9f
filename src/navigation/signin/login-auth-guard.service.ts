import { inject, Injectable } from '@angular/core';
import { LoginService } from '@core/session/login.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { lastValueFrom } from 'rxjs';
import { LoginSigninLibRouteService } from './login-signin-lib-route.service';

@Injectable({ providedIn: 'root' })
export class LoginAuthGuardService {
  private readonly login = inject(LoginService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly routes = inject(LoginSigninLibRouteService);

  /** For screens that need an account: tells users without one, and leads them to the login. */
  async mustBeLoggedIn(): Promise<void> {
    if (this.login.isLoggedIn()) return;
    const dialog = this.dialogs.open({
      title: $localize`:@@login_widget_lib.auth_guard.title:Login Required`,
      text: $localize`:@@login_widget_lib.auth_guard.text:You must be logged in to see this page.`,
      iconName: 'kiv-symbol-exclamation',
      submitButton: { label: $localize`:@@program_lib.enrollment_confirmation.capacity.ok:OK` },
      closeOnNavigation: false,
    });
    await lastValueFrom(dialog, { defaultValue: undefined });
    await this.routes.askForLogin();
  }
}
