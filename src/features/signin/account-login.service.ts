import { inject, Injectable } from '@angular/core';
import type { AuthInfo } from '@core/session/auth.api';
import { LoginVia } from '@core/session/login-via.api';
import { OAuthLoginService } from '@core/session/o-auth-login.service';
import type { Outcome } from '@core/view-model/user-action';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { firstValueFrom } from 'rxjs';
import { LoginLinkService } from './login-link.service';
import { SigninStore } from './signin-store';

type Account = Extract<AuthInfo, { readonly isRegistered: true }>;

/** For users who register with an e-mail address that already has an account: logs in with that account's login method. */
@Injectable({ providedIn: 'root' })
export class AccountLoginService {
  private readonly links = inject(LoginLinkService);
  private readonly oAuth = inject(OAuthLoginService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly store = inject(SigninStore);

  /** The label of the button that either registers or logs in. */
  buttonLabel(info: AuthInfo | undefined): string {
    if (!info?.isRegistered) return $localize`:@@signin_lib.register_password.button:Sign up`;
    const provider = this.oAuth.providers.get(LoginVia.fromJson(info.loginVia));
    return provider?.key
      ? $localize`:@@login_signin_lib.register_password.login_via:Social login via ${provider.name}:name:`
      : $localize`:@@login:Login`;
  }

  /** Opens the next screen, or returns an error text. */
  async login(email: string, account: Account): Promise<Outcome> {
    const { hyperlink } = this.store.currentUser;
    const loginVia = LoginVia.fromJson(account.loginVia);
    if (this.oAuth.canLoginVia(loginVia)) await this.oAuth.loginVia(loginVia, undefined, hyperlink);
    else if (account.isPasswordEnabled) await this.routes.gotoLoginFixed(email, hyperlink);
    else return firstValueFrom(this.links.send(email));
    return undefined;
  }
}
