import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ExpiredLinkError } from '@core/hyperlinks/hyperlink-error';
import type { EmailLink } from '@core/links/email-link';
import { Locale } from '@core/locale/locale.api';
import { untilDoubt } from '@core/requests/doubts';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { invalidLink, UserError } from '@core/requests/refusal';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { oneTimeLoginApi } from '@core/session/one-time-login.api';
import { OneTimeLoginService } from '@core/session/one-time-login.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { OldLinkService } from '@navigation/hyperlinks/old-link.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { firstValueFrom } from 'rxjs';
import { LinkPassageComponent } from './link-passage.component';
import { QuestionService } from './question';

type Password = Pick<EmailLink, 'accountId'> & { readonly otp: string };

/** Logs in with the one-time password of an older e-mail, and then opens what the link names. */
@Component({
  selector: 'mv-one-time-login-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LinkPassageComponent],
  providers: [QuestionService],
  template: '<mv-link-passage [way]="way" />',
})
export class OneTimeLoginViewComponent {
  private readonly address = injectScreen().params['address'] ?? '';
  private readonly api = inject(HttpApiCallService);
  private readonly links = inject(OldLinkService);
  private readonly login = inject(OneTimeLoginService);
  private readonly questions = inject(QuestionService);
  private readonly redirect = inject(LoginActionRedirectService);
  private readonly signin = inject(LoginSigninLibRouteService);
  private readonly wanted = inject(WantedPlaceService);
  protected readonly way = this.open();

  private async open(): Promise<void> {
    const link = this.links.find(this.address)?.emailLink;
    if (!link?.otp) throw new UserError(invalidLink);
    const { accountId, otp, email, locale, linkTarget } = link;
    if (this.links.obstacle({ owner: accountId, isFor: 'USERS' }) === 'OTHER_ACCOUNT')
      return this.questions.offerLogout(this.address, email);
    await this.questions.leaveCall();

    if (!/^(?:HOME|LOGIN)$/i.test(linkTarget)) this.wanted.remember(withoutPassword(this.address));
    const password = await this.chooseEmail({ accountId, otp }, link.validate);
    try {
      await this.login.login(password.accountId, password.otp, locale ? (Locale.getValueOrUndefined(locale) ?? Locale.EN_US) : undefined);
    } catch (error) {
      // Whoever opens the link again is logged in already.
      if (!this.login.isLoggedIn(accountId)) {
        if (email && error instanceof ExpiredLinkError) return this.signin.gotoExpiredLink({ actionType: 'LOGIN', email });
        throw error;
      }
    }
    this.redirect.redirectAfterLogin();
  }

  /** Somebody who was invited under another address than that of the account chooses which one others see. */
  private async chooseEmail(password: Password, validate?: string): Promise<Password> {
    if (!validate) return password;
    const parsed = await firstValueFrom(this.api.post(oneTimeLoginApi.parseEmailToken, { ...password, validate }));
    if (!parsed.success || !parsed.isAvailable) return password;
    const { accountEmail: account, validateEmail: invited } = parsed;
    if (!account || !invited || account === invited) return password;

    const preferAccountEmail = await this.questions.ask<boolean | undefined>({
      title: $localize`:@@old_link.email.title:Select your email address`,
      text: $localize`:@@old_link.email.text:You logged in with a different email address (${account}:account:) than the one you were invited with (${invited}:link:). Please set the address that is shown to your contacts. General event participants will not be able to see it:`,
      answers: [
        { label: `#1 ${invited}`, title: $localize`:@@old_link.email.invited:Prefer validated email`, value: false },
        { label: `#2 ${account}`, title: $localize`:@@old_link.email.account:Prefer account email`, value: true },
        {
          note: $localize`:@@old_link.email.attention:Attention: is ${invited}:email: not your email address?`,
          label: $localize`:@@old_link.email.ignore:Ignore ${invited}:email:`,
          title: $localize`:@@old_link.email.ignored:Ignore validated email`,
          value: undefined,
        },
      ],
    });
    if (preferAccountEmail === undefined) return password;
    const use = () => this.api.post(oneTimeLoginApi.useEmailToken, { ...password, validate, preferAccountEmail });
    const used = await firstValueFrom(untilDoubt(use));
    return used.success ? used : password;
  }
}

/** The same link for somebody who is logged in. */
function withoutPassword(address: string): string {
  return address.replace(/^.*?\/link-auth\/([^/]*)\/[^/]*/, '/link/$1');
}
