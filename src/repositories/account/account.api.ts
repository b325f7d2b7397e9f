import type { HyperlinkAction } from '@core/hyperlinks/hyperlink.api';
import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { LoginVia } from '@core/session/login-via.api';
import type { MediaChangeJson } from '../media/media-list';
import type { JsonOf } from '../json-fields';
import type { readAccount, Subscription, WantEmail } from './account-model';

/** The account as its own user sees it, as the backend sends it. What is left out reads as its default. */
export type AccountJson = JsonOf<typeof readAccount>;

/** What the user can change; only the changed fields are sent, and `null` clears one. */
export type AccountChanges = Partial<
  Pick<
    AccountJson,
    | 'firstName'
    | 'lastName'
    /** The id of a temporary file. */
    | 'photo'
    | 'locale'
    | 'timezone'
    | 'wantReminderNotification'
    | 'digest'
    | 'isBetaEnabled'
    | 'isFirstRunComplete'
    | 'lastSwitchedOrgId'
    | 'jobTitle'
    | 'companyName'
    | 'location'
    | 'country'
    | 'website'
    | 'useBranding'
    | 'brandingPrimaryColor'
    | 'brandingTextLeft'
    | 'brandingTextRight'
    | 'brandingTextFooter'
    | 'brandingPhoto'
    | 'wallpaper'
    | 'botWebhook'
    | 'workingDay'
    | 'chatConfig'
    | 'isReachableVideo'
    | 'isReachableChat'
  > & {
    readonly wantEmail: WantEmail;
    /** As `mediaChanges` returns them. */
    readonly gallery: readonly MediaChangeJson[];
    readonly portfolio: readonly MediaChangeJson[];
  }
>;

/** An outside provider that the account can log in with. */
export interface ProviderJson {
  readonly loginVia: ReturnType<typeof LoginVia.toJson>;
  readonly email: string;
}

/** PRIMARY makes the e-mail address the one to log in with. */
export type EmailAliasMutation = 'PRIMARY' | 'DELETE';

export interface BillingChange {
  /** Removes the credit card. */
  readonly deleteStripe?: true;
  /** Stores a credit card, which the payment service knows under this id. */
  readonly paymentMethodId?: string;
}

export interface AccountInfoJson {
  readonly email: string;
  readonly isEmailValidated: boolean;
  /** The ids of the open sessions. */
  readonly sessions: readonly string[];
  readonly history: readonly { readonly sessionId: string; readonly date: number }[];
}

type Providers = { readonly providers: readonly ProviderJson[] };

export const accountApi = {
  read: call<object, AccountJson>()({
    url: '/api/v1/account/read',
    log: 'Read account',
    reasonEnum: reasonEnum('ReadAccountReason'),
    payload: ['accountId'],
  }),
  /** What the backend holds of the login, for a diagnosis. */
  info: call<object, AccountInfoJson>()({
    url: '/api/v1/account/info',
    log: 'Read account info',
    reasonEnum: reasonEnum('AccountInfoReason'),
    payload: ['email'],
    isBackground: true,
  }),
  update: call<AccountChanges, AccountJson>()({
    url: '/api/v1/account/update',
    log: 'Update account',
    reasonEnum: reasonEnum('UpdateAccountReason'),
    payload: ['accountId'],
  }),
  updateSubscription: call<
    { readonly subscription: ReturnType<typeof Subscription.toJson>; readonly promotionCode?: string | null },
    AccountJson
  >()({
    url: '/api/v1/account/subscription',
    log: 'Update subscription',
    reasonEnum: reasonEnum('UpdateSubscriptionReason'),
    skipRetry: true,
    payload: ['accountId'],
  }),
  updateBilling: call<BillingChange, AccountJson>()({
    url: '/api/v1/account/billing',
    log: 'Update billing',
    reasonEnum: reasonEnum('UpdateBillingReason'),
    skipRetry: true,
    payload: ['accountId'],
  }),
  /** Sends a link that verifies the e-mail address and adds it to the account. */
  sendEmailAliasLink: call<{ readonly email: string; readonly primary: boolean; readonly hyperlink?: string | null }>()({
    url: '/api/v1/account/alias/send-link',
    log: 'Send email alias link',
    reasonEnum: reasonEnum('SendEmailAliasLinkReason', ['INVALID_EMAIL', 'EMAIL_IN_USE']),
    skipRetry: true,
    isEmailToUser: true,
  }),
  /** Returns the link to open next, if the user arrived with one. */
  addEmailAlias: call<
    { readonly hyperlink: string; readonly action: HyperlinkAction },
    { readonly account: AccountJson; readonly hyperlink?: string }
  >()({
    url: '/api/v1/account/alias/add',
    log: 'Add email alias',
    reasonEnum: reasonEnum('AddEmailAliasReason', ['HYPERLINK_EXPIRED', 'HYPERLINK_INVALID', 'EMAIL_IN_USE']),
    payload: ['account'],
  }),
  /** Changing the primary e-mail address gives the session a new token. */
  updateEmailAlias: call<
    { readonly email: string; readonly mutation: EmailAliasMutation },
    { readonly account: AccountJson; readonly jwt?: string }
  >()({
    url: '/api/v1/account/alias/update',
    log: 'Update email alias',
    reasonEnum: reasonEnum('UpdateEmailAliasReason'),
    payload: ['account'],
  }),
  listProviders: call<object, Providers>()({
    url: '/api/v1/account/provider/list',
    log: 'List login providers',
    reasonEnum: reasonEnum('ListProviderReason'),
    payload: ['providers'],
  }),
  removeProvider: call<ProviderJson, Providers>()({
    url: '/api/v1/account/provider/remove',
    log: 'Remove login provider',
    reasonEnum: reasonEnum('RemoveProviderReason'),
    payload: ['providers'],
  }),
  changePassword: call<{ readonly oldPassword: string; readonly newPassword: string }>()({
    url: '/api/v1/account/change-password',
    log: 'Change password',
    reasonEnum: reasonEnum('ChangePasswordReason', ['WRONG_PASSWORD', 'INVALID_NEW_PASSWORD']),
    skipRetry: true,
  }),
  /** Sends a link that deletes the account. */
  sendDeleteAccountVerificationEmail: call<object>()({
    url: '/api/v1/account/send-delete',
    log: 'Send delete account verification email',
    reasonEnum: reasonEnum('SendDeleteAccountReason'),
    skipRetry: true,
    isEmailToUser: true,
  }),
};
