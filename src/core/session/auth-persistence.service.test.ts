/*
 * Checks which session is in force as logins, edit links and logouts change what the device and
 * the tab hold. The tests work on the real `localStorage` and `sessionStorage`: the first is
 * shared by all tabs, the second belongs to one. Copying, clearing and restoring `sessionStorage`
 * therefore plays a switch between tabs. The service reads the storage at each getter, so it
 * notices such swaps without being told.
 */
import { TestBed } from '@angular/core/testing';
import { AccountStorageService } from './account-storage.service';
import { AuthPersistenceService } from './auth-persistence.service';
import { SESSION_STORAGE_KEY } from './claims.api';
import { encodeJwt } from './jwt.testing';
import { LastLoginPersistenceService } from './last-login-persistence.service';
import { LoginVia } from './login-via.api';

const ada = encodeJwt({ accountId: 'a', profileId: 'p', email: 'ada@example.test' });
const bob = encodeJwt({ accountId: 'b', profileId: 'p', email: 'bob@example.test' });
const edit = encodeJwt({ sub: 'edit', orgId: 'expo', accountId: 'guest', profileId: 'guest' });

describe('AuthPersistenceService', () => {
  let auth: AuthPersistenceService;

  beforeEach(() => {
    // Cleared before the service is created, because its constructor may copy an edit session from
    // the device into the tab.
    localStorage.clear();
    sessionStorage.clear();
    auth = TestBed.inject(AuthPersistenceService);
  });
  afterEach(() => vi.restoreAllMocks());

  it('keeps the session on the device until it is cleared', () => {
    auth.setAuthStr(ada);
    expect(JSON.parse(localStorage.getItem(SESSION_STORAGE_KEY) ?? '')).toEqual({ jwt: ada, email: 'ada@example.test' });
    expect(auth.getAuth()).toMatchObject({ accountId: 'a', encoded: ada });
    // The same object, not an equal one: `jwt` compares by identity, so a token parsed anew at
    // each read would be emitted as a change.
    expect(auth.getAuth()).toBe(auth.getAuth());

    // Created after the login, so that it remembers account `a` as that of the page. This is why
    // it drops the late write below, when no account is left.
    const entries = TestBed.inject(AccountStorageService);
    // Has no `value` field, so the logout does not take it for an entry of the account.
    localStorage.setItem('of the device', '{"size":1}');
    entries.set('Mivora-unsent', ['secret']);
    entries.set('Mivora-chat-drafts', ['secret'], 'TAB');
    auth.clearAuth();
    entries.set('Mivora-unsent', ['written too late']);
    expect([auth.getAuth(), auth.getEmail(), sessionStorage.length]).toEqual([undefined, undefined, 0]);
    expect({ ...localStorage }).toEqual({ 'of the device': '{"size":1}' });
  });

  it('offers the new address of the account for the next login, and not that of somebody else', () => {
    const last = TestBed.inject(LastLoginPersistenceService);
    last.setLogin('ada@example.test', LoginVia.PASSWORD, 'agency');
    auth.setAuthStr(ada);
    auth.setAuthStr(encodeJwt({ accountId: 'a', profileId: 'p', email: 'ada@new.test' }));
    expect(last.lastLogin).toMatchObject({ email: 'ada@new.test', loginVia: LoginVia.PASSWORD, agencyId: 'agency' });
    // The account differs from the one before, so `changeEmail` is not called.
    auth.setAuthStr(bob);
    expect(last.lastLogin).toMatchObject({ email: 'ada@new.test' });
  });

  it('keeps the login while an edit link is in use, for the other tabs and the next start', () => {
    auth.setAuthStr(ada);
    auth.setAuthStr(edit);
    expect([auth.getAuth(), auth.isLoginWaiting]).toEqual([expect.objectContaining({ accountId: 'guest' }), true]);
    const guest = { ...sessionStorage };
    // Another tab has no edit session of its own and falls back to the login, though the device
    // holds the edit session too.
    sessionStorage.clear();
    expect([auth.getAuth(), auth.isLoginWaiting]).toEqual([expect.objectContaining({ accountId: 'a' }), false]);

    Object.assign(sessionStorage, guest);
    // Has the form of an account's entry, which a logout from the login itself would delete. Here
    // only the edit session ends.
    localStorage.setItem('private', '{"accountId":"a","value":1}');
    auth.clearAuth();
    expect([auth.getAuth(), localStorage.getItem('private')]).toEqual([expect.objectContaining({ accountId: 'a' }), expect.any(String)]);
  });

  it('edits in each tab by its own link, until the backend refuses that', () => {
    const other = encodeJwt({ sub: 'edit', orgId: 'expo', accountId: 'guest', profileId: 'guest', editScope: ['tools'] });
    auth.setAuthStr(edit);
    const tab = { ...sessionStorage };
    auth.setAuthStr(other);
    expect(auth.getAuth()?.encoded).toBe(other);
    // Back in the first tab: its own link wins over the newer one on the device.
    Object.assign(sessionStorage, tab);
    expect(auth.getAuth()?.encoded).toBe(edit);

    const renewed = vi.fn();
    // The refused text is remembered, so the next read skips the tab's copy and finds `other` on
    // the device. That is a different token of the same user, which `renewed` emits at once.
    auth.refuse(auth.getAuth()!).subscribe(renewed);
    expect([auth.getAuth()?.encoded, renewed.mock.calls.length]).toEqual([other, 1]);
  });

  it('lets whoever has no login edit in this tab alone, until they log in', () => {
    auth.setAuthStr(edit);
    expect([auth.getAuth(), auth.isLoginWaiting]).toEqual([expect.objectContaining({ accountId: 'guest' }), false]);
    const tab = { ...sessionStorage };
    sessionStorage.clear();
    expect(auth.getAuth()).toBeUndefined();
    Object.assign(sessionStorage, tab);
    // The login removes the tab's edit session, so the logout after it ends the login and does not
    // lead back to the link.
    auth.setAuthStr(ada);
    auth.clearAuth();
    expect(auth.getAuth()).toBeUndefined();
  });

  it('follows a change of session in another tab', () => {
    auth.setAuthStr(ada);
    expect(auth.getEmail()).toBe('ada@example.test');
    // Written past the service, as another tab would do. The changed text makes the next read
    // parse again.
    localStorage.setItem(SESSION_STORAGE_KEY, JSON.stringify({ jwt: bob, email: 'bob@example.test' }));
    expect(auth.getAuth()).toMatchObject({ accountId: 'b' });
  });

  it('changes nothing once frozen', () => {
    auth.setAuthStr(ada);
    auth.freeze();
    auth.setAuthStr(bob);
    auth.clearAuth();
    // Reading still works after `freeze`; only changes are ignored.
    expect(auth.getAuth()).toMatchObject({ accountId: 'a' });
  });

  it('keeps the session when the new token is invalid', () => {
    auth.setAuthStr(ada);
    // The text is parsed before anything is stored, so the failure leaves the storage untouched.
    expect(() => auth.setAuthStr('damaged')).toThrow();
    expect(auth.getAuth()).toMatchObject({ accountId: 'a' });
  });

  // In the last row the email is taken over before the token fails to parse, so it survives.
  it.each([
    { stored: '{"jwt":"ey', email: undefined },
    { stored: 'null', email: undefined },
    { stored: '{"jwt":"secret","email":"ada@example.test"}', email: 'ada@example.test' },
  ])('has no token when the device holds $stored, and does not log it', ({ stored, email }) => {
    const error = vi.spyOn(console, 'error').mockReturnValue();
    localStorage.setItem(SESSION_STORAGE_KEY, stored);
    expect([auth.getAuth(), auth.getEmail()]).toEqual([undefined, email]);
    // Two getters, but one message: the unreadable text is remembered and not parsed again. The
    // exact arguments also show that no error object, which could quote the token, is passed
    // along.
    expect(error.mock.calls).toEqual([['the stored session cannot be read']]);
  });
});
