import { TestBed } from '@angular/core/testing';
import { AuthPersistenceService } from './auth-persistence.service';
import type { TokenClaims } from './claims.api';
import { encodeJwt } from './jwt.testing';
import { LoginService } from './login.service';

const account = { accountId: 'a', profileId: 'p' };

describe('LoginService', () => {
  let login: LoginService;

  beforeEach(() => {
    localStorage.clear();
    login = TestBed.inject(LoginService);
  });

  it.each<{ claims?: Partial<TokenClaims>; yes: string[] }>([
    { yes: [] },
    { claims: { ...account, scope: ['PREAUTH'] }, yes: [] },
    { claims: { ...account, scope: ['LOGIN', 'LOGIN_PASSWORD'], admin: true }, yes: ['LoggedIn', 'Full', 'Event', 'Authorized', 'Admin'] },
    { claims: { ...account, scope: ['LOGIN', 'LOGIN_OTP'] }, yes: ['LoggedIn', 'Event', 'Authorized'] },
    { claims: { ...account, scope: ['EVENT'], eventId: 'e' }, yes: ['Event'] },
    { claims: { sub: 'anon', orgId: 'o', scope: ['ORG_ANON'] }, yes: ['Authorized'] },
  ])('with the token $claims answers yes to $yes', ({ claims, yes }) => {
    if (claims) TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt(claims));
    const answers = {
      LoggedIn: login.isLoggedIn(),
      Full: login.isLoginFull(),
      Event: login.canSeeAnyEvent(),
      Authorized: login.isAuthorized(),
      Admin: login.isAdmin(),
    };
    expect(Object.entries(answers).flatMap(([name, answer]) => (answer ? name : []))).toEqual(yes);
  });

  it('has no account id without a token, which is an error, nor for an anonymous visitor, which is none', () => {
    const error = vi.spyOn(console, 'error').mockReturnValue();
    expect(login.accountId()).toBeUndefined();
    expect(error.mock.calls).toEqual([['accessing account ID while not logged in']]);

    TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ ...account, sub: 'anon', orgId: 'o' }));
    expect(login.accountId()).toBeUndefined();
    expect(error).toHaveBeenCalledTimes(1);
  });
});
