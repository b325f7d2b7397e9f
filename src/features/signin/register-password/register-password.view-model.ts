/*
 * Registers somebody with an e-mail address and a password, or logs them in when the address turns
 * out to have an account. REGISTER and LOGIN both run in the `submitting` action, so their
 * progress and errors reach `view` through one state, while EMAIL_CHANGED has the store look up
 * the new address. After a registration the session is stored first, and its extent decides
 * between entering and proving the address. If the answer is lost, a login with the same
 * credentials finds out what became of it.
 */
import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { Once } from '@core/requests/once';
import { loginRefusalWords } from '@core/requests/refusal';
import { authApi, type LoginData, LoginReason, RegistrationReason } from '@core/session/auth.api';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { LoginActionService } from '@core/session/login-action.service';
import { LoginService } from '@core/session/login.service';
import { type ActionState, type Outcome, UserAction } from '@core/view-model/user-action';
import { injectScreen } from '@navigation/screens/inject-screen';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import {
  type TermsAndConditionsViewModel,
  TermsAndConditionsViewModelService,
} from '@repositories/org-text/terms-and-conditions.view-model';
import { combineLatest, firstValueFrom, map, type Observable, of, switchMap } from 'rxjs';
import { AccountLoginService } from '../account-login.service';
import { SigninStore } from '../signin-store';

export interface RegisterPasswordView extends ActionState {
  readonly email: string;
  /** The address that the user was invited with. */
  readonly invitedEmail?: string;
  /** The link that the user came with is for this e-mail address only. */
  readonly isEmailFixed: boolean;
  /** The e-mail address has an account, so the user logs in instead. */
  readonly isRegistered: boolean;
  readonly buttonLabel: string;
  /** The terms of the event that the user is invited to. */
  readonly termsAndConditions: TermsAndConditionsViewModel;
}

/**
 * `password` exists on REGISTER alone, so `handle` has to narrow by `type` before reading it.
 */
export type RegisterPasswordEvent =
  | { readonly type: 'EMAIL_CHANGED' | 'LOGIN'; readonly email: string }
  | { readonly type: 'REGISTER'; readonly email: string; readonly password: string };

@Injectable()
export class RegisterPasswordViewModel {
  private readonly api = inject(HttpApiCallService);
  private readonly session = inject(LoginService);
  private readonly loginAction = inject(LoginActionService);
  private readonly redirect = inject(LoginActionRedirectService);
  private readonly accountLogin = inject(AccountLoginService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly store = inject(SigninStore);
  private readonly once = new Once();

  /**
   * Read once at creation. The view keeps this start value after EMAIL_CHANGED, because the form
   * holds the text being typed.
   */
  private readonly email = this.store.currentUser.email ?? this.store.invitedEmail ?? '';
  private readonly isEmailFixed = !!injectScreen().params.isEmailFixed;
  private readonly submitting = new UserAction();
  /**
   * Nothing is emitted until the action, the account info and the terms have each given a value.
   * The component demands a first view synchronously, so all three must do so on subscription. The
   * terms service's `view` is used as an operator that turns the organisation id into its terms.
   */
  readonly view: Observable<RegisterPasswordView> = combineLatest([
    this.submitting.state,
    this.store.authInfo,
    this.store.orgId.pipe(inject(TermsAndConditionsViewModelService).view),
  ]).pipe(
    map(([submitting, info, termsAndConditions]) => ({
      ...submitting,
      email: this.email,
      isEmailFixed: this.isEmailFixed,
      invitedEmail: this.store.invitedEmail,
      isRegistered: !!info?.isRegistered,
      buttonLabel: this.accountLogin.buttonLabel(info),
      termsAndConditions,
    })),
  );

  handle(event: RegisterPasswordEvent): void {
    switch (event.type) {
      case 'EMAIL_CHANGED':
        // The error belonged to the previous address and would otherwise stay beside the new one.
        this.submitting.clearError();
        this.store.authInfoEmail(event.email);
        return;
      case 'LOGIN':
        this.submitting.run(() => this.login(event.email));
        return;
      case 'REGISTER':
        this.register(event.email, event.password);
        return;
    }
  }

  /**
   * Checks the account info again when the action runs. Without an account it resolves to
   * undefined and starts no login.
   */
  private async login(email: string): Promise<Outcome> {
    const info = await firstValueFrom(this.store.authInfo);
    return info?.isRegistered ? this.accountLogin.login(email, info) : undefined;
  }

  private register(email: string, password: string): void {
    const register = () => {
      // Stands before the request, so that if it throws, nothing has been sent to the server yet.
      this.loginAction.checkStorage();
      const look = () => this.registered(email, password);
      return this.once.post(`${email} ${password}`, authApi.register, this.credentials(email, password), () => look);
    };
    this.submitting.run(register, {
      done: async (reply) => {
        // Has to finish before the next step: it yields the link to open and takes in the session
        // that `isLoginFull` then judges. A `PREAUTH` session is not full, so the user is sent to
        // prove the address and the link goes along.
        const hyperlink = await this.loginAction.useLoginData(reply);
        return this.session.isLoginFull()
          ? this.redirect.redirectAfterLogin(hyperlink)
          : this.routes.gotoSendEmailValidation(email, hyperlink);
      },
      refused: (reply) => {
        // The store hears of the reason before the error is shown. `credentials` reads the link
        // anew on each submit, so a link that the store has dropped is not sent again.
        this.store.forgetRefusedLink(reply.reason);
        return errorText(reply);
      },
    });
  }

  /** After a lost answer: what it would have been, if there is an account with this password now. */
  private registered(email: string, password: string): Observable<(LoginData & { readonly success: true }) | null | undefined> {
    // Gives one of three results: a success that stands in for the lost answer, null when this
    // registration surely did not happen, or undefined when that remains open.
    return this.api.post(authApi.login, this.credentials(email, password)).pipe(
      switchMap((reply) => {
        if (reply.success) return of(reply);
        // The account exists but may not log in yet. `authApi.pre` supplies a limited session for
        // it, and `email` is added to give the result the shape of login data.
        if (reply.reason === LoginReason.NOT_VALIDATED)
          return this.api.post(authApi.pre, { email }).pipe(map((session) => (session.success ? { ...session, email } : undefined)));
        // A wrong password counts as null too, since an account with another password did not come
        // from this request. Other reasons, such as a rate limit, prove nothing about the account
        // and give undefined.
        return of(reply.reason === LoginReason.NO_ACCOUNT || reply.reason === LoginReason.INVALID_PASSWORD ? null : undefined);
      }),
    );
  }

  /**
   * Shared by the registration and the look-up, so that both send the same data. The link is null
   * rather than undefined when there is none, because an undefined property would vanish from a
   * JSON body.
   */
  private credentials(email: string, password: string) {
    return { email, password, hyperlink: this.store.currentUser.hyperlink?.token ?? null, ...this.loginAction.client() };
  }
}

/**
 * Words the reasons that have a text of their own on this screen. The rest, including a failure
 * without a reason, go to `loginRefusalWords`: `{ message: 'Network connection failed; please
 * retry' }` comes out with that same message.
 */
function errorText(failure: { readonly reason?: RegistrationReason; readonly message?: string }): string {
  switch (failure.reason) {
    case RegistrationReason.INVALID_EMAIL:
      return $localize`:@@login_signin_lib.login_password.error.email:Email is invalid (this should never happen)`;
    case RegistrationReason.INVALID_PASSWORD:
      return $localize`:@@login_signin_lib.register_password.error.password:The password is too short`;
    case RegistrationReason.EMAIL_EXISTS:
      return $localize`:@@login_signin_lib.register_password.error.email_exists:There is already an account for this email`;
    case RegistrationReason.RATE_LIMIT_EXCEEDED:
      return $localize`:@@login_signin_lib.login_password.error.rate_limit:Too many unsuccessful login attempts, try again later`;
    default:
      return loginRefusalWords(failure);
  }
}
