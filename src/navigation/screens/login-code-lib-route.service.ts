import { inject, Injectable } from '@angular/core';
import { LoginSigninLibRouteService } from '../signin/login-signin-lib-route.service';

/** Lets users join one more event. */
@Injectable({ providedIn: 'root' })
export class LoginCodeLibRouteService {
  private readonly signin = inject(LoginSigninLibRouteService);

  async gotoAddCode(): Promise<void> {
    await this.signin.gotoSearchTicketCode();
  }
}
