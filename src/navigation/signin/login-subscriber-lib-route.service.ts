import { inject, Injectable } from '@angular/core';
import type { Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { LoginSigninLibRouteService } from './login-signin-lib-route.service';

/** Lets users into events that keep their content for subscribers or ticket holders. */
@Injectable({ providedIn: 'root' })
export class LoginSubscriberLibRouteService {
  private readonly signin = inject(LoginSigninLibRouteService);

  /** Asks for the e-mail address of the subscription or ticket. `hyperlink` is opened after the login. */
  async gotoSubscriberEmail(_orgId: string, hyperlink: Hyperlink): Promise<void> {
    await this.signin.gotoLoginEmail(undefined, hyperlink);
  }
}
