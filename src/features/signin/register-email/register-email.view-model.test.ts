/*
 * Runs the view model against canned replies keyed by endpoint URL and checks the button label,
 * the address it ends on and the error it shows. `goOn` does the common work: it wires the
 * replies, has the store load the account info, sends CONTINUE and waits for the action to settle.
 * A test then only states a reply and the expected outcome.
 */
import { TestBed } from '@angular/core/testing';
import { authApi, SendLoginLinkReason } from '@core/session/auth.api';
import { OAuthLoginService } from '@core/session/o-auth-login.service';
import { SigninStore } from '../signin-store';
import { currentAddress, provideSignin } from '../signin.testing';
import { type RegisterEmailView, RegisterEmailViewModel } from './register-email.view-model';

const email = 'ada@sample.test';
/**
 * Base reply of a registered account with a password; the cases spread it and override what
 * differs.
 */
const account = { isRegistered: true, email, loginVia: 'PASSWORD', providerLoginVia: [], isPasswordEnabled: true };

describe('RegisterEmailViewModel', () => {
  const loginVia = vi.fn(() => Promise.resolve());

  async function goOn(info: object, replies = {}): Promise<RegisterEmailView | undefined> {
    TestBed.configureTestingModule({
      providers: [provideSignin({ [authApi.info.url]: info, ...replies }), RegisterEmailViewModel],
    });
    // Replaced on the injected instance before the view model exists, so that no real provider
    // login starts.
    TestBed.inject(OAuthLoginService).loginVia = loginVia;
    const viewModel = TestBed.inject(RegisterEmailViewModel);
    let view: RegisterEmailView | undefined;
    viewModel.view.subscribe((it) => (view = it));
    // Must come before CONTINUE: the view model waits for `authInfo` but does not request it
    // itself.
    TestBed.inject(SigninStore).authInfoEmail(email);
    viewModel.handle({ type: 'CONTINUE', email });
    await vi.waitFor(() => expect(view?.inProgress).toBe(false));
    return view;
  }

  it.each([
    ['Sign up', '/ngx-signin/register/password', { isRegistered: false, email }],
    ['Login', `/ngx-signin/login/fixed/${email}`, account],
    ['Login', `/ngx-signin/login/fixed/${email}`, { ...account, loginVia: 'ZEVODAZOVOD' }], // a provider that offers no login
    ['Login', `/ngx-signin/login-link/resend/${email}`, { ...account, loginVia: 'LINK', isPasswordEnabled: false }],
  ])('says "%s" and leads to %s', async (buttonLabel, address, info) => {
    expect(await goOn(info)).toMatchObject({ buttonLabel, error: undefined });
    expect(currentAddress()).toBe(address);
    // The sign-up route carries no address, so the next screen depends on finding it in the store.
    if (!info.isRegistered) expect(TestBed.inject(SigninStore).currentUser.email).toBe(email);
  });

  it('logs in with the provider that the account uses', async () => {
    expect(await goOn({ ...account, loginVia: 'GOOGLE' })).toMatchObject({ buttonLabel: 'Social login via Google' });
    // The reply says `GOOGLE`, while the login service is handed `LoginVia.GOOGLE`; this pins the
    // conversion in between.
    expect(loginVia).toHaveBeenCalledWith('LoginVia.GOOGLE', undefined, undefined);
  });

  it('stays, and says why, when the login link cannot be sent', async () => {
    const refused = { success: false, reason: SendLoginLinkReason.HYPERLINK_EXPIRED };
    const info = { ...account, loginVia: 'LINK', isPasswordEnabled: false };
    expect(await goOn(info, { [authApi.sendLoginLink.url]: refused })).toMatchObject({ email, error: 'Hyperlink expired' });
    expect(currentAddress()).toBe('');
  });
});
