import { call } from '../requests/call';
import { reasonEnum, type ReasonOf } from '../requests/reason-enum';

export const LoginReason = reasonEnum('LoginReason', [
  'HYPERLINK_EXPIRED',
  'HYPERLINK_INVALID',
  'INVALID_EMAIL',
  'INVALID_PASSWORD',
  'NOT_VALIDATED',
  'NO_ACCOUNT',
  'RATE_LIMIT_EXCEEDED',
]);
export type LoginReason = ReasonOf<typeof LoginReason>;

export const RegistrationReason = reasonEnum('RegistrationReason', [
  'HYPERLINK_EXPIRED',
  'HYPERLINK_INVALID',
  'INVALID_EMAIL',
  'INVALID_PASSWORD',
  'EMAIL_EXISTS',
  'RATE_LIMIT_EXCEEDED',
]);
export type RegistrationReason = ReasonOf<typeof RegistrationReason>;

export const HyperlinkRegistrationReason = reasonEnum('HyperlinkRegistrationReason', [
  'HYPERLINK_EXPIRED',
  'HYPERLINK_INVALID',
  'EMAIL_EXISTS',
  'RATE_LIMIT_EXCEEDED',
]);
export const SendLoginLinkReason = reasonEnum('SendLoginLinkReason', ['HYPERLINK_EXPIRED', 'HYPERLINK_INVALID']);
export type SendLoginLinkReason = ReasonOf<typeof SendLoginLinkReason>;

export const SendRegistrationLinkReason = reasonEnum('SendRegistrationLinkReason', ['HYPERLINK_EXPIRED', 'HYPERLINK_INVALID']);
export type SendRegistrationLinkReason = ReasonOf<typeof SendRegistrationLinkReason>;

export const RefreshAuthReason = reasonEnum('AuthRefreshReason', ['ACCOUNT_DOES_NOT_EXIST']);
/** Failure reasons of the links that log in or verify an e-mail address. */
export const UseHyperlinkReason = reasonEnum('UseHyperlinkReason', ['HYPERLINK_EXPIRED', 'HYPERLINK_INVALID']);
export type UseHyperlinkReason = ReasonOf<typeof UseHyperlinkReason>;

/** The user's language and time zone, with which an account is made or logs in. */
interface Client {
  readonly locale: string;
  readonly timezone: string;
}

/** The token of the link that the user arrived with, to be opened after the login. */
interface WithHyperlink {
  readonly hyperlink: string | null;
}

interface Credentials extends Client, WithHyperlink {
  readonly email: string;
  readonly password: string;
}

interface ToEmail extends WithHyperlink {
  readonly email: string;
}

/** The response to a login of any kind. */
export interface LoginData {
  readonly jwt: string;
  readonly email: string;
  readonly loginVia?: string;
  readonly locale?: string;
  /** The account's whitelabel edition, in the same format as one built into the page. */
  readonly whitelabel?: { readonly agencyId: string };
  /** The token of the link to open next. */
  readonly hyperlink?: string;
  /** Logs in to Firebase, where the backend uses it. */
  readonly firebaseToken?: string;
}

export type AuthInfo =
  | { readonly isRegistered: false; readonly email: string }
  | {
      readonly isRegistered: true;
      readonly email: string;
      readonly loginVia: string;
      /** The outside providers that the account is connected with. */
      readonly providerLoginVia: readonly string[];
      readonly locale: string;
      readonly isPasswordEnabled: boolean;
      /** The address belongs to the account that was named. */
      readonly isOwnEmail: boolean;
    };

export interface RefreshReply {
  readonly time: number;
  readonly locale?: string;
  /** The session has a new token. */
  readonly changed: boolean;
  readonly jwt?: string;
  /** The account, as the call that reads it would return it. */
  readonly account?: object;
  readonly isEnabled: boolean;
}

/** Calls that somebody can make who is not logged in. Those that send an e-mail or make an account are sent once. */
export const authApi = {
  login: call<Credentials, LoginData>()({ url: '/api/v1/auth/login', log: 'Auth Login', reasonEnum: LoginReason, payload: ['jwt'] }),
  info: call<{ readonly email: string; readonly accountId: string | null }, AuthInfo>()({
    url: '/api/v1/auth/info',
    log: 'Auth info',
    reasonEnum: reasonEnum('AuthInfoReason'),
    skipAuthorization: true,
    payload: ['isRegistered'],
  }),
  register: call<Credentials, LoginData>()({
    url: '/api/v2/auth/register',
    log: 'Auth password register',
    reasonEnum: RegistrationReason,
    skipAuthorization: true,
    skipRetry: true,
    payload: ['jwt'],
  }),
  registerHyperlink: call<Client & { readonly hyperlink: string }, LoginData>()({
    url: '/api/v1/auth/register/link',
    log: 'Auth hyperlink registration',
    reasonEnum: HyperlinkRegistrationReason,
    skipAuthorization: true,
    skipRetry: true,
    payload: ['jwt'],
  }),
  sendLoginLink: call<ToEmail>()({
    url: '/api/v1/auth/send-login-link',
    log: 'Send login link',
    reasonEnum: SendLoginLinkReason,
    skipRetry: true,
    isEmailToUser: true,
  }),
  sendRegistrationLink: call<ToEmail & Client>()({
    url: '/api/v1/auth/send-registration-link',
    log: 'Send registration link',
    reasonEnum: SendRegistrationLinkReason,
    skipAuthorization: true,
    skipRetry: true,
    isEmailToUser: true,
  }),
  sendValidationEmail: call<ToEmail>()({
    url: '/api/v2/auth/send-email',
    log: 'Auth send',
    reasonEnum: reasonEnum('SendValidationEmailReason'),
    skipAuthorization: true,
    skipRetry: true,
    isEmailToUser: true,
  }),
  sendPasswordReset: call<ToEmail>()({
    url: '/api/v1/auth/send-reset',
    log: 'Auth send password reset',
    reasonEnum: reasonEnum('SendPasswordResetReason'),
    skipAuthorization: true,
    skipRetry: true,
    isEmailToUser: true,
  }),
  /** Returns a login link. */
  usePasswordReset: call<{ readonly hyperlink: string; readonly password: string }, { readonly hyperlink: string }>()({
    url: '/api/v2/auth/reset',
    log: 'Auth password reset',
    reasonEnum: reasonEnum('UsePasswordResetReason', ['HYPERLINK_EXPIRED', 'HYPERLINK_INVALID', 'INVALID_PASSWORD']),
    skipAuthorization: true,
    skipRetry: true,
    payload: ['hyperlink'],
  }),
  useMagicLink: call<Client & { readonly hyperlink: string }, LoginData>()({
    url: '/api/v1/auth/use-login-link',
    log: 'Use login link',
    reasonEnum: UseHyperlinkReason,
    skipAuthorization: true,
    skipRetry: true,
    payload: ['jwt'],
  }),
  validateEmail: call<Client & { readonly hyperlink: string }, LoginData>()({
    url: '/api/v1/auth/validate-email',
    log: 'Validate email',
    reasonEnum: UseHyperlinkReason,
    skipAuthorization: true,
    skipRetry: true,
    payload: ['jwt'],
  }),
  /** Gives an anonymous visitor of an event a session. A logged-in user sends the account's token, and stays logged in. */
  useOrgAnonLink: call<{ readonly hyperlink: string; readonly sessionId?: string; readonly jwt?: string }, LoginData>()({
    url: '/api/v1/auth/use-org-anon-link',
    log: 'Use anonymous link',
    reasonEnum: UseHyperlinkReason,
    skipAuthorization: true,
    payload: ['jwt'],
  }),
  /** Gives a token to a user who has only entered an e-mail address so far. */
  pre: call<{ readonly email: string }, { readonly jwt: string }>()({
    url: '/api/v1/auth/pre',
    log: 'Auth pre',
    reasonEnum: reasonEnum('AuthPreReason'),
    skipAuthorization: true,
    payload: ['jwt'],
  }),
  refresh: call<
    { readonly jwt: string; readonly timezone: string; readonly clientTime: number; readonly bootDuration: number },
    RefreshReply
  >()({
    url: '/api/v1/auth/refresh',
    log: 'Refresh token',
    reasonEnum: RefreshAuthReason,
    skipAuthorization: true,
    payload: ['time', 'isEnabled'],
  }),
};
