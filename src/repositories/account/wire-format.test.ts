/*
 * Pairs calls on `AccountService` with the address and the request body expected of each, so that
 * a renamed field or a changed enum value shows up here. The last test goes the other way and
 * reads a value from JSON.
 */
import { NEVER } from 'rxjs';
import { LoginVia } from '@core/session/login-via.api';
import { get, wireFormat } from '../wire-format.testing';
import { readAccount, Subscription, WantEmail } from './account-model';
import { AccountService } from './account.service';

/**
 * Stands both in the call and in the expected body: `addEmailAlias` passes the action on as it is,
 * while the token goes out under the name `hyperlink`.
 */
const action = { actionType: 'EMAIL_ALIAS', accountId: 'ann', email: 'ann@home.test', isPrimary: false } as const;

// `NEVER` is enough as the look, since only the request matters here. Without a link,
// `sendEmailAliasLink` passes `hyperlink` as undefined, and the expected body leaves it out.
wireFormat([
  [
    '/api/v1/account/change-password',
    () => get(AccountService).changePassword('old', 'new', () => NEVER),
    { oldPassword: 'old', newPassword: 'new' },
  ],
  [
    '/api/v1/account/subscription',
    () => get(AccountService).setSubscription(Subscription.TEAM, 'HI'),
    { subscription: 'TEAM', promotionCode: 'HI' },
  ],
  ['/api/v1/account/billing', () => get(AccountService).updateBilling({ deleteStripe: true }), { deleteStripe: true }],
  ['/api/v1/account/billing', () => get(AccountService).updateBilling({ paymentMethodId: 'pm' }), { paymentMethodId: 'pm' }],
  [
    '/api/v1/account/alias/send-link',
    () => get(AccountService).sendEmailAliasLink('ann@home.test', false),
    { email: 'ann@home.test', primary: false },
  ],
  [
    '/api/v1/account/alias/update',
    () => get(AccountService).updateEmailAlias('ann@home.test', 'PRIMARY'),
    { email: 'ann@home.test', mutation: 'PRIMARY' },
  ],
  [
    '/api/v1/account/provider/remove',
    () => get(AccountService).removeProvider(LoginVia.GOOGLE, 'ann@home.test'),
    { loginVia: 'GOOGLE', email: 'ann@home.test' },
  ],
  ['/api/v1/account/send-delete', () => get(AccountService).sendDeleteAccountVerificationEmail(), {}],
  ['/api/v1/account/alias/add', () => get(AccountService).addEmailAlias({ token: 'link', action }), { hyperlink: 'link', action }],
]);

// Here the prefix `WantEmail.` belongs to the value, unlike `TEAM` or `GOOGLE` above.
it('writes the wish for e-mails as a whole value', () => {
  expect(readAccount({ wantEmail: 'WantEmail.NO_CHAT' }, '').wantEmail).toBe(WantEmail.NO_CHAT);
});
