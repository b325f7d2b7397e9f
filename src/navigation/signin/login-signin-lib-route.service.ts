import { Location } from '@angular/common';
import { inject, Injectable, Injector } from '@angular/core';
import type { Hyperlink, SigninAction } from '@core/hyperlinks/hyperlink.api';
import type { CompositeId } from '@core/ids/composite-id';
import { Locale } from '@core/locale/locale.api';
import { VisitService } from '@core/session/visit.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { ScreenService } from '../screens/screen.service';
import type { SigninParams, SigninPath } from '../states/state-params';

/** The menu with which the app starts when nobody is logged in. */
export const SIGNIN_START = 'ngx-signin-start';

type Value = string | number | Hyperlink | undefined;

/** From these, the user may go on to an account, but does not need to. */
const notices: readonly SigninPath[] = ['ticket/result/:query', 'ticket/start-now/:orgId/:hyperlink', 'link-expired/:actionType/:email'];

interface WantedLogin {
  /** Where the login leads to, as the part of a URL after "#": by default back to this screen. */
  readonly place?: string;
  readonly email?: string;
  readonly hyperlink?: Hyperlink;
  /** Called once it is known whose the entries of an earlier visit are. Whether the user goes on. */
  readonly isReady?: () => Promise<boolean>;
}

/** Opens the screens of the sign-in, by the paths under which `signin.screens.ts` lists them. */
@Injectable({ providedIn: 'root' })
export class LoginSigninLibRouteService {
  private readonly location = inject(Location);
  private readonly screens = inject(ScreenService);
  private readonly wanted = inject(WantedPlaceService);
  private readonly visits = inject(VisitService);
  private readonly injector = inject(Injector);

  gotoTicketMenu(hyperlink?: Hyperlink): Promise<void> {
    return this.enter(SIGNIN_START, { hyperlink });
  }

  /** For everything outside the sign-in that needs a login. */
  async askForLogin({ place, email, hyperlink, isReady }: WantedLogin = {}): Promise<void> {
    if (place) this.wanted.remember(place);
    else this.wanted.rememberScreen(this.location.path());
    if (isReady && !((await this.mayGoOn(hyperlink?.token)) && (await isReady()))) return;
    await this.gotoLoginEmail(email, hyperlink);
  }

  gotoLoginEmail(email?: string, hyperlink?: Hyperlink, locale?: Locale): Promise<void> {
    return this.go('login/email', { email, hyperlink, locale: Locale.toOptionalJson(locale) });
  }

  /** Without an e-mail address the user types it on that screen. */
  gotoLoginPassword(email?: string, hyperlink?: Hyperlink): Promise<void> {
    return this.go(email ? 'login/password/:email' : 'login/password', { email, hyperlink });
  }

  gotoLoginFixed(email: string, hyperlink?: Hyperlink): Promise<void> {
    return this.go('login/fixed/:email', { email, hyperlink });
  }

  gotoRegisterEmail(email?: string, hyperlink?: Hyperlink): Promise<void> {
    return this.go('register/email', { email, hyperlink });
  }

  /** The e-mail address is the one that `SigninStore` knows. */
  gotoRegisterPassword(hyperlink?: Hyperlink): Promise<void> {
    return this.go('register/password', { hyperlink });
  }

  gotoRegisterFixedEmail(email: string, hyperlink?: Hyperlink): Promise<void> {
    return this.go('register/fixed/:email', { email, hyperlink });
  }

  gotoClaimAdditionalTicket(hyperlink: Hyperlink): Promise<void> {
    return this.go('ticket/claim/:hyperlink', { hyperlink });
  }

  gotoSendLoginLink(email?: string, hyperlink?: Hyperlink): Promise<void> {
    return this.go('login-link/send', { email, hyperlink });
  }

  gotoResendLoginLink(email: string, hyperlink?: Hyperlink): Promise<void> {
    return this.go('login-link/resend/:email', { email, hyperlink });
  }

  gotoResendPasswordReset(email: string): Promise<void> {
    return this.go('password-reset/resend/:email', { email });
  }

  gotoPasswordReset(hyperlink: Hyperlink): Promise<void> {
    return this.go('password-reset/use/:hyperlink', { hyperlink });
  }

  gotoSendEmailValidation(email: string, hyperlink?: Hyperlink): Promise<void> {
    return this.go('email-validation/send/:email', { email, hyperlink });
  }

  gotoEmailValidation(hyperlink: Hyperlink): Promise<void> {
    return this.go('email-validation/use/:hyperlink', { hyperlink });
  }

  /** Offers a new link, in place of one that no longer works. `next` is the link that would have opened after it. */
  gotoExpiredLink({ actionType, email }: SigninAction, next?: Hyperlink): Promise<void> {
    this.location.replaceState('/');
    return this.go('link-expired/:actionType/:email', { actionType, email, hyperlink: next });
  }

  gotoTicketStartNow(orgId: string, hyperlink: Hyperlink): Promise<void> {
    return this.go('ticket/start-now/:orgId/:hyperlink', { orgId, hyperlink });
  }

  gotoSearchTicketEmail(): Promise<void> {
    return this.go('ticket/email', {});
  }

  gotoTicketEmail(hyperlink: Hyperlink): Promise<void> {
    return this.go('ticket/email/select', { hyperlink });
  }

  gotoSearchTicketCode(): Promise<void> {
    return this.go('ticket/code', {});
  }

  gotoSearchTicketResults(query: string, authLink?: Hyperlink): Promise<void> {
    return this.go('ticket/result/:query', { query, authLink });
  }

  gotoResendTicketValidationEmail(orgTicketId: CompositeId): Promise<void> {
    return this.go('ticket/email/validate/:orgTicketId', { orgTicketId: `${orgTicketId}` });
  }

  gotoResendTicketListEmail(email: string, nTickets: number): Promise<void> {
    return this.go('ticket/email/list/:email', { email, nTickets });
  }

  gotoSentPrimaryEmail(email: string, hyperlink?: Hyperlink): Promise<void> {
    return this.go(hyperlink ? 'primary-email/sent/:email/:hyperlink' : 'primary-email/sent/:email', { email, hyperlink });
  }

  /** Only for devices with a camera. */
  gotoCodeScanner(): Promise<void> {
    return this.go('scan', {});
  }

  private go<Path extends SigninPath>(path: Path, params: SigninParams<Path, Value>): Promise<void> {
    return this.enter(`ngx-signin.${path}`, params, notices.includes(path));
  }

  private async enter(state: string, params: Readonly<Record<string, Value>>, isNotice = false): Promise<void> {
    const texts = Object.entries(params).map(([name, value]) => [name, typeof value === 'object' ? value.token : value]);
    if (!isNotice && !(await this.mayGoOn(Object.fromEntries(texts).hyperlink))) return;
    // The empty URL only redirects here, so its history entry is replaced.
    const location = this.location.path() ? true : 'replace';
    await this.screens.enter(state, Object.fromEntries(texts), { inherit: false, location });
  }

  /** `hyperlink` is the token of the link that opens after the login. */
  private async mayGoOn(hyperlink: string | undefined): Promise<boolean> {
    if (!this.wanted.isFromScreen || !(this.visits.isUnsure || this.visits.hasChanges)) return true;
    const { EarlierVisitQuestionService } = await import('./earlier-visit-question.service');
    const form = `/ngx-signin/login/email${hyperlink ? `?hyperlink=${hyperlink}` : ''}`; // without an address that somebody else has typed
    return this.injector.get(EarlierVisitQuestionService).mayGoOn(form);
  }
}
