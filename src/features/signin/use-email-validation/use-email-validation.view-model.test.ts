/*
 * Gives the view model a refused link and checks the error text or the address it leads to, that
 * the store no longer holds the link, and that the token is not in the error log.
 */
import { TestBed } from '@angular/core/testing';
import { encodeHyperlink, type HyperlinkAction } from '@core/hyperlinks/hyperlink.api';
import { log } from '@core/log/logger';
import { authApi, UseHyperlinkReason } from '@core/session/auth.api';
import { SigninStore } from '../signin-store';
import { currentAddress, provideSignin } from '../signin.testing';
import { type UseEmailValidationView, UseEmailValidationViewModel } from './use-email-validation.view-model';

const { HYPERLINK_EXPIRED, HYPERLINK_INVALID } = UseHyperlinkReason;

// The LOGIN row expects "Link invalid." although its reason is an expired link, because the view
// model stops at the wrong action type before it sends anything.
it.each([
  ['EMAIL_VALIDATION', HYPERLINK_EXPIRED, undefined, '/ngx-signin/link-expired/EMAIL_VALIDATION/ada@sample.test'],
  ['EMAIL_VALIDATION', HYPERLINK_INVALID, 'Link invalid.', ''],
  ['LOGIN', HYPERLINK_EXPIRED, 'Link invalid.', ''],
] as const)('with a link for %s that is refused as %s, says "%s" or leads on, and hands the link to no login', async (...row) => {
  const [actionType, reason, error, address] = row;
  const action: HyperlinkAction = { actionType, email: 'ada@sample.test' };
  const token = encodeHyperlink(action, 'x'.repeat(43));
  const logged = vi.spyOn(log, 'error').mockReturnValue();
  TestBed.configureTestingModule({
    providers: [provideSignin({ [authApi.validateEmail.url]: { success: false, reason } }), UseEmailValidationViewModel],
  });
  // Has to come before the view model is injected, whose constructor already reads the link.
  TestBed.inject(SigninStore).updateUser({ hyperlink: { action, token } });
  let view: UseEmailValidationView | undefined;
  TestBed.inject(UseEmailValidationViewModel).view.subscribe((it) => (view = it));
  await vi.waitFor(() => expect([view, currentAddress()]).toEqual([{ error }, address]));
  expect(TestBed.inject(SigninStore).currentUser.hyperlink).toBeUndefined();
  // `String` also writes out the message of an `Error` among the arguments, so a token inside it
  // would be found.
  expect(String(logged.mock.calls)).not.toContain(token);
});
