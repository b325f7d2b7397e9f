/*
 * Decides what the first screen offers, from the edition, the deployment's override for it, the
 * page that the user wanted and the camera. `view` puts these together for the template, and
 * `handle` takes the event of a pressed button and opens the screen or provider that it stands
 * for. The edition and its override are read once, while the wanted page is looked up whenever the
 * view is built and the user's link when a button is pressed.
 */
import { inject, Injectable, Injector, signal } from '@angular/core';
import { CameraService } from '@core/config/camera.service';
import { DEPLOYMENT } from '@core/config/deployment';
import { loginProviders, LoginVia } from '@core/session/login-via.api';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { EMPTY, map, type Observable, startWith } from 'rxjs';
import { SigninStore } from '../signin-store';
import { providerLabel } from '../widgets/provider-label';

export interface TicketMenuView {
  /** The logo of a branded edition. */
  readonly logo?: { readonly url: string; readonly size: string };
  readonly background?: string;
  readonly help?: string;
  /** The first is the main one. */
  readonly buttons: readonly TicketMenuButton[];
  readonly canSignUp: boolean;
}

interface TicketMenuButton {
  readonly label: string;
  readonly event: TicketMenuEvent;
}

/**
 * Only the login with a provider carries data, so that the button itself holds what is needed to
 * start it.
 */
export type TicketMenuEvent =
  | { readonly type: 'JOIN' | 'SCAN_CODE' | 'LOGIN' | 'SIGN_UP' }
  | { readonly type: 'LOGIN_OAUTH'; readonly loginVia: LoginVia; readonly orgId?: string };

@Injectable()
export class TicketMenuViewModel {
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly injector = inject(Injector);
  private readonly providers = loginProviders(inject(DEPLOYMENT));
  private readonly store = inject(SigninStore);
  private readonly wanted = inject(WantedPlaceService);
  // The edition stays the same until the next page load.
  private readonly edition = inject(WhitelabelConfigService);
  private readonly whitelabel = this.edition.whitelabel;
  private readonly override = this.edition.signinOverride.ticketMenu ?? {};

  private readonly opened = signal<TicketMenuEvent | undefined>(undefined);

  /** What was pressed, until its screen has come. */
  readonly opening = this.opened.asReadonly();

  /**
   * The camera is asked only if the override wants a code button. The view begins without that
   * button, so that there is a value at once, and is built again when the camera service responds.
   */
  readonly view: Observable<TicketMenuView> = (this.override.codeButton ? inject(CameraService).hasCamera : EMPTY).pipe(
    startWith(false),
    map((hasCodeButton) => ({
      logo: this.whitelabel?.logo ? { url: this.whitelabel.logo, size: this.override.headerLogo?.size ?? '150px' } : undefined,
      background: this.whitelabel?.headerBackground,
      help: this.help(),
      buttons: [...this.mainButtons(), hasCodeButton && codeButton].filter((it) => !!it),
      canSignUp: this.edition.canRegister,
    })),
  );

  async handle(event: TicketMenuEvent): Promise<void> {
    this.opened.set(event);
    try {
      await this.open(event);
    } finally {
      // Also after a failure, or the button would stay marked as pressed; the error still reaches
      // the caller.
      this.opened.set(undefined);
    }
  }

  private open(event: TicketMenuEvent): Promise<void> {
    switch (event.type) {
      case 'JOIN':
        return this.routes.gotoSearchTicketEmail();
      case 'SCAN_CODE':
        return this.routes.gotoCodeScanner();
      case 'LOGIN':
        return this.routes.gotoLoginEmail();
      case 'SIGN_UP':
        return this.routes.gotoRegisterEmail(undefined, this.store.currentUser.hyperlink);
      case 'LOGIN_OAUTH':
        return this.loginOAuth(event.loginVia, event.orgId);
    }
  }

  private async loginOAuth(loginVia: LoginVia, orgId?: string): Promise<void> {
    // Loaded on the first press, so the service cannot be a field. It comes from the injector,
    // because `inject` no longer works after an `await`.
    const { OAuthLoginService } = await import('@core/session/o-auth-login.service');
    await this.injector.get(OAuthLoginService).loginVia(loginVia, orgId, this.store.currentUser.hyperlink);
  }

  private help(): string | undefined {
    // Comes before the wanted page: a closed event needs its own explanation, even if a page is
    // remembered as well.
    if (this.wanted.isClosed)
      return $localize`:@@start.closed_to_visitors:This event is no longer open to visitors without an account. If you take part in it, please log in.`;
    if (this.wanted.place) return $localize`:@@start.login_first:Log in to open the page you wanted to see.`;
    // The edition's help counts only if the override leaves its own undefined.
    const { loginHelp = this.whitelabel?.loginHelp } = this.override;
    // A text is shown as it is, and undefined means no help; an object asks for the translated
    // standard text below.
    if (typeof loginHelp !== 'object') return loginHelp;
    return $localize`:@@login_signin_lib.ticket_menu.alternative_option.title:Please check your email for your personalized login link into the digital platform. Alternatively, if you already have an account you can log in with the button below.`;
  }

  /** Somebody who has to log in first finds that first. */
  private mainButtons(): readonly (TicketMenuButton | undefined)[] {
    const [join, logins] = [this.joinButton(), [this.providerButton(), this.loginButton()]];
    // With a wanted page the order is provider, login, join; otherwise join comes first. Buttons
    // that do not apply are undefined here, and `view` filters them out.
    return this.wanted.place ? [...logins, join] : [join, ...logins];
  }

  private joinButton(): TicketMenuButton | undefined {
    const { joinButton } = this.override;
    // False removes the button, and a missing setting gives the standard one. An object turns it
    // into a login with the given provider, which drops out if that provider has no key.
    if (joinButton === false) return undefined;
    if (joinButton) return this.oAuthButton(joinButton.label, LoginVia.fromJson(joinButton.loginVia));
    return { label: $localize`:@@login_signin_lib.search_ticket_email.title:Join event or community`, event: { type: 'JOIN' } };
  }

  /** The button for the external provider that all users of the edition log in with. */
  private providerButton(): TicketMenuButton | undefined {
    if (!this.whitelabel) return undefined;
    const { loginVia, loginButton, loginOrgId } = this.whitelabel;
    // A button that the deployment defines for the provider wins as a whole: PIER shows "Members"
    // and leads to "club", even if the edition says "Staff" and "expo".
    const fixed = this.providers.get(loginVia)?.button;
    if (fixed) return this.oAuthButton(fixed.label, loginVia, fixed.orgId);
    return this.oAuthButton(loginButton || providerLabel(this.whitelabel), loginVia, loginOrgId);
  }

  private loginButton(): TicketMenuButton {
    return { label: this.override.loginButton?.label ?? $localize`:@@start.login:Log in`, event: { type: 'LOGIN' } };
  }

  private oAuthButton(label: string, loginVia: LoginVia, orgId?: string): TicketMenuButton | undefined {
    // A provider without a key cannot be used, and neither can one that is not known here. The
    // callers need no check of their own, also when the edition names no provider.
    return this.providers.get(loginVia)?.key ? { label, event: { type: 'LOGIN_OAUTH', loginVia, orgId } } : undefined;
  }
}

/**
 * Stands outside the class, so every view holds the same event object, and comparing it with
 * `opening` still works after the view was built again.
 */
const codeButton: TicketMenuButton = {
  label: $localize`:@@login_signin_lib.scan:Scan QR code`,
  event: { type: 'SCAN_CODE' },
};
