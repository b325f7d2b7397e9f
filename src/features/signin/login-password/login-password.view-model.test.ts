/*
 * Checks what the login screen offers after the backend has refused a login: a verification e-mail
 * for an address that is not verified, and nothing of the kind for a wrong password.
 */
import { TestBed } from '@angular/core/testing';
import { authApi, LoginReason } from '@core/session/auth.api';
import { currentAddress, provideSignin } from '../signin.testing';
import { type LoginPasswordView, LoginPasswordViewModel } from './login-password.view-model';

const email = 'ada@sample.test';

it.each([
  [LoginReason.NOT_VALIDATED, email],
  [LoginReason.INVALID_PASSWORD, undefined],
])('after %s, offers to verify %s', async (reason, unverified) => {
  const replies = { [authApi.login.url]: { success: false, reason } };
  TestBed.configureTestingModule({ providers: [provideSignin(replies), LoginPasswordViewModel] });
  const viewModel = TestBed.inject(LoginPasswordViewModel);
  let view: LoginPasswordView | undefined;
  // Keeps the latest view. The check right after the login event relies on the prepared reply
  // arriving synchronously.
  viewModel.view.subscribe((it) => (view = it));
  viewModel.handle({ type: 'LOGIN', email, password: 'engine' });
  expect(view).toMatchObject({ unverified, error: expect.any(String) });

  if (unverified) viewModel.handle({ type: 'VERIFY', email: unverified });
  // Without an offer no event follows, so the address has to stay empty.
  await vi.waitFor(() => expect(currentAddress()).toBe(unverified ? `/ngx-signin/email-validation/send/${email}` : ''));
});
