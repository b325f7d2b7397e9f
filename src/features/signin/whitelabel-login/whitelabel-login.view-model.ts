/*
 * Loads the agency named in the route and turns it into the state of its sign-in page. The agency
 * also sets the colour of the theme, which is given up when the view model is destroyed. Events go
 * the other way: `handle` passes them to the routes or the OAuth login and changes no state here.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import type { LoginVia } from '@core/session/login-via.api';
import { OAuthLoginService } from '@core/session/o-auth-login.service';
import { isHexColor } from '@core/values/colors';
import { injectScreen } from '@navigation/screens/inject-screen';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import type { WhitelabelModel } from '@repositories/whitelabel/whitelabel-model';
import { WhitelabelRepoService } from '@repositories/whitelabel/whitelabel-repo.service';
import { ThemeLibService } from '@ui-kit/theme/theme-lib.service';
import { map, type Observable, startWith, tap } from 'rxjs';
import { providerLabel } from '../widgets/provider-label';

interface ReadyView {
  readonly status: 'READY';
  readonly agency: Pick<
    WhitelabelModel,
    'name' | 'logo' | 'headerBackground' | 'loginHelp' | 'termsAndConditionsUrl' | 'privacyPolicyUrl' | 'appleStoreUrl' | 'googleStoreUrl'
  >;
  /** The agency's own provider, if it has one. */
  readonly provider?: { readonly label: string; readonly loginVia: LoginVia };
}

/**
 * `status` tells the cases apart. Only READY has an agency, so a reader has to check it first.
 */
export type WhitelabelLoginView = { readonly status: 'LOADING' | 'MISSING' | 'FAILED' } | ReadyView;

export type WhitelabelLoginEvent =
  { readonly type: 'LOGIN_EMAIL' | 'GO_TO_MENU' } | { readonly type: 'LOGIN_OAUTH'; readonly loginVia: LoginVia };

/** The sign-in page of an agency, in its colours. The app need not run as the agency's edition. */
@Injectable()
export class WhitelabelLoginViewModel {
  private readonly agencies = inject(WhitelabelRepoService);
  private readonly oAuth = inject(OAuthLoginService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly theme = inject(ThemeLibService);

  /**
   * The id is read once, on creation, so a later change of the route's parameter is not followed.
   * The colour is set in `tap` for each emitted value and each subscription.
   */
  readonly view: Observable<WhitelabelLoginView> = this.agencies.whitelabelModel(injectScreen().params.agencyId!, true).pipe(
    tap((agency) => void this.theme.override(colorOf(agency))),
    map((agency): WhitelabelLoginView => {
      if (!agency) return { status: 'LOADING' };
      // A network problem gives FAILED, any other agency that is not normal gives MISSING, so the
      // page can tell the two apart.
      if (!agency.isNormal()) return { status: agency.isSpecialNetwork() ? 'FAILED' : 'MISSING' };
      return { status: 'READY', agency, provider: this.providerOf(agency) };
    }),
    startWith({ status: 'LOADING' } as const),
  );

  constructor() {
    inject(DestroyRef).onDestroy(() => void this.theme.override());
  }

  handle(event: WhitelabelLoginEvent): void {
    switch (event.type) {
      case 'LOGIN_EMAIL':
        void this.routes.gotoLoginEmail();
        return;
      case 'LOGIN_OAUTH':
        void this.oAuth.loginVia(event.loginVia);
        return;
      case 'GO_TO_MENU':
        void this.routes.gotoTicketMenu();
        return;
    }
  }

  private providerOf(agency: WhitelabelModel): ReadyView['provider'] {
    const { loginVia, loginButton } = agency;
    if (!this.oAuth.canLoginVia(loginVia)) return undefined;
    // The agency's own text comes first, then that of the provider's button, then `providerLabel`.
    // Because of `||`, an empty `loginButton` counts as none.
    return { label: loginButton || (this.oAuth.providers.get(loginVia)?.button?.label ?? providerLabel(agency)), loginVia };
  }
}

/**
 * Returns `undefined` while there is no agency and for a colour that is missing or not
 * hexadecimal. `override` is then called as it is on destruction, without a colour.
 */
function colorOf(agency?: Pick<WhitelabelModel, 'primaryColor'>): { readonly color: string } | undefined {
  const color = agency?.primaryColor;
  return color && isHexColor(color) ? { color } : undefined;
}
