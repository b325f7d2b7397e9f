import { call } from '../requests/call';
import { reasonEnum, ReasonOf } from '../requests/reason-enum';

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

export interface LoginRequest {
  readonly email: string;
  readonly password: string;
  readonly locale: string;
  readonly timezone: string;
}

export interface LoginReply {
  readonly jwt: string;
  readonly email: string;
  readonly loginVia: string;
  readonly locale: string;
}

export const authApi = {
  login: call<LoginRequest, LoginReply>()({ url: '/api/v1/auth/login', log: 'Auth Login', reasonEnum: LoginReason }),
};
