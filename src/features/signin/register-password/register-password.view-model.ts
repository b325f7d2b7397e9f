import { inject, Injectable } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { authApi, RegistrationReason } from '@core/session/auth.api';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { LoginActionService } from '@core/session/login-action.service';
import { LoginService } from '@core/session/login.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { TermsAndConditionsViewModel, TermsAndConditionsViewModelService } from '@repositories/org-text/terms-and-conditions.view-model';
import { BehaviorSubject, combineLatest, firstValueFrom, map, Observable } from 'rxjs';
import { AccountLoginService } from '../account-login.service';
import { SigninStore } from '../signin-store';

interface State {
  readonly email: string;
  /** The link that the user came with is for this address only. */
  readonly isEmailFixed: boolean;
  readonly inProgress: boolean;
  readonly error?: string;
}

export interface RegisterPasswordView extends State {
  /** The address has an account, so the user logs in instead. */
  readonly isRegistered: boolean;
  readonly buttonLabel: string;
  /** Of the event that the user is invited to. */
  readonly termsAndConditions: TermsAndConditionsViewModel;
}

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

  private readonly state = new BehaviorSubject<State>({
    email: this.store.currentUser.email ?? '',
    isEmailFixed: !!inject(ActivatedRoute).snapshot.data['isEmailFixed'],
    inProgress: false,
  });
  private readonly invitingOrgId = this.store.user.pipe(
    map(({ hyperlink }) => (hyperlink && 'orgId' in hyperlink.action ? hyperlink.action.orgId : undefined)),
  );
  readonly view: Observable<RegisterPasswordView> = combineLatest([
    this.state,
    this.store.authInfo,
    this.invitingOrgId.pipe(inject(TermsAndConditionsViewModelService).view),
  ]).pipe(
    map(([state, info, termsAndConditions]) => ({
      ...state,
      isRegistered: !!info?.isRegistered,
      buttonLabel: this.accountLogin.buttonLabel(info),
      termsAndConditions,
    })),
  );

  handle(event: RegisterPasswordEvent): void {
    switch (event.type) {
      case 'EMAIL_CHANGED':
        this.update({ error: undefined });
        this.store.authInfoEmail(event.email);
        return;
      case 'LOGIN':
        void this.login(event.email);
        return;
      case 'REGISTER':
        this.register(event.email, event.password);
        return;
    }
  }

  private async login(email: string): Promise<void> {
    const info = await firstValueFrom(this.store.authInfo);
    if (!info?.isRegistered) return;
    this.update({ inProgress: true, error: undefined });
    this.update({ inProgress: false, error: await this.accountLogin.login(email, info) });
  }

  private register(email: string, password: string): void {
    this.update({ inProgress: true, error: undefined });
    const request = {
      email,
      password,
      hyperlink: this.store.currentUser.hyperlink?.token,
      ...this.loginAction.client(),
    };
    this.api.post(authApi.register, request).subscribe((reply) => {
      if (!reply.success) {
        this.store.forgetRefusedLink(reply.reason);
        this.update({ inProgress: false, error: errorText(reply) });
        return;
      }
      const hyperlink = this.loginAction.useLoginData(reply);
      if (this.session.isLoginFull()) this.redirect.redirectAfterLogin(hyperlink);
      else void this.routes.gotoSendEmailValidation(email, hyperlink);
    });
  }

  private update(changes: Partial<State>): void {
    this.state.next({ ...this.state.value, ...changes });
  }
}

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
      return linkErrorText(failure);
  }
}
