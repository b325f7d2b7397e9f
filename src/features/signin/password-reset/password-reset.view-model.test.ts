/*
 * Checks the reset of a password from the link in the store to the place where the user ends up.
 * The cases cover a changed password, a lost answer, expired links and links of the wrong kind.
 * Each test goes through `open`, which prepares the replies, puts the link into the store and
 * records the views.
 */
import { TestBed } from '@angular/core/testing';
import { encodeHyperlink, type Hyperlink, type HyperlinkAction } from '@core/hyperlinks/hyperlink.api';
import { notCertain } from '@core/requests/http-api-call.service';
import { connectionFailed } from '@core/requests/outage';
import { authApi, LoginReason } from '@core/session/auth.api';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { SigninStore } from '../signin-store';
import { currentAddress, provideSignin } from '../signin.testing';
import { type PasswordResetView, PasswordResetViewModel } from './password-reset.view-model';

/**
 * Makes a link whose token encodes the same action that it carries. Equal input has to give an
 * equal token, as the first test builds the login link twice and compares the two.
 */
const link = (actionType: 'LOGIN' | 'PASSWORD_RESET'): Hyperlink => {
  const action: HyperlinkAction = { actionType, email: 'ada@sample.test' };
  return { action, token: encodeHyperlink(action, 'x'.repeat(43)) };
};
const { usePasswordReset } = authApi;

describe('PasswordResetViewModel', () => {
  // Shared by the whole block. Only the first test replies with a link to open, so its count of
  // exactly one call holds.
  const gotoHyperlinkAction = vi.fn();

  function open(hyperlink: Hyperlink | undefined, reply = {}, login = {}) {
    TestBed.configureTestingModule({
      providers: [
        provideSignin({ [usePasswordReset.url]: reply, [authApi.login.url]: login }),
        PasswordResetViewModel,
        { provide: HomeLibRouteService, useValue: { gotoHyperlinkAction } },
      ],
    });
    // Has to come before the view model is created, which reads the link while its fields are
    // initialized.
    TestBed.inject(SigninStore).updateUser({ hyperlink });
    const viewModel = TestBed.inject(PasswordResetViewModel);
    const views: PasswordResetView[] = [];
    viewModel.view.subscribe((view) => views.push(view));
    // `view` is a function, so that a test gets the latest view at the time of asking and not the
    // one at opening.
    return { viewModel, view: () => views.at(-1) };
  }

  it('opens the login link that the new password brings', () => {
    const { viewModel } = open(link('PASSWORD_RESET'), { hyperlink: link('LOGIN').token });
    viewModel.handle({ type: 'CHANGE_PASSWORD', password: 'engine' });
    expect(gotoHyperlinkAction).toHaveBeenCalledExactlyOnceWith(link('LOGIN').token);
  });

  it('says that nothing has changed when an answer is lost and the new password does not log in', () => {
    const lost = { success: false, isUncertain: true, isOutage: true, message: notCertain };
    // The change gets no certain answer, so the view model tries to log in with the new password.
    // The refusal INVALID_PASSWORD shows that it is not in force, and the view goes back to an
    // error with the form still usable.
    const { viewModel, view } = open(link('PASSWORD_RESET'), lost, { success: false, reason: LoginReason.INVALID_PASSWORD });
    viewModel.handle({ type: 'CHANGE_PASSWORD', password: 'engine' });
    expect(view()).toMatchObject({ isPossible: true, inProgress: false, error: connectionFailed });
  });

  it.each([
    ['an hour ago', 'after a password is typed', 1],
    ['a week ago', 'at once', 24 * 7],
  ])('offers a new link in place of one that has expired %s, %s, and hands it to no login', async (_, moment, hours) => {
    // An hour has 3,600,000 ms. One hour is within the day that the view model allows for wrong
    // clocks, so the backend has to refuse the link first; 24 * 7 = 168 hours are well past it.
    const expired = { ...link('PASSWORD_RESET'), expires: Date.now() - hours * 3_600_000 };
    const { viewModel } = open(expired, { success: false, reason: usePasswordReset.reasonEnum.HYPERLINK_EXPIRED });
    // For the link of a week ago no event is sent, so the navigation must come from the
    // constructor alone.
    if (moment !== 'at once') viewModel.handle({ type: 'CHANGE_PASSWORD', password: 'engine' });
    await vi.waitFor(() => expect(currentAddress()).toBe('/ngx-signin/link-expired/PASSWORD_RESET/ada@sample.test'));
    // The link is gone from the store in both cases, so a later login cannot pick it up there.
    expect(TestBed.inject(SigninStore).currentUser.hyperlink).toBeUndefined();
  });

  // Neither a missing link nor a login link gives an address for the reset, although the login
  // link carries one.
  it.each([undefined, link('LOGIN')])('takes no other link', (hyperlink) => {
    expect(open(hyperlink).view()).toMatchObject({ isPossible: false, error: 'Link invalid.' });
  });
});
