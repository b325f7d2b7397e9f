/*
 * Picks one login screen for a link and hands the link over to it. A whitelabel with a custom
 * login decides first and without any request. Otherwise the account of the addressee is looked
 * up, and then, for an addressee without a known account, the subscription of the organization.
 * The login by e-mail is what remains when nothing more specific fits.
 */
import { inject, Injectable } from '@angular/core';
import { type Hyperlink, orgRequired } from '@core/hyperlinks/hyperlink.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { authApi } from '@core/session/auth.api';
import { OAuthLoginService } from '@core/session/o-auth-login.service';
import { LoginOrgSubscription } from '@repositories/anon-config/anon-config.api';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { firstValueFrom } from 'rxjs';
import { LoginSigninLibRouteService } from '../signin/login-signin-lib-route.service';
import { LoginSubscriberLibRouteService } from '../signin/login-subscriber-lib-route.service';

/** Chooses the login for a link that cannot be opened without one. */
@Injectable({ providedIn: 'root' })
export class LinkLoginService {
  private readonly api = inject(HttpApiCallService);
  private readonly oAuth = inject(OAuthLoginService);
  private readonly orgTexts = inject(OrgTextService);
  private readonly signin = inject(LoginSigninLibRouteService);
  private readonly subscribers = inject(LoginSubscriberLibRouteService);
  /**
   * Read once, when the service is created.
   */
  private readonly whitelabel = inject(WhitelabelConfigService).whitelabel;

  /** The link is opened after the login. */
  async login(hyperlink: Hyperlink): Promise<void> {
    const { action, to } = hyperlink;
    // Without an organization the subscriber login is skipped below, and its text is not
    // requested.
    const orgId = orgRequired(action);

    // An edition whose users all log in with the customer's own provider.
    if (this.whitelabel?.isCustomLogin && this.oAuth.canLoginVia(this.whitelabel.loginVia))
      return this.oAuth.loginVia(this.whitelabel.loginVia, this.whitelabel.loginOrgId ?? orgId, hyperlink);

    // Stays undefined for a link without an addressee, which is not the same as an addressee who
    // has no account.
    const info = to ? await firstValueFrom(this.api.post(authApi.info, { email: to, accountId: null })) : undefined;
    // Empty after a failed lookup as well as for an unknown address. `info?.success` tells the two
    // apart below: only a successful answer leads to registration, a failure ends at the login by
    // e-mail.
    const account = info?.success && info.isRegistered ? info : undefined;
    // The order matters: an unregistered addressee of an event for subscribers matches the second
    // and the third branch, and has to get the subscriber login rather than registration.
    if (account?.isPasswordEnabled) await this.signin.gotoLoginFixed(account.email, hyperlink);
    else if (!account && orgId && (await this.isForSubscribers(orgId))) await this.subscribers.gotoSubscriberEmail(orgId, hyperlink);
    else if (info?.success && !account) await this.signin.gotoRegisterEmail(to, hyperlink);
    else await this.signin.gotoLoginEmail(account?.email ?? to, hyperlink);
  }

  private async isForSubscribers(orgId: string): Promise<boolean> {
    // If no text turns up, `text` is undefined and the event counts as one that is not for
    // subscribers.
    const text = await completeOrLatest(this.orgTexts.orgTextModel(orgId, true), (it) => !!it);
    return text?.loginOrgSubscription === LoginOrgSubscription.SUBSCRIPTION;
  }
}
