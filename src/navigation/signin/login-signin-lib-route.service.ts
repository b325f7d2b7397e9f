import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { Params, Router } from '@angular/router';
import { Hyperlink, toBase64Url } from '@core/hyperlinks/hyperlink.api';
import { CompositeId } from '@core/ids/composite-id';
import { Locale } from '@core/locale/locale.api';

/** Opens the screens of the sign-in. Values that are not part of the path are passed as query parameters. */
@Injectable({ providedIn: 'root' })
export class LoginSigninLibRouteService {
  private readonly location = inject(Location);
  private readonly router = inject(Router);

  gotoTicketMenu(hyperlink?: Hyperlink): Promise<boolean> {
    return this.go(['ticket/menu'], { hyperlink });
  }

  gotoLoginEmail(email?: string, hyperlink?: Hyperlink, locale?: Locale): Promise<boolean> {
    return this.go(['login/email'], { email, hyperlink, locale: Locale.toOptionalJson(locale) });
  }

  /** Without an e-mail address the user types it on that screen. */
  gotoLoginPassword(email?: string, hyperlink?: Hyperlink): Promise<boolean> {
    return this.go(email ? ['login/password', email] : ['login/password'], { hyperlink });
  }

  gotoLoginFixed(email: string, hyperlink?: Hyperlink): Promise<boolean> {
    return this.go(['login/fixed', email], { hyperlink });
  }

  gotoRegisterEmail(email?: string, hyperlink?: Hyperlink): Promise<boolean> {
    return this.go(['register/email'], { email, hyperlink });
  }

  /** The e-mail address is the one that `SigninStore` knows. */
  gotoRegisterPassword(hyperlink?: Hyperlink): Promise<boolean> {
    return this.go(['register/password'], { hyperlink });
  }

  gotoRegisterFixedEmail(email: string, hyperlink?: Hyperlink): Promise<boolean> {
    return this.go(['register/fixed', email], { hyperlink });
  }

  gotoClaimAdditionalTicket({ token }: Hyperlink): Promise<boolean> {
    return this.go(['ticket/claim', token]);
  }

  gotoSendLoginLink(email?: string, hyperlink?: Hyperlink): Promise<boolean> {
    return this.go(['login-link/send'], { email, hyperlink });
  }

  gotoResendLoginLink(email: string, hyperlink?: Hyperlink): Promise<boolean> {
    return this.go(['login-link/resend', email], { hyperlink });
  }

  gotoResendPasswordReset(email: string): Promise<boolean> {
    return this.go(['password-reset/resend', email]);
  }

  gotoPasswordReset({ token }: Hyperlink): Promise<boolean> {
    return this.go(['password-reset/use', token]);
  }

  gotoSendEmailValidation(email: string, hyperlink?: Hyperlink): Promise<boolean> {
    return this.go(['email-validation/send', email], { hyperlink });
  }

  gotoEmailValidation({ token }: Hyperlink): Promise<boolean> {
    return this.go(['email-validation/use', token]);
  }

  gotoTicketStartNow(orgId: string, { token }: Hyperlink): Promise<boolean> {
    return this.go(['ticket/start-now', orgId, token]);
  }

  gotoSearchTicketEmail(): Promise<boolean> {
    return this.go(['ticket/email']);
  }

  gotoTicketEmail(hyperlink: Hyperlink): Promise<boolean> {
    return this.go(['ticket/email/select'], { hyperlink });
  }

  gotoSearchTicketCode(): Promise<boolean> {
    return this.go(['ticket/code']);
  }

  gotoSearchTicketResults(query: string, authLink?: Hyperlink): Promise<boolean> {
    return this.go(['ticket/result', toBase64Url(query)], { authLink });
  }

  gotoResendTicketValidationEmail(orgTicketId: CompositeId): Promise<boolean> {
    return this.go(['ticket/email/validate', toBase64Url(`${orgTicketId}`)]);
  }

  gotoResendTicketListEmail(email: string, nTickets: number): Promise<boolean> {
    return this.go(['ticket/email/list', email], { nTickets });
  }

  gotoSentPrimaryEmail(email: string, hyperlink?: Hyperlink): Promise<boolean> {
    return this.go(['primary-email/sent', email, ...(hyperlink ? [hyperlink.token] : [])]);
  }

  /** Only for devices with a camera. */
  gotoCodeScanner(): Promise<boolean> {
    return this.go(['scan']);
  }

  /** The path, and the segments that follow it. */
  private go(
    [path, ...segments]: readonly string[],
    query: Readonly<Record<string, string | number | Hyperlink | undefined>> = {},
  ): Promise<boolean> {
    const queryParams: Params = {};
    for (const [name, value] of Object.entries(query)) queryParams[name] = typeof value === 'object' ? value.token : value;
    // The empty URL only redirects here, so its history entry is replaced.
    const replaceUrl = !this.location.path();
    return this.router.navigate([`/ngx-signin/${path}`, ...segments], { queryParams, replaceUrl });
  }
}
