import { inject, Injectable } from '@angular/core';
import { distinctUntilChanged, map, type Observable } from 'rxjs';
import { decodeHyperlink, type Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { type Look, Once } from '@core/requests/once';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { LoginVia } from '@core/session/login-via.api';
import { isCarriedOut } from '@core/store/lost-change';
import { profileMedia } from '../media/media-gallery';
import { type AccountModel, readAccount, Subscription } from './account-model';
import {
  accountApi,
  type AccountChanges,
  type AccountJson,
  type BillingChange,
  type EmailAliasMutation,
  type ProviderJson,
} from './account.api';
import { OwnRecord } from './own-record';

/** An outside provider that the account can log in with. */
export interface ConnectedProvider {
  readonly loginVia: LoginVia;
  readonly email: string;
}

/** The user's own account. */
@Injectable({ providedIn: 'root' })
export class AccountService {
  private readonly http = inject(HttpApiCallService);
  private readonly session = inject(AuthPersistenceService);
  private readonly messages = inject(IncomingMessageService);
  private readonly once = new Once();

  private readonly own = new OwnRecord('account', () => this.http.post(accountApi.read, {}), accountModel, MessageType.FILOFAX_CHANGE);
  private readonly providers = new OwnRecord(
    'providers',
    () => this.http.post(accountApi.listProviders, {}),
    readProviders,
    MessageType.PROVIDER_CHANGE,
  );

  /** Undefined until it is loaded. */
  readonly account: Observable<AccountModel | undefined> = this.own.state.pipe(
    map(({ model }) => model),
    distinctUntilChanged(),
  );

  /** The outside providers that the account can log in with. */
  readonly provider: Observable<readonly ConnectedProvider[] | undefined> = this.providers.state.pipe(
    map(({ model }) => model),
    distinctUntilChanged(),
  );

  readonly isProviderRefused: Observable<boolean> = this.providers.state.pipe(
    map(({ isRefused }) => !!isRefused),
    distinctUntilChanged(),
  );

  /** Does not keep the user waiting: undefined when the request fails or takes too long. */
  async accountSoon(): Promise<AccountModel | undefined> {
    return (await completeOrLatest(this.own.state, ({ status }) => status !== 'INITIAL'))?.model;
  }

  /** Keeps waiting during an outage; undefined when the backend refuses. */
  known(): Promise<AccountModel | undefined> {
    return this.own.known();
  }

  /** Stores the account that came with the session refresh. */
  initBootstrap(json: AccountJson): void {
    this.own.seed(json);
  }

  /** Sends the changed fields. Like every change here, it is sent even without subscribers, and its stream reports only this change. */
  update(changes: AccountChanges) {
    const answer = this.own.settled(() => this.http.post(accountApi.update, changes, this.own.name), isWith(changes));
    return this.own.follow(answer, (reply) => {
      const account = this.own.put(reply);
      // Meetings and chats have the user from the contacts, of whose changes the backend tells only others.
      this.messages.handleReply([{ type: 'CONTACT_CHANGE', data: { accountIds: [account.accountId] } }]);
      return account;
    });
  }

  setSubscription(subscription: Subscription, promotionCode?: string) {
    const plan = { subscription: Subscription.toJson(subscription) };
    return this.own.change(() => this.http.post(accountApi.updateSubscription, { ...plan, promotionCode }, this.own.name), isWith(plan));
  }

  updateBilling(change: BillingChange) {
    // Another card of the same number cannot be told apart.
    const isDone = (now: AccountJson, before?: AccountJson) =>
      change.deleteStripe ? !now.ccLast4 : !!before && now.ccLast4 !== before.ccLast4;
    return this.own.change(() => this.http.post(accountApi.updateBilling, change, this.own.name), isDone);
  }

  /** Sends a verification link to an additional e-mail address. `hyperlink` is opened after the verification. */
  sendEmailAliasLink(email: string, primary: boolean, hyperlink?: Hyperlink) {
    return this.own.follow(this.http.post(accountApi.sendEmailAliasLink, { email, primary, hyperlink: hyperlink?.token }), () => undefined);
  }

  /** Uses a link from `sendEmailAliasLink`, and returns the link to open next. */
  addEmailAlias({ token, action }: Hyperlink) {
    return this.own.follow(
      this.http.post(accountApi.addEmailAlias, { hyperlink: token, action }, this.own.name),
      ({ account, atime, hyperlink }) => {
        this.own.put({ atime, ...account });
        return { hyperlinkChain: hyperlink ? decodeHyperlink(hyperlink) : undefined };
      },
    );
  }

  updateEmailAlias(email: string, mutation: EmailAliasMutation) {
    return this.own.follow(this.http.post(accountApi.updateEmailAlias, { email, mutation }, this.own.name), ({ account, atime, jwt }) => {
      if (jwt) this.session.setAuthStr(jwt);
      return this.own.put({ atime, ...account });
    });
  }

  /** Asks for them again after a refusal. */
  reloadProvider(): void {
    this.providers.reload();
  }

  removeProvider(loginVia: LoginVia, email: string) {
    const request = { loginVia: LoginVia.toJson(loginVia), email };
    const isRemoved = ({ providers }: { readonly providers: readonly ProviderJson[] }) =>
      !providers.some((it) => it.loginVia === request.loginVia && it.email === email);
    return this.providers.change(() => this.http.post(accountApi.removeProvider, request, this.providers.name), isRemoved);
  }

  /** `look` finds out whether the new password is in force, after an answer was lost. */
  changePassword(oldPassword: string, newPassword: string, look: Look<{ readonly success: true }>) {
    const answer = this.once.post(newPassword, accountApi.changePassword, { oldPassword, newPassword }, () => look);
    return this.own.follow(answer, () => this.own.reload());
  }

  /** Sends a link that deletes the account. */
  sendDeleteAccountVerificationEmail() {
    return this.own.follow(this.http.post(accountApi.sendDeleteAccountVerificationEmail, {}), () => undefined);
  }
}

/** Whether the account has what was changed. */
function isWith(changes: object) {
  return (now: AccountJson, before?: AccountJson): boolean => {
    const hasChanged =
      !!before &&
      Object.keys(changes).some((field) => JSON.stringify(Reflect.get(now, field)) !== JSON.stringify(Reflect.get(before, field)));
    return isCarriedOut(now, changes, hasChanged);
  };
}

function accountModel(json: AccountJson): AccountModel {
  const account = readAccount(json, '');
  return { ...account, ...profileMedia(account, account.profileId) };
}

function readProviders({ providers }: { readonly providers: readonly ProviderJson[] }): readonly ConnectedProvider[] {
  return providers.map(({ loginVia, email }) => ({ loginVia: LoginVia.fromJson(loginVia), email }));
}
