/*
 * Checks what follows a request for a login link: which screen opens, which error is shown and
 * whether registration is offered. Each case fakes the backend's reply, creates the view model and
 * sends SEND_LINK. The last test covers users who are adding an address to an existing account.
 */
import { TestBed } from '@angular/core/testing';
import { authApi, SendLoginLinkReason } from '@core/session/auth.api';
import { SigninStore } from '../signin-store';
import { currentAddress, openAddress, provideSignin } from '../signin.testing';
import { type LoginEmailView, LoginEmailViewModel } from './login-email.view-model';

describe('LoginEmailViewModel', () => {
  const email = 'anna@sample.test';

  // Success and FORBIDDEN move on to another screen without an error. The other two replies stay
  // on login/email with a text, and the reply's own message is used when it has one.
  it.each([
    ['the link is sent', {}, `login-link/resend/${email}`, undefined],
    ['the account needs its password', { success: false, reason: SendLoginLinkReason.FORBIDDEN }, `login/password/${email}`, undefined],
    ['there is no account', { success: false, reason: SendLoginLinkReason.NOT_FOUND }, 'login/email', 'Account not found'],
    ['the backend fails', { success: false, message: 'Please retry' }, 'login/email', 'Please retry'],
  ])('when %s', async (_, reply, address, error) => {
    TestBed.configureTestingModule({ providers: [provideSignin({ [authApi.sendLoginLink.url]: reply }), LoginEmailViewModel] });
    await openAddress('/ngx-signin/login/email');
    const viewModel = TestBed.inject(LoginEmailViewModel);
    let view: LoginEmailView | undefined;
    viewModel.view.subscribe((it) => (view = it));

    viewModel.handle({ type: 'SEND_LINK', email });
    await vi.waitFor(() => expect(currentAddress()).toBe(`/ngx-signin/${address}`));
    // Registration is expected after an error of either kind, not just for an unknown account. As
    // toEqual skips undefined properties, this also requires that lastEmail and addedEmail are not
    // set.
    expect(view).toEqual({ email, inProgress: false, error, isRegisterShown: !!error });
  });

  it('leads nobody to a second account who only adds an address to theirs', () => {
    const replies = { [authApi.sendLoginLink.url]: { success: false, reason: SendLoginLinkReason.NOT_FOUND } };
    TestBed.configureTestingModule({ providers: [provideSignin(replies), LoginEmailViewModel] });
    const action = { actionType: 'EMAIL_ALIAS', accountId: 'anna', email: 'anna@work.test', isPrimary: false } as const;
    // Done before the view model is injected, because it reads the added address from the store
    // once, on creation.
    TestBed.inject(SigninStore).updateUser({ hyperlink: { token: '', action, to: action.email } });
    const viewModel = TestBed.inject(LoginEmailViewModel);
    let view: LoginEmailView | undefined;
    viewModel.view.subscribe((it) => (view = it));
    viewModel.handle({ type: 'SEND_LINK', email: action.email });
    // The same NOT_FOUND reply offers registration in the table above; here the added address
    // suppresses it. There is no wait, so the reply has to be processed within handle.
    expect(view).toMatchObject({ addedEmail: action.email, error: 'Account not found', isRegisterShown: false });
  });
});
