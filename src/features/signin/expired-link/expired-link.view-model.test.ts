/*
 * Checks where each event of the expired link screen leads and what the screen shows for different
 * links, accounts and logins. The open helper fakes the account information and the login,
 * navigates to a link-expired address and only then creates the view model. The first table
 * compares the address after an event, the second the view.
 */
import { TestBed } from '@angular/core/testing';
import { authApi } from '@core/session/auth.api';
import { LoginService } from '@core/session/login.service';
import { currentAddress, openAddress, provideSignin } from '../signin.testing';
import { type ExpiredLinkEvent, type ExpiredLinkView, ExpiredLinkViewModel } from './expired-link.view-model';

const email = 'ada@sample.test';

describe('ExpiredLinkViewModel', () => {
  // The account counts as registered unless info overrides it. Without loggedIn nobody is logged
  // in; with it, that address has a full login.
  async function open(type: string, info = {}, loggedIn?: string) {
    TestBed.configureTestingModule({
      providers: [
        provideSignin({ [authApi.info.url]: { isRegistered: true, ...info } }),
        ExpiredLinkViewModel,
        { provide: LoginService, useValue: { isLoggedIn: () => !!loggedIn, isLoginFull: () => !!loggedIn, email: () => loggedIn } },
      ],
    });
    // Has to finish before the view model is injected, because its fields read the link type and
    // the e-mail address once, on creation.
    await openAddress(`/ngx-signin/link-expired/${type}/${email}`);
    const viewModel = TestBed.inject(ExpiredLinkViewModel);
    let view: ExpiredLinkView | undefined;
    viewModel.view.subscribe((it) => (view = it));
    return { viewModel, view: () => view };
  }

  // An unknown type such as NONSENSE is treated as LOGIN, so SEND ends at login-link/resend.
  // LOG_IN drops the address, as the user wants to enter another one.
  it.each<[string, ExpiredLinkEvent['type'], string]>([
    ['LOGIN', 'SEND', `login-link/resend/${email}`],
    ['EMAIL_VALIDATION', 'SEND', `email-validation/send/${email}`],
    ['PASSWORD_RESET', 'SEND', `password-reset/resend/${email}`],
    ['NONSENSE', 'SEND', `login-link/resend/${email}`],
    ['LOGIN', 'USE_PASSWORD', `login/password/${email}`],
    ['LOGIN', 'REGISTER', `register/email?email=${email}`],
    ['LOGIN', 'LOG_IN', 'login/email'],
  ])('%s, %s leads to %s', async (linkType, type, address) => {
    const { viewModel } = await open(linkType);
    viewModel.handle({ type });
    // The handler returns before its navigation is done, so the address is polled.
    await vi.waitFor(() => expect(currentAddress()).toBe(`/ngx-signin/${address}`));
  });

  it.each([
    ['LOGIN', {}, undefined, { isLoggedIn: false, isRegistered: true }],
    ['LOGIN', { isRegistered: false }, undefined, { isLoggedIn: false, isRegistered: false }],
    ['EMAIL_VALIDATION', {}, email, { isLoggedIn: true }],
    ['EMAIL_VALIDATION', {}, 'ben@sample.test', { isLoggedIn: false }],
    ['PASSWORD_RESET', {}, email, { isLoggedIn: false }],
  ])('for %s, with %j and a login of %s, shows %j', async (linkType, info, loggedIn, shown) => {
    const { view } = await open(linkType, info, loggedIn);
    expect(view()).toMatchObject({ email, ...shown });
  });
});
