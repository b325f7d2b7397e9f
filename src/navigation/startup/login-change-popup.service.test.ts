/*
 * Checks what a page does once another tab has changed the stored session. Each test signs in and
 * starts the watch with `startAs`, then lets `inAnotherTab` rewrite the storage entry and fire the
 * event. The dialog and the reload are mocks, so a test can see that the dialog opens, answer it
 * by emitting on `closed`, and look at what follows.
 */
import { TestBed } from '@angular/core/testing';
import { log } from '@core/log/logger';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { SESSION_STORAGE_KEY, type TokenClaims } from '@core/session/claims.api';
import { encodeJwt } from '@core/session/jwt.testing';
import { ReloadService } from '@core/session/reload.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { Subject } from 'rxjs';
import { LoginChangePopupService } from './login-change-popup.service';

const ada = { accountId: 'ada', profileId: 'p' };
const visitor = { sub: 'anon', scope: ['ORG_ANON'], sessionId: 'tom', orgId: 'expo' };

describe('LoginChangePopupService', () => {
  // Reads `closed` only when called, so it returns the subject that `beforeEach` has made for the
  // current test.
  const open = vi.fn(() => closed);
  const loadRoot = vi.fn();
  let closed: Subject<undefined>;

  function startAs(claims: Partial<TokenClaims>): void {
    // The session must be there first: the watch takes the user found at its start as the one to
    // compare with.
    TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt(claims));
    TestBed.inject(LoginChangePopupService).watchForLoginChange();
  }

  // A browser fires `storage` only in the other tabs, not in the one that writes, so the event is
  // sent by hand.
  function inAnotherTab(claims?: Partial<TokenClaims>): void {
    localStorage.setItem(SESSION_STORAGE_KEY, claims ? JSON.stringify({ jwt: encodeJwt(claims) }) : '');
    window.dispatchEvent(new StorageEvent('storage'));
  }

  beforeEach(() => {
    closed = new Subject();
    vi.spyOn(log, 'warn').mockReturnValue();
    vi.clearAllMocks();
    // Spied on before the service starts, so that `afterEach` finds the arguments of its listeners
    // in the calls.
    vi.spyOn(window, 'addEventListener');
    TestBed.configureTestingModule({
      providers: [
        { provide: GenericDialogService, useValue: { open } },
        { provide: ReloadService, useValue: { loadRoot, load: vi.fn(), baseUrl: '/' } },
      ],
    });
  });
  afterEach(() => {
    // The service never removes its listeners, and the tests of a file share one page.
    for (const listener of vi.mocked(window.addEventListener).mock.calls) window.removeEventListener(...listener);
    // Comes after the loop, which reads the calls from the spy.
    vi.restoreAllMocks();
  });

  it.each([
    { what: 'another account', claims: { ...ada, accountId: 'bob' } },
    { what: 'a logout', claims: undefined },
    { what: 'an account that has to prove its address', claims: { ...ada, scope: ['PREAUTH'] } },
  ])('stops the page for $what', async ({ claims }) => {
    startAs(ada);
    inAnotherTab(claims);
    const [auth, stored] = [TestBed.inject(AuthPersistenceService), localStorage.getItem(SESSION_STORAGE_KEY)];
    // Plays a late answer that would bring the old session back. The blocked page must neither
    // take it nor overwrite what the other tab has stored.
    auth.setAuthStr(encodeJwt(ada));
    expect([auth.getAuth(), localStorage.getItem(SESSION_STORAGE_KEY)]).toEqual([undefined, stored]);
    await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
    expect(loadRoot).not.toHaveBeenCalled();
    closed.next(undefined);
    await vi.waitFor(() => expect(loadRoot).toHaveBeenCalledOnce());
  });

  it.each([
    { what: 'ended', claims: undefined, title: 'Your visit has ended' },
    { what: 'followed by a login', claims: ada, title: 'Your login has changed' },
  ])('says what has become of a visit that was $what', async ({ claims, title }) => {
    startAs(visitor);
    inAnotherTab(claims);
    await vi.waitFor(() => expect(open).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ title })));
  });

  it('leads from the chat of a visit that the event has ended to that of the next visit', async () => {
    location.hash = '/inbox/chat/VENDOR_ANON-expo-booth-tom';
    startAs(visitor);
    TestBed.inject(WantedPlaceService).beginHere();
    inAnotherTab();
    await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
    closed.next(undefined);
    const wanted = TestBed.inject(WantedPlaceService);
    await vi.waitFor(() => expect(wanted.isClosed).toBe(true));
    // Stands for the next page load, as the services are made anew.
    TestBed.resetTestingModule();
    TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ ...visitor, sessionId: 'two' }));
    // The last part of the chat's name is the visit's session id, so `tom` has to become `two`.
    expect(TestBed.inject(WantedPlaceService).take()).toBe('/inbox/chat/VENDOR_ANON-expo-booth-two');
    location.hash = '';
  });

  it('lets the same account go on with another token', () => {
    startAs(ada);
    inAnotherTab({ ...ada, admin: true });
    const auth = TestBed.inject(AuthPersistenceService);
    auth.setAuthStr(encodeJwt(ada));
    expect(auth.getAuth()?.isAdmin).toBe(false); // the page can still change its session
  });
});
