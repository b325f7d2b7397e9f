import { inject, Injectable } from '@angular/core';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { LoginService } from '@core/session/login.service';
import { OAuthLoginService } from '@core/session/o-auth-login.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { LoginAuthGuardService } from '@navigation/signin/login-auth-guard.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import type { AccountModel } from '@repositories/account/account-model';
import { AccountService } from '@repositories/account/account.service';
import { combineLatest, filter, map, NEVER, type Observable } from 'rxjs';
import { SigninStore } from '../signin-store';

/** What continuing does with the typed address: it is the primary one already, another one of the account, or new to it. */
type Choice = 'KEEP' | 'CHANGE' | 'ADD';

export interface PrimaryEmailView extends ActionState {
  /** The account's primary address until now. */
  readonly current: string;
  /** The account logs in with an outside provider, which has given it that address. */
  readonly isFromProvider: boolean;
  /** The address that the form starts with. */
  readonly email: string;
  readonly choice: Choice;
}

export interface PrimaryEmailEvent {
  readonly type: 'TYPE' | Choice;
  readonly email: string;
}

/** Lets users choose the address for networking, and then opens the link that they came with. */
@Injectable()
export class PrimaryEmailViewModel {
  private readonly accounts = inject(AccountService);
  private readonly providers = inject(OAuthLoginService).providers;
  private readonly redirect = inject(LoginActionRedirectService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly user = inject(SigninStore).currentUser;
  private readonly typed = new ViewState<{ readonly email?: string }>({});
  private readonly changing = new UserAction();

  /** Emits nothing until the account is known. */
  readonly view: Observable<PrimaryEmailView> = inject(LoginService).isLoggedIn()
    ? combineLatest([this.accounts.account.pipe(filter((it) => !!it)), this.typed, this.changing.state]).pipe(
        map(([account, typed, changing]) => {
          const email = this.user.email ?? account.email;
          const isFromProvider = this.providers.has(account.loginVia);
          return { current: account.email, isFromProvider, email, choice: choiceOf(typed.email ?? email, account), ...changing };
        }),
      )
    : NEVER;

  constructor() {
    void inject(LoginAuthGuardService).mustBeLoggedIn();
  }

  handle({ type, email }: PrimaryEmailEvent): void {
    const { hyperlink } = this.user;
    const done = () => this.redirect.redirectAfterLogin(hyperlink);
    switch (type) {
      case 'TYPE':
        this.typed.next({ email });
        this.changing.clearError();
        return;
      case 'KEEP':
        return done();
      case 'CHANGE':
        return this.changing.run(() => this.accounts.updateEmailAlias(normalized(email), 'PRIMARY'), { done });
      case 'ADD':
        return this.changing.run(() => this.accounts.sendEmailAliasLink(email, true, hyperlink), {
          done: () => this.routes.gotoSentPrimaryEmail(email, hyperlink),
        });
    }
  }
}

function choiceOf(typed: string, { email, alias }: Pick<AccountModel, 'email' | 'alias'>): Choice {
  const address = normalized(typed);
  if (address === email) return 'KEEP';
  return alias.includes(address) ? 'CHANGE' : 'ADD';
}

function normalized(email: string): string {
  return email.trim().toLowerCase();
}
