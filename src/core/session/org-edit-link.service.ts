/*
 * Exchanges the token of an edit link for a session, and leads to a new page with it. `use` posts
 * the token with what is known of the present login, lets `LoginActionService` take over a
 * successful reply, and passes the result on to the redirect. A refusal is thrown before that, so
 * the login in force stays.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { linkError } from '../hyperlinks/hyperlink-error';
import type { Hyperlink } from '../hyperlinks/hyperlink.api';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { UserError } from '../requests/refusal';
import { AuthPersistenceService } from './auth-persistence.service';
import { AccountJwt } from './jwt';
import { LoginActionRedirectService } from './login-action-redirect.service';
import { LoginActionService } from './login-action.service';
import { orgEditLinkApi } from './org-edit-link.api';
import { WhitelabelStoreService } from './whitelabel-store.service';

const tooOld = $localize`:@@hyperlink.edit_expired:This link has expired. Please ask the organisers for a new one.`;

/** Lets people without a login edit their exhibitors. */
@Injectable({ providedIn: 'root' })
export class OrgEditLinkService {
  private readonly api = inject(HttpApiCallService);
  private readonly session = inject(AuthPersistenceService);
  private readonly loginAction = inject(LoginActionService);
  private readonly redirect = inject(LoginActionRedirectService);
  private readonly edition = inject(WhitelabelStoreService);

  /** Ends in a page load, or rejects with a `UserError`. Only the link's own account edits as itself; any other login waits meanwhile. */
  async use({ token }: Hyperlink, accountId: string): Promise<void> {
    const jwt = this.session.getAuth();
    // For a link of `ada`, a login as `ada` adds its token. With a login as `bea`, the request has
    // her session id alone.
    const account = jwt instanceof AccountJwt && jwt.accountId === accountId ? { jwt: jwt.encoded } : {};
    const request = { hyperlink: token, sessionId: jwt?.sessionId, ...account };
    const reply = await firstValueFrom(this.api.post(orgEditLinkApi.use, request));
    if (!reply.success) throw reply.reason === orgEditLinkApi.use.reasonEnum.HYPERLINK_EXPIRED ? new UserError(tooOld) : linkError(reply);
    // The reply is spread last, so a `whitelabel` in it wins; if it has none, the present one is
    // kept.
    this.redirect.redirectAfterLogin(await this.loginAction.useAuthenticationData({ whitelabel: this.edition.whitelabel, ...reply }));
  }
}
