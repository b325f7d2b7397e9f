import { TestBed } from '@angular/core/testing';
import { encodeHyperlink, HyperlinkAction } from '@core/hyperlinks/hyperlink.api';
import { log } from '@core/log/logger';
import { authApi, UseHyperlinkReason } from '@core/session/auth.api';
import { SigninStore } from '../signin-store';
import { provideSignin } from '../signin.testing';
import { UseEmailValidationView, UseEmailValidationViewModel } from './use-email-validation.view-model';

const expired = { success: false, reason: UseHyperlinkReason.HYPERLINK_EXPIRED };

it.each([
  ['EMAIL_VALIDATION', 'Link expired.'],
  ['LOGIN', 'Link invalid.'],
] as const)('says why the address cannot be proved with a link for %s, and hands the link to no login', async (actionType, error) => {
  const action: HyperlinkAction = { actionType, email: 'ada@sample.test' };
  const token = encodeHyperlink(action, 'x'.repeat(43));
  const logged = vi.spyOn(log, 'error').mockReturnValue();
  TestBed.configureTestingModule({ providers: [provideSignin({ [authApi.validateEmail.url]: expired }), UseEmailValidationViewModel] });
  TestBed.inject(SigninStore).updateUser({ hyperlink: { action, token } });
  let view: UseEmailValidationView | undefined;
  TestBed.inject(UseEmailValidationViewModel).view.subscribe((it) => (view = it));
  await vi.waitFor(() => expect(view).toEqual({ error }));
  expect(TestBed.inject(SigninStore).currentUser.hyperlink).toBeUndefined();
  expect(String(logged.mock.calls)).not.toContain(token);
});
