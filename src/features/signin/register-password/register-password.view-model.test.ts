/*
 * Covers what can follow a REGISTER event: entering at once, proving the address first, recovering
 * from a lost answer, or staying with an explanation. `register` wires the replies by endpoint
 * URL, mocks the terms and the redirect, and sends the event. The tests then watch the redirect
 * mock, the current address and the error in the view, which together tell the outcomes apart.
 */
import { TestBed } from '@angular/core/testing';
import { encodeHyperlink } from '@core/hyperlinks/hyperlink.api';
import { notCertain } from '@core/requests/http-api-call.service';
import { connectionFailed } from '@core/requests/outage';
import { authApi, LoginReason, RegistrationReason } from '@core/session/auth.api';
import { encodeJwt } from '@core/session/jwt.testing';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { TermsAndConditionsViewModelService } from '@repositories/org-text/terms-and-conditions.view-model';
import { map } from 'rxjs';
import { currentAddress, provideSignin } from '../signin.testing';
import { type RegisterPasswordView, RegisterPasswordViewModel } from './register-password.view-model';

const email = 'ada@sample.test';
const hyperlink = encodeHyperlink({ actionType: 'ORG', orgId: 'expo', actionTarget: 'START' }, 'x'.repeat(43));
/**
 * `scope` ends up in the session token and decides how far the session reaches: `LOGIN` with
 * `LOGIN_PASSWORD` enters, while `PREAUTH` alone leads to proving the address.
 */
const registered = (scope: readonly string[]) => ({
  jwt: encodeJwt({ scope, accountId: 'ada', profileId: 'ada' }),
  email,
  locale: 'EN_US',
  hyperlink,
});

describe('RegisterPasswordViewModel', () => {
  const redirectAfterLogin = vi.fn();
  // The mock is shared by all tests, so earlier calls would otherwise spoil the
  // `not.toHaveBeenCalled` checks.
  beforeEach(() => redirectAfterLogin.mockClear());
  afterEach(() => localStorage.clear());

  // Returns the view as it stands right after the event, without waiting. That is enough where the
  // replies settle synchronously, as with refusals; the tests that end in a redirect or a
  // navigation use `vi.waitFor`.
  function register(reply: object, replies: Record<string, object> = {}): RegisterPasswordView | undefined {
    TestBed.configureTestingModule({
      providers: [
        provideSignin({ [authApi.register.url]: reply, ...replies }),
        RegisterPasswordViewModel,
        { provide: TermsAndConditionsViewModelService, useValue: { view: map(() => ({ isEmpty: true, label: '' })) } },
        { provide: LoginActionRedirectService, useValue: { redirectAfterLogin } },
      ],
    });
    const viewModel = TestBed.inject(RegisterPasswordViewModel);
    let view: RegisterPasswordView | undefined;
    viewModel.view.subscribe((it) => (view = it));
    viewModel.handle({ type: 'REGISTER', email, password: 'engine' });
    return view;
  }

  it('enters at once when the address is proved, with the link to open next', async () => {
    register(registered(['LOGIN', 'LOGIN_PASSWORD']));
    // The reply holds the link as an encoded string, but the redirect gets an object, so the
    // string is compared with its `token`.
    await vi.waitFor(() => expect(redirectAfterLogin).toHaveBeenCalledWith(expect.objectContaining({ token: hyperlink })));
  });

  it('has the address proved first when the session allows nothing yet', async () => {
    register(registered(['PREAUTH']));
    // The link travels along in the query, so that it is still known after the address has been
    // proved.
    await vi.waitFor(() => expect(currentAddress()).toBe(`/ngx-signin/email-validation/send/${email}?hyperlink=${hyperlink}`));
    expect(redirectAfterLogin).not.toHaveBeenCalled();
  });

  // Both cases lose the answer to the registration and find the account by logging in. The first
  // login gives a full session and redirects. The second is refused as NOT_VALIDATED, which still
  // proves that the account exists, so a limited session is fetched and the address has to be
  // proved.
  it.each([
    { login: registered(['LOGIN', 'LOGIN_PASSWORD']), url: '' },
    { login: { success: false, reason: LoginReason.NOT_VALIDATED }, url: `/ngx-signin/email-validation/send/${email}` },
  ])('goes on after a lost answer when the account is there: $url', async ({ login, url }) => {
    const lost = { success: false, isUncertain: true };
    register(lost, { [authApi.login.url]: login, [authApi.pre.url]: { jwt: registered(['PREAUTH']).jwt } });
    // One check for both cases: where a `url` is expected there must be 0 redirects, and otherwise
    // exactly 1.
    await vi.waitFor(() => expect([currentAddress(), redirectAfterLogin.mock.calls.length]).toEqual([url, url ? 0 : 1]));
  });

  it('says that nothing came of it when there is no account', () => {
    const refusal = { success: false, reason: LoginReason.NO_ACCOUNT };
    const lost = { success: false, isUncertain: true, isOutage: true, message: notCertain };
    // The look-up makes it certain that nothing was registered, so the doubtful `notCertain` has
    // to give way to the plain `connectionFailed`.
    expect(register(lost, { [authApi.login.url]: refusal })?.error).toBe(connectionFailed);
  });

  // The last case has no `reason`, so the message in the reply is shown as it is.
  it.each([
    [{ reason: RegistrationReason.EMAIL_EXISTS }, 'There is already an account for this email'],
    [{ reason: RegistrationReason.INVALID_PASSWORD }, 'The password is too short'],
    [{ message: 'Network connection failed; please retry' }, 'Network connection failed; please retry'],
  ])('stays, and says why, after %j', (failure, error) => {
    expect(register({ success: false, ...failure })).toMatchObject({ inProgress: false, error });
    expect(redirectAfterLogin).not.toHaveBeenCalled();
  });
});
