import { inject, Injectable } from '@angular/core';
import { LoginVia } from '@core/session/login-via.api';
import { OAuthLoginService } from '@core/session/o-auth-login.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { Observable, of } from 'rxjs';
import { SigninStore } from '../signin-store';

export interface TicketMenuView {
  /** Of a branded edition. */
  readonly logo?: string;
  readonly background?: string;
  readonly help?: string;
  /** The outside provider that everybody of the edition logs in with. */
  readonly provider?: { readonly label: string; readonly loginVia: LoginVia; readonly orgId?: string };
}

export type TicketMenuEvent =
  { readonly type: 'JOIN' | 'LOGIN' | 'SIGN_UP' } | { readonly type: 'LOGIN_OAUTH'; readonly loginVia: LoginVia; readonly orgId?: string };

@Injectable()
export class TicketMenuViewModel {
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly oAuth = inject(OAuthLoginService);
  private readonly store = inject(SigninStore);
  private readonly whitelabel = inject(WhitelabelConfigService).whitelabel;

  /** The edition stays the same until the next page load. */
  readonly view: Observable<TicketMenuView> = of({
    logo: this.whitelabel?.logo,
    background: this.whitelabel?.headerBackground,
    help: this.whitelabel?.loginHelp,
    provider: this.provider(),
  });

  handle(event: TicketMenuEvent): void {
    switch (event.type) {
      case 'JOIN':
        void this.routes.gotoSearchTicketEmail();
        return;
      case 'LOGIN':
        void this.routes.gotoLoginEmail();
        return;
      case 'SIGN_UP':
        void this.routes.gotoRegisterEmail(undefined, this.store.currentUser.hyperlink);
        return;
      case 'LOGIN_OAUTH':
        void this.oAuth.loginVia(event.loginVia, event.orgId);
        return;
    }
  }

  private provider(): TicketMenuView['provider'] {
    const { loginVia, loginButton, loginOrgId } = this.whitelabel ?? {};
    if (!loginVia || !this.oAuth.canLoginVia(loginVia)) return undefined;
    return { label: loginButton || $localize`:@@login-signin-lib.login:Login with mivora or social network`, loginVia, orgId: loginOrgId };
  }
}
