/*
 * Checks that the last login survives a restart, that the older keys are still understood, and
 * that a damaged record is logged and then treated as absent. The service reads storage once,
 * while it is constructed, so each test has to fill `localStorage` before its first call of
 * `service()`. The clock is frozen at `now`, which makes the stored dates comparable.
 */
import { TestBed } from '@angular/core/testing';
import { LastLoginPersistenceService } from './last-login-persistence.service';
import { LoginVia } from './login-via.api';

const now = new Date('2026-03-01T12:00:00Z').getTime();

describe('LastLoginPersistenceService', () => {
  const service = () => TestBed.inject(LastLoginPersistenceService);

  beforeEach(() => {
    localStorage.clear();
    vi.useFakeTimers({ now });
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('remembers a login for the next start', () => {
    service().setLogin('ada@example.test', LoginVia.GOOGLE, 'agency');
    const lastLogin = { date: now, loginVia: LoginVia.GOOGLE, email: 'ada@example.test', agencyId: 'agency' };
    expect(service().lastLogin).toEqual(lastLogin);
    // Discards the injector, so that the next `service()` constructs a new instance, which can
    // know the login only from storage.
    TestBed.resetTestingModule();
    expect(service().lastLogin).toEqual(lastLogin);
  });

  it('takes over the older keys, and removes them with the next login', () => {
    localStorage.setItem('last-login-via', 'PASSWORD');
    localStorage.setItem('last-login-email', 'ada@example.test');
    // The older keys hold no date, so the moment of reading stands in for it.
    expect(service().lastLogin).toEqual({ date: now, loginVia: LoginVia.PASSWORD, email: 'ada@example.test' });
    service().setLogin('bob@example.test', LoginVia.LINK);
    expect(Object.keys(localStorage)).toEqual(['Mivora-last-login']);
  });

  it.each([
    { text: '{"email":"ada@exa', logged: 'SyntaxError' },
    { text: '{"date":"today","loginVia":"LINK","email":""}', logged: new Error('date: number expected') },
    { text: '{"date":1,"loginVia":"LINK"}', logged: new Error('email: string expected') },
    { text: '{"date":1,"loginVia":"LINK","email":"","agencyId":7}', logged: new Error('agencyId: optional string expected') },
  ])('counts the damaged record $text as no login', ({ text, logged }) => {
    const error = vi.spyOn(console, 'error').mockReturnValue();
    localStorage.setItem('Mivora-last-login', text);
    expect(service().lastLogin).toBeUndefined();
    // For the truncated JSON only the name `SyntaxError` may be logged, because the full error
    // could quote the stored e-mail address.
    expect(error.mock.calls).toEqual([['failed to decode last login', logged]]);
  });
});
