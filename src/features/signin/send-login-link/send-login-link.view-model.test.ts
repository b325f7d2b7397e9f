/*
 * Checks where the two kinds of sending lead, and that a failure keeps the user on the screen with
 * a message. Each case sets up its own module with replies keyed by request URL, sends one event
 * and then looks at the view or the address.
 */
import { TestBed } from '@angular/core/testing';
import { authApi, SendLoginLinkReason } from '@core/session/auth.api';
import { currentAddress, provideSignin } from '../signin.testing';
import { type SendLoginLinkEvent, type SendLoginLinkView, SendLoginLinkViewModel } from './send-login-link.view-model';

const email = 'ada@sample.test';
const { sendLoginLink, sendPasswordReset } = authApi;

describe('SendLoginLinkViewModel', () => {
  function send(type: SendLoginLinkEvent['type'], replies = {}) {
    TestBed.configureTestingModule({ providers: [provideSignin(replies), SendLoginLinkViewModel] });
    const viewModel = TestBed.inject(SendLoginLinkViewModel);
    let view: SendLoginLinkView | undefined;
    viewModel.view.subscribe((it) => (view = it));
    viewModel.handle({ type, email });
    // A snapshot: emissions after this return no longer reach the caller.
    return view;
  }

  it.each([
    ['SEND_LINK', {}, `/ngx-signin/login-link/resend/${email}`],
    [
      'SEND_LINK',
      { [sendLoginLink.url]: { success: false, reason: SendLoginLinkReason.FORBIDDEN } },
      `/ngx-signin/login/password/${email}`,
    ],
    ['CHANGE_PASSWORD', {}, `/ngx-signin/password-reset/resend/${email}`],
  ] as const)('%s, answered with %j, leads to %s', async (type, replies, address) => {
    send(type, replies);
    // Navigation ends later than handle(), hence the waiting.
    await vi.waitFor(() => expect(currentAddress()).toBe(address));
  });

  it.each([
    ['SEND_LINK', sendLoginLink],
    ['CHANGE_PASSWORD', sendPasswordReset],
  ] as const)('stays, and says why, when %s fails', async (type, { url, reasonEnum }) => {
    const view = send(type, { [url]: { success: false, reason: reasonEnum.NOT_FOUND } });
    // toEqual ignores keys that are undefined, so inProgress need not be listed.
    expect(view).toEqual({ email, error: 'Account not found' });
    // Gives a pending promise callback the chance to navigate before the address is checked.
    await Promise.resolve();
    expect(currentAddress()).toBe('');
  });
});
