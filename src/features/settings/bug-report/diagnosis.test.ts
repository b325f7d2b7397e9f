/*
 * Runs the diagnosis through a failed request and a successful retry, and compares the facts as
 * plain lines of text. At the end it makes sure that the encoded token is nowhere in the view.
 */
import { TestBed } from '@angular/core/testing';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { LoginService } from '@core/session/login.service';
import { readAccount } from '@repositories/account/account-model';
import { AccountService } from '@repositories/account/account.service';
import { of } from 'rxjs';
import { type DiagnosisView, DiagnosisViewModel } from './diagnosis.view-model';

it('tells what is known of the login, and never the token', () => {
  const email = 'anna@sample.test';
  // Has no `iss`, `sub` or `eventId`, whose facts therefore have an empty text.
  const decoded = { iat: 1700000000, scope: ['LOGIN', 'LOGIN_PASSWORD'], sessionId: 's2' };
  // Months count from zero, so 4 is May: far enough from New Year that no time zone changes the
  // year expected below.
  const history = [{ sessionId: 's1', date: Date.UTC(2026, 4, 1, 10) }];
  // The order matters: the first answer is for the request on subscription, the second for
  // `RETRY`.
  const post = vi
    .fn()
    .mockReturnValueOnce(of({ success: false, message: 'The backend is away' }))
    .mockReturnValueOnce(of({ success: true, email, isEmailValidated: true, sessions: ['s1', 's2'], history }));
  TestBed.configureTestingModule({
    providers: [
      DiagnosisViewModel,
      { provide: HttpApiCallService, useValue: { post } },
      { provide: AccountService, useValue: { account: of(readAccount({ timezone: 'Europe/Oslo', wantEmail: 'NO_CHAT' }, '')) } },
      { provide: LoginService, useValue: { email: () => email, isLoggedIn: () => true, jwt: { encoded: 'SECRET', decoded } } },
    ],
  });
  const viewModel = TestBed.inject(DiagnosisViewModel);
  let view!: DiagnosisView;
  viewModel.view.subscribe((it) => (view = it));
  // Leaves out facts without a text and joins the others as "label text"; undefined counts as no
  // facts.
  const texts = (facts: DiagnosisView['login'] = []) => facts.filter(({ text }) => text).map(({ label, text }) => `${label} ${text}`);

  expect(post.mock.lastCall?.[0].url).toBe('/api/v1/account/info');
  expect(texts(view.login)).toEqual([
    `Email: ${email}`,
    'Logged in: true',
    'jwt.iat: 1700000000',
    'jwt.sessionId: s2',
    'jwt.scope: LOGIN, LOGIN_PASSWORD',
  ]);
  // The account above names no locale and no digest, so these two are the defaults of
  // `readAccount`.
  expect(texts(view.settings)).toEqual(['Locale: EN_US', 'Timezone: Europe/Oslo', 'Want email: NO_CHAT', 'Email digest: false']);
  expect([view.error, view.database]).toEqual(['The backend is away', undefined]);

  viewModel.handle({ type: 'RETRY' });
  expect(view.error).toBeUndefined();
  expect(texts(view.database)).toEqual([
    `Email: ${email}`,
    'Email is validated: true',
    'Session IDs: #1: Session s1\n#2: Session s2',
    expect.stringMatching(/^Login history: #1: Session s1 at .*2026/),
  ]);
  // Searches the whole view, also the facts that `texts` leaves out.
  expect(JSON.stringify(view)).not.toContain('SECRET');
});
