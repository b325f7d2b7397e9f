import { inject, Injectable } from '@angular/core';
import { LoginSigninLibRouteService } from '../signin/login-signin-lib-route.service';

/** Opens the home screen for users who are not logged in. */
@Injectable({ providedIn: 'root' })
export class LogoutHomeRouteService {
  private readonly signin = inject(LoginSigninLibRouteService);

  async goLogoutHome(): Promise<void> {
    await this.signin.gotoTicketMenu();
  }
}
