import { call } from '../requests/call';
import { reasonEnum } from '../requests/reason-enum';
import type { LoginData } from './auth.api';

/** The account and the one-time password that the link of an older e-mail names. */
interface OneTimePassword {
  readonly accountId: string;
  readonly otp: string;
}

/** `validate` proves that the reader owns the address that the link was sent to. */
interface EmailToken extends OneTimePassword {
  readonly validate: string;
}

export const oneTimeLoginApi = {
  use: call<OneTimePassword & { readonly locale: string | null }, Omit<LoginData, 'email'> & { readonly contact?: object }>()({
    url: '/api/v1/auth/otp',
    log: 'Use one-time password',
    reasonEnum: reasonEnum('UseOtpReason', ['HYPERLINK_EXPIRED', 'HYPERLINK_INVALID']),
    skipAuthorization: true,
    skipRetry: true,
    payload: ['jwt'],
  }),
  /** Compares the address that the link was sent to with that of the account. */
  parseEmailToken: call<
    EmailToken,
    { readonly isAvailable: boolean; readonly accountEmail: string | null; readonly validateEmail: string | null }
  >()({
    url: '/api/v1/auth/email-token/parse',
    log: 'Parse email token',
    reasonEnum: reasonEnum('ParseEmailTokenReason', ['HYPERLINK_EXPIRED', 'HYPERLINK_INVALID']),
    skipAuthorization: true,
    payload: ['isAvailable'],
    isBackground: true,
  }),
  /** Adds the address to the account, and chooses the one that contacts see. */
  useEmailToken: call<EmailToken & { readonly preferAccountEmail: boolean }, OneTimePassword>()({
    url: '/api/v1/auth/email-token/use',
    log: 'Use email token',
    reasonEnum: reasonEnum('UseEmailTokenReason', ['HYPERLINK_EXPIRED', 'HYPERLINK_INVALID', 'EMAIL_IN_USE']),
    skipAuthorization: true,
    skipRetry: true,
    payload: ['accountId', 'otp'],
    isBackground: true,
  }),
};
