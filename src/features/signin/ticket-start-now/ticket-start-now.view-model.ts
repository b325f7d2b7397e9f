import { inject, Injectable } from '@angular/core';
import { HyperlinkError, invalidLink, linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { Hyperlink, HyperlinkAction } from '@core/hyperlinks/hyperlink.api';
import { LocaleService } from '@core/locale/locale.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { authApi, HyperlinkRegistrationReason } from '@core/session/auth.api';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { LoginActionService } from '@core/session/login-action.service';
import { LoginService } from '@core/session/login.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { LogoutHomeRouteService } from '@navigation/guards/logout-home-route.service';
import { OnboardLibRouteService } from '@navigation/onboarding/onboard-lib-route.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { TermsAndConditionsViewModel, TermsAndConditionsViewModelService } from '@repositories/org-text/terms-and-conditions.view-model';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, firstValueFrom, map, Observable, of, startWith } from 'rxjs';
import { SigninStore } from '../signin-store';
import { TicketView, ticketView } from '../tickets/ticket-view';

type Invite = Extract<HyperlinkAction, { readonly actionType: 'ORG_INVITE' }>;

export type TicketStartNowView =
  | { readonly status: 'LOADING' }
  | { readonly status: 'FAILED'; readonly error: string }
  | ({ readonly status: 'READY'; readonly ticket: TicketView; readonly termsAndConditions: TermsAndConditionsViewModel } & ActionState);

export interface TicketStartNowEvent {
  readonly type: 'START' | 'CANCEL';
}

/** Takes an invited user into the event, in as few steps as possible. */
@Injectable()
export class TicketStartNowViewModel {
  private readonly api = inject(HttpApiCallService);
  private readonly organizations = inject(OrganizationService);
  private readonly locales = inject(LocaleService);
  private readonly login = inject(LoginService);
  private readonly loginAction = inject(LoginActionService);
  private readonly redirect = inject(LoginActionRedirectService);
  private readonly onboarding = inject(OnboardLibRouteService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly logoutHome = inject(LogoutHomeRouteService);
  private readonly terms = inject(TermsAndConditionsViewModelService);
  private readonly hyperlink = inject(SigninStore).currentUser.hyperlink;

  private readonly starting = new UserAction();
  readonly view: Observable<TicketStartNowView> = this.show().pipe(startWith({ status: 'LOADING' } as const));

  handle({ type }: TicketStartNowEvent): void {
    switch (type) {
      case 'START':
        this.starting.run(() => this.start());
        return;
      case 'CANCEL':
        void this.logoutHome.goLogoutHome();
        return;
    }
  }

  private show(): Observable<TicketStartNowView> {
    const { action, token } = this.hyperlink ?? {};
    if (action?.actionType !== 'ORG_INVITE') return of({ status: 'FAILED', error: invalidLink });
    const { orgId, ownerEmail: email } = action;
    return combineLatest([this.organizations.authorized({ hyperlink: token }), of(orgId).pipe(this.terms.view), this.starting.state]).pipe(
      map(([reply, termsAndConditions, starting]) => {
        if (!reply.success) return { status: 'FAILED', error: linkErrorText(reply) };
        const ticket = ticketView({ email }, reply.organization, this.locales.acceptLanguage());
        return { status: 'READY', ticket, termsAndConditions, ...starting };
      }),
    );
  }

  private start(): Promise<string | undefined> {
    return this.goOn(this.hyperlink!).catch((error) => {
      if (error instanceof HyperlinkError) return error.message;
      throw error;
    });
  }

  /** Opens the next screen, or returns an error text. */
  private async goOn(hyperlink: Hyperlink): Promise<string | undefined> {
    const { orgId, ownerEmail: email } = hyperlink.action as Invite;
    if (this.login.isLoggedIn()) await this.onboarding.gotoStartJoinOrgAuth(orgId, { orgId, hyperlink: hyperlink.token });
    else if (!email) await this.routes.gotoTicketEmail(hyperlink);
    else {
      const info = await firstValueFrom(this.api.post(authApi.info, { email, accountId: null }));
      if (!info.success) return linkErrorText(info);
      if (info.isRegistered) await this.routes.gotoLoginEmail(email, hyperlink);
      else if (hyperlink.to === email) return this.register(hyperlink);
      else await this.routes.gotoRegisterEmail(email, hyperlink);
    }
    return undefined;
  }

  /** A link that was e-mailed to the user creates the account, without a password. */
  private async register({ token }: Hyperlink): Promise<string | undefined> {
    const reply = await firstValueFrom(this.api.post(authApi.registerHyperlink, { hyperlink: token, ...this.loginAction.client() }));
    if (!reply.success) return registrationErrorText(reply);
    this.redirect.redirectAfterLogin(await this.loginAction.useLoginData(reply));
    return undefined;
  }
}

function registrationErrorText(reply: { readonly reason?: string; readonly message?: string }): string {
  switch (reply.reason) {
    case HyperlinkRegistrationReason.EMAIL_EXISTS:
      return $localize`:@@signin_lib.ticket.error.email_exists:Account exists already`;
    case HyperlinkRegistrationReason.RATE_LIMIT_EXCEEDED:
      return $localize`:@@signin_lib.ticket.error.rate_limit:Rate limit exceeded, please try again later`;
    default:
      return linkErrorText(reply);
  }
}
