import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { FirebaseAuthService } from '../firebase/firebase-auth.service';
import { ExpiredLinkError } from '../hyperlinks/hyperlink-error';
import { readStoredLocale } from '../locale/locale-info';
import { Locale } from '../locale/locale.api';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { UserError } from '../requests/refusal';
import { AuthPersistenceService } from './auth-persistence.service';
import { encodeJwt } from './jwt.testing';
import { LastLoginPersistenceService } from './last-login-persistence.service';
import { LoginVia } from './login-via.api';
import { OneTimeLoginService } from './one-time-login.service';

const ada = { accountId: 'ada', profileId: 'ada', email: 'ada@sample.test', sessionId: 'new', scope: ['LOGIN', 'LOGIN_OTP'] };

function setUp(reply: object, session?: object) {
  const post = vi.fn((_: { readonly url: string }, __: object) => of(reply));
  const logIntoFirebase = vi.fn(() => Promise.resolve());
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpApiCallService, useValue: { post } },
      { provide: FirebaseAuthService, useValue: { login: logIntoFirebase } },
    ],
  });
  localStorage.clear();
  const auth = TestBed.inject(AuthPersistenceService);
  if (session) auth.setAuthStr(encodeJwt(session));
  return { post, logIntoFirebase, auth, service: TestBed.inject(OneTimeLoginService) };
}

it.each<[string, object | undefined, string]>([
  ['nobody', undefined, 'new'],
  ['somebody who has only typed the address', { ...ada, sessionId: 'old', scope: ['PREAUTH'] }, 'new'],
  ['a full login of the same account', { ...ada, sessionId: 'old', scope: ['LOGIN', 'LOGIN_PASSWORD'] }, 'old'],
])('a one-time password, used after %s, leaves the session %3$s', async (_, session, sessionId) => {
  const reply = { success: true, jwt: encodeJwt(ada), firebaseToken: 'fire', locale: 'KLINGON', loginVia: 'GOOGLE' };
  const { post, logIntoFirebase, auth, service } = setUp(reply, session);
  await service.login('ada', 'secret', Locale.DE_DE);
  expect(post.mock.calls).toEqual([
    [expect.objectContaining({ url: '/api/v1/auth/otp' }), { accountId: 'ada', otp: 'secret', locale: 'DE_DE' }],
  ]);
  expect(auth.getAuth()?.sessionId).toBe(sessionId);
  expect(TestBed.inject(LastLoginPersistenceService).lastLogin?.loginVia).toBe(sessionId === 'new' ? LoginVia.GOOGLE : undefined);
  expect(readStoredLocale()).toBe(Locale.EN_US);
  expect(logIntoFirebase).toHaveBeenCalledWith('fire');
});

it('tells a password that no longer works from a lost connection, and keeps the session', async () => {
  const { service, auth } = setUp({ success: false, reason: 'UseOtpReason.HYPERLINK_EXPIRED' }, { ...ada, accountId: 'bea' });
  await expect(service.login('ada', 'used')).rejects.toBeInstanceOf(ExpiredLinkError);
  expect(auth.getAuth()).toMatchObject({ accountId: 'bea' });
  TestBed.resetTestingModule();
  const offline = setUp({ success: false, message: 'Network connection failed' });
  await expect(offline.service.login('ada', 'secret')).rejects.toEqual(new UserError('Network connection failed'));
});
