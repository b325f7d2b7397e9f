/*
 * Checks what a login leaves behind for the next page load, where the app goes then, and what
 * happens when a step fails. The backend, the page load and Firebase are replaced by stubs, while
 * the session, the last login, the locale and the whitelabel edition go through the real services.
 * Most tests follow a link from the request to `reload.replace`; `useLoginData` is also called
 * directly, to look at the stored values without a page load.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { FirebaseAuthService } from '../firebase/firebase-auth.service';
import { encodeHyperlink, type Hyperlink, type HyperlinkAction } from '../hyperlinks/hyperlink.api';
import { readStoredLocale } from '../locale/locale-info';
import { Locale } from '../locale/locale.api';
import { log } from '../log/logger';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { UserError } from '../requests/refusal';
import { AuthPersistenceService } from './auth-persistence.service';
import { authApi, type LoginData, UseHyperlinkReason } from './auth.api';
import { encodeJwt } from './jwt.testing';
import { LastLoginPersistenceService } from './last-login-persistence.service';
import { LoginActionService } from './login-action.service';
import { LoginVia } from './login-via.api';
import { ReloadService } from './reload.service';
import { WhitelabelStoreService } from './whitelabel-store.service';

/**
 * The token encodes the same action that stands next to it, so a token that is decoded again can
 * be compared with the whole link.
 */
const link = (action: HyperlinkAction): Hyperlink => ({ token: encodeHyperlink(action, 'x'.repeat(43)), action });
const login = link({ actionType: 'LOGIN', email: 'ada@sample.test' });
const visit = link({ actionType: 'ORG_ANON', orgId: 'expo', configId: 'visitors' });
const next = link({ actionType: 'ORG', orgId: 'expo', actionTarget: 'START' });
/**
 * Has a `sessionId` as well as an account, so the last test can tell the two kinds of session
 * apart by more than that id.
 */
const account = { accountId: 'ada', profileId: 'ada', sessionId: 's' };
const data: LoginData = { jwt: encodeJwt(account), email: 'ada@sample.test', loginVia: 'GOOGLE', locale: 'DE_DE' };

/**
 * Every call gets the same reply, by default a successful login. The Firebase stub is passed in by
 * the test that has to control when it settles.
 */
function setUp(reply: object = { success: true, ...data }, logIntoFirebase = vi.fn<(token: string) => Promise<void>>()) {
  const post = vi.fn(() => of(reply));
  const reload = { baseUrl: 'https://app.test/', replace: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpApiCallService, useValue: { post } },
      { provide: ReloadService, useValue: reload },
      { provide: FirebaseAuthService, useValue: { login: logIntoFirebase } },
    ],
  });
  return { post, reload, session: TestBed.inject(AuthPersistenceService), service: TestBed.inject(LoginActionService) };
}

describe('LoginActionService', () => {
  beforeEach(() => localStorage.clear());
  afterEach(() => vi.useRealTimers());

  it('keeps what the next page load needs of a login, and nothing of the one before', async () => {
    const { service, session } = setUp();
    const whitelabel = TestBed.inject(WhitelabelStoreService);
    const lastLogin = TestBed.inject(LastLoginPersistenceService);
    expect(await service.useLoginData({ ...data, whitelabel: { agencyId: 'agency' }, hyperlink: next.token })).toMatchObject(next);
    expect(session.getAuth()?.encoded).toBe(data.jwt);
    expect(readStoredLocale()).toBe(Locale.DE_DE);
    expect(lastLogin.lastLogin).toMatchObject({ email: data.email, loginVia: LoginVia.GOOGLE, agencyId: 'agency' });
    expect(whitelabel.whitelabel).toEqual({ agencyId: 'agency' });

    // The second login brings no way of logging in, no edition and no link, and a locale that is
    // not known. Each value of the first login has to give way: the locale reads back as `EN_US`,
    // `loginVia` as `NONE`, and the edition and the agency as undefined.
    expect(await service.useLoginData({ jwt: data.jwt, email: data.email, locale: 'XX_YY' })).toBeUndefined();
    expect(readStoredLocale()).toBe(Locale.EN_US);
    expect(lastLogin.lastLogin).toMatchObject({ loginVia: LoginVia.NONE, agencyId: undefined });
    expect(whitelabel.whitelabel).toBeUndefined();
  });

  it.each([
    ['the next link', next.token, `https://app.test/#/action/${next.token}`],
    ['home', undefined, 'https://app.test/'],
    ['home, when the next link cannot be read', 'damaged', 'https://app.test/'],
  ])('goes on to %s after a login by link', async (_, hyperlink, address) => {
    // Keeps whatever is logged about the damaged token out of the test output.
    vi.spyOn(console, 'error').mockReturnValue();
    const { service, reload } = setUp({ success: true, ...data, hyperlink });
    await service.magicLink(login);
    expect(reload.replace.mock.calls).toEqual([[address]]);
  });

  it('says so when the browser stores nothing, in place of a page load that would lead back to the login', async () => {
    const { post, service, reload } = setUp();
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('full', 'QuotaExceededError');
    });
    // Runs even when an assertion fails; otherwise the throwing `setItem` could stay in place for
    // the tests after this one.
    onTestFinished(() => void vi.restoreAllMocks());
    await expect(service.magicLink(login)).rejects.toThrow('does not let this site store data');
    expect(reload.replace).not.toHaveBeenCalled();
    // Storage therefore has to be tried before the link is sent, not when the reply is saved.
    expect(post, 'the link still works once there is space').not.toHaveBeenCalled();
  });

  // Each `answer` calls `ended` when its attempt is over. The last one calls it after 9 seconds
  // but never settles its promise, so the service has to stop waiting by itself.
  it.each<[string, (ended: () => void) => Promise<void>]>([
    ['has ended', (ended) => Promise.resolve().then(ended)],
    [
      'has failed',
      (ended) =>
        Promise.resolve()
          .then(ended)
          .then(() => Promise.reject(new Error('offline'))),
    ],
    ['takes too long', (ended) => new Promise(() => setTimeout(ended, 9_000))],
  ])('stays on the page until the login at Firebase %s, and logs no token', async (_, answer) => {
    // Has to come before the login starts, so that the time limit of the service runs on the fake
    // clock too.
    vi.useFakeTimers();
    const logged = (['debug', 'warn', 'error'] as const).map((level) => vi.spyOn(log, level).mockReturnValue());
    const steps: string[] = [];
    const logIntoFirebase = vi.fn(() => answer(() => steps.push('ended')));
    const { service, reload } = setUp({ success: true, ...data, firebaseToken: 'secret' }, logIntoFirebase);
    reload.replace.mockImplementation(() => steps.push('left'));
    // Not awaited, because the login can only finish once the next line moves the clock.
    void service.magicLink(login);
    // The async variant also lets promise callbacks run between the timers, which the chain of the
    // login depends on.
    await vi.advanceTimersByTimeAsync(10_000);
    // In the slow case `ended` comes at 9,000 ms and the clock stops at 10,000 ms, so this order
    // holds only if the service gives up between the two. A shorter limit would put `left` first,
    // and a longer one would leave it out.
    expect(steps).toEqual(['ended', 'left']);
    expect(logIntoFirebase).toHaveBeenCalledWith('secret');
    expect(JSON.stringify(logged.map(({ mock }) => mock.calls))).not.toContain('secret');
  });

  // A known reason is translated into a sentence, whereas a failure that has only a message passes
  // it on unchanged.
  it.each([
    [{ reason: UseHyperlinkReason.HYPERLINK_EXPIRED }, 'Link expired.'],
    [{ reason: UseHyperlinkReason.HYPERLINK_INVALID }, 'Link invalid.'],
    [{ message: 'Network connection failed; please retry' }, 'Network connection failed; please retry'],
  ])('says in words why a link did not log in: %o', async (failure, message) => {
    const { service, reload, session } = setUp({ success: false, ...failure });
    await expect(service.magicLink(login)).rejects.toEqual(new UserError(message));
    // A refused link must leave no session behind, and must not reload the page.
    expect(session.getAuth()).toBeUndefined();
    expect(reload.replace).not.toHaveBeenCalled();
  });

  it.each([
    ['a visitor', { sub: 'anon', orgId: 'expo', sessionId: 's' }, false],
    ['a user', account, true],
  ])('tells the backend by an anonymous link who is there already: %s', async (_, claims, isAccount) => {
    const { service, session, post } = setUp();
    const jwt = encodeJwt(claims);
    session.setAuthStr(jwt);
    await service.orgAccessLink(visit);
    // Both sessions send their `sessionId`, but only the account adds its `jwt`. For the visitor
    // the spread of `false` adds no key.
    const request = { hyperlink: visit.token, sessionId: 's', ...(isAccount && { jwt }) };
    expect(post).toHaveBeenCalledWith(authApi.useOrgAnonLink, request);
  });
});
