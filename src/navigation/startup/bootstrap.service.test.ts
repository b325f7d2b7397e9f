/*
 * Runs the real `BootstrapService` against a fake backend, and checks what it asks, when it
 * reloads the page and when it locks the account. Each test puts replies into `answers`, then
 * calls `start`, which builds a new injector as a page load would. Browser storage outlives that,
 * so a second `start` in one test acts as a reload on the same device. Retries, polls and the
 * delay of push are driven by fake timers. The replies are looked up at the time of the call, so a
 * test can change the backend while the page is open.
 */
import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { setLocaleInfo } from '@core/locale/locale-info';
import { Locale } from '@core/locale/locale.api';
import { log } from '@core/log/logger';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { authApi, RefreshAuthReason, type RefreshReply } from '@core/session/auth.api';
import type { TokenClaims } from '@core/session/claims.api';
import { encodeJwt } from '@core/session/jwt.testing';
import { ReloadService } from '@core/session/reload.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { StatusArray } from '@core/store/status-array';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { HOUR } from '@core/time/time-units';
import type { AccountJson } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import { filofaxApi } from '@repositories/filofax/filofax.api';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { CallGuardService } from '@ui-kit/dialogs/call-guard.service';
import { BehaviorSubject, firstValueFrom, NEVER, type Observable, of } from 'rxjs';
import { MenuFacade } from '../menu/menu.facade';
import { ChannelService } from '../notifications/channel.service';
import { AccountDisabledService } from './account-disabled.service';
import { BootLockService } from './boot-lock.service';
import { BootstrapService } from './bootstrap.service';

const claims = { accountId: 'ada', profileId: 'p', email: 'ada@example.test' };
const token = encodeJwt({ ...claims, scope: ['LOGIN'] });
/**
 * The same user, but the extra claim makes the encoded string differ from `token`.
 */
const newToken = encodeJwt({ ...claims, scope: ['LOGIN'], admin: true });

/**
 * Leaves a field in the document that counts as typed text, as Angular marks changed fields with
 * `ng-dirty`. It is removed after the test, or the next ones would also find a page in use.
 */
function type(): void {
  const form = document.createElement('form');
  form.innerHTML = '<input class="ng-dirty">';
  document.body.append(form);
  onTestFinished(() => form.remove());
}

describe('BootstrapService', () => {
  const reload = { load: vi.fn(), loadRoot: vi.fn() };
  const channel = { open: vi.fn() };
  // The URLs asked since the last `start`, in order. A test may empty it to look at later calls
  // only.
  let called: string[];
  let answers: Record<string, object>;
  /** The screen that the user has reached. */
  let routeInstance: Observable<unknown>;

  /** Loads the page anew. */
  async function start(providers: Provider[] = []): Promise<void> {
    called = [];
    // A URL without an entry gets a failure without a reason, which the service takes for a lost
    // answer and tries again. Deleting an entry therefore plays an outage.
    const answer = ({ url }: { url: string }) => {
      called.push(url);
      return answers[url] ?? { success: false };
    };
    // The reset destroys the former injector, and with it the timers and polls of the former page.
    // `routeInstance` is read here, so a test has to set it before `start`. The extra providers
    // come last and so override the others.
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        provideStoreWith(answer),
        { provide: ReloadService, useValue: reload },
        { provide: ChannelService, useValue: channel },
        { provide: MenuFacade, useValue: { routeInstance } },
        providers,
      ],
    });
    await TestBed.inject(BootstrapService).start();
    // Also proves in each test that the lock is released: if it were not, the test would time out.
    await TestBed.inject(BootLockService).lock;
  }

  // Without arguments this is a sound session: the account is enabled, and neither the token nor
  // the language has changed.
  function refreshAnswers(reply: Partial<RefreshReply>): void {
    answers[authApi.refresh.url] = { success: true, time: Date.now(), locale: 'EN_US', changed: false, isEnabled: true, ...reply };
  }

  const session = () => TestBed.inject(AuthPersistenceService).getAuth()?.encoded;
  const isLocked = () => TestBed.inject(AccountDisabledService).isLocked();

  beforeEach(() => {
    localStorage.clear();
    sessionStorage.clear();
    answers = { [filofaxApi.read.url]: { success: true, organizations: [] } };
    refreshAnswers({});
    // A screen is already there, so a reload does not have to wait for one.
    routeInstance = of({});
    for (const level of ['debug', 'warn', 'error'] as const) vi.spyOn(log, level).mockReturnValue();
    setLocaleInfo({ locale: Locale.EN_US, isForced: false, isDefault: true });
    // Reaches the service under test through the browser storage only, because `start` discards
    // this injector.
    TestBed.inject(AuthPersistenceService).setAuthStr(token);
    // The stubs in `reload` and `channel` are shared by all tests, so their calls are forgotten
    // here. The silenced log stays silent, as clearing keeps the implementations.
    vi.clearAllMocks();
  });
  afterEach(() => vi.restoreAllMocks());

  it.each([
    { session: 'a sound session', reply: {}, opened: 1 },
    { session: 'no disabled account', reply: { isEnabled: false }, opened: 0 },
    { session: 'no page that is loaded again', reply: { changed: true, jwt: newToken }, opened: 0 },
  ])('opens the push channel five seconds after the refresh, for $session', async ({ reply, opened }) => {
    // The fake clock also moves along with the real one, so that waits inside `start` can end
    // without being advanced by hand.
    vi.useFakeTimers({ shouldAdvanceTime: true });
    onTestFinished(() => void vi.useRealTimers());
    refreshAnswers(reply);
    await start();
    // The five seconds count from the refresh, which is over when `start` returns: nothing after 4
    // s, the channel at 5 s. The other two replies make `follow` return before it begins that
    // delay.
    await vi.advanceTimersByTimeAsync(4000);
    expect(channel.open).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1000);
    expect(channel.open).toHaveBeenCalledTimes(opened);
  });

  it('sends a refresh again that got no answer, so that push begins after an outage', async () => {
    vi.useFakeTimers({ shouldAdvanceTime: true });
    onTestFinished(() => void vi.useRealTimers());
    delete answers[authApi.refresh.url];
    await start();
    refreshAnswers({});
    // The second refresh goes out after 30 s, and push follows 5 s after its answer: 35 s
    // together.
    await vi.advanceTimersByTimeAsync(35_000);
    expect(channel.open).toHaveBeenCalledOnce();
  });

  it('loads the address book first, then takes the time and the account of the refresh', async () => {
    refreshAnswers({ time: Date.now() + HOUR, account: { firstName: 'Ada' } });
    await start();
    expect(called).toEqual([filofaxApi.read.url, authApi.refresh.url]);
    // The offset is an hour less the time the test has taken, so half an hour leaves ample room.
    expect(await firstValueFrom(TestBed.inject(CurrentTimeFacade).offset)).toBeGreaterThan(HOUR / 2);
    expect(await firstValueFrom(TestBed.inject(AccountService).account)).toMatchObject({ firstName: 'Ada' });
    expect(reload.load).not.toHaveBeenCalled();
  });

  it('goes on with a new token in a new page', async () => {
    refreshAnswers({ changed: true, jwt: newToken });
    await start();
    expect(session()).toBe(newToken);
    expect(reload.load).toHaveBeenCalledExactlyOnceWith(location.href);
  });

  it('lets a link lead the user to its screen before it loads that again', async () => {
    // No screen yet: `loadAgain` waits for a value that is truthy, while `start` returns without
    // waiting for it.
    const screen = new BehaviorSubject<unknown>(undefined);
    routeInstance = screen;
    refreshAnswers({ locale: 'DE_DE' });
    await start();
    expect(reload.load).not.toHaveBeenCalled();
    screen.next({});
    await vi.waitFor(() => expect(reload.load).toHaveBeenCalledOnce());
  });

  it('does not load again for a token that the device cannot keep', async () => {
    // Mocked on the prototype, this hits local and session storage alike, as when they are full.
    // Without the checks, each load would find the same difference again and reload endlessly.
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('', 'QuotaExceededError');
    });
    refreshAnswers({ changed: true, jwt: newToken, locale: 'DE_DE' });
    await start();
    expect(reload.load).not.toHaveBeenCalled();
  });

  it('loads once for the language of the account, before anything else, and not again when the device has lost it', async () => {
    refreshAnswers({ locale: 'DE_DE', changed: true, jwt: newToken });
    await start();
    // The old token is still there because the language is looked at first, and a reload for it
    // skips the token. The next page can fetch that.
    expect([session(), localStorage.getItem('Mivora-locale')]).toEqual([token, 'DE_DE']);
    // The page still runs in EN_US here, as if the saved language were gone. The mark in session
    // storage prevents a second reload, so the count stays at one over both starts.
    refreshAnswers({ locale: 'DE_DE' });
    await start();
    expect(reload.load).toHaveBeenCalledOnce();
  });

  it('keeps the language that the address asks for', async () => {
    // The account says EN_US and so differs from the page, but a forced language is not given up.
    setLocaleInfo({ locale: Locale.FR_FR, isForced: true, isDefault: false });
    await start();
    expect(reload.load).not.toHaveBeenCalled();
  });

  it('locks a disabled account out, also where the backend cannot be asked, until it is enabled again', async () => {
    refreshAnswers({ isEnabled: false });
    await start();
    expect(isLocked()).toBe(true);
    // The lock has to come from the device now, since this page gets no answer about the account.
    delete answers[authApi.refresh.url];
    await start();
    expect(isLocked()).toBe(true);
    refreshAnswers({});
    await start();
    expect(isLocked()).toBe(false);
  });

  it.each(['at once', 'after a lost answer'])('opens the app when support enables the account again that was locked %s', async (when) => {
    vi.useFakeTimers({ shouldAdvanceTime: true });
    onTestFinished(() => void vi.useRealTimers());
    if (when === 'at once') refreshAnswers({ isEnabled: false });
    else delete answers[authApi.refresh.url];
    await start();
    refreshAnswers({ isEnabled: false });
    // Two polls, at 30 s and 60 s, still find the account disabled. After a lost answer, the retry
    // at 30 s sets the lock first, and the poll at 60 s follows.
    await vi.advanceTimersByTimeAsync(60_000);
    expect([isLocked(), reload.load.mock.calls.length]).toEqual([true, 0]);
    refreshAnswers({});
    await vi.advanceTimersByTimeAsync(60_000);
    // Nothing was in use when the account was locked, so the page was not kept and has to be
    // loaded again.
    expect([isLocked(), reload.load.mock.calls.length]).toEqual([false, 1]);
  });

  it.each<{ reply: object; ends: boolean }>([
    { reply: { success: false, reason: RefreshAuthReason.ACCOUNT_DOES_NOT_EXIST }, ends: true },
    { reply: { success: false, reason: RefreshAuthReason.BAD_REQUEST }, ends: false },
    { reply: { success: false, reason: RefreshAuthReason.FORBIDDEN }, ends: false },
    { reply: { success: false }, ends: false },
  ])('after the answer $reply the session has ended: $ends', async ({ reply, ends }) => {
    // Only a deleted account logs the user out. A refused token stays stored until a new login
    // replaces it, and the remaining failures leave the session alone.
    answers[authApi.refresh.url] = reply;
    await start();
    expect(session()).toBe(ends ? undefined : token);
    expect(reload.loadRoot).toHaveBeenCalledTimes(ends ? 1 : 0);
  });

  it('asks for a new login when the backend takes the token no longer, and refreshes again after it', async () => {
    answers[authApi.refresh.url] = { success: false, reason: RefreshAuthReason.BAD_REQUEST };
    const ended = vi.fn();
    // Not awaited yet: `start` runs synchronously up to its first wait, so the new injector exists
    // on the next line, and the listener is in place before the token is refused.
    const asking = start();
    TestBed.inject(AuthPersistenceService).ended.subscribe(ended);
    await asking;
    expect(ended.mock.calls).toEqual([[expect.objectContaining({ encoded: token })]]);
    refreshAnswers({ time: Date.now() + HOUR });
    TestBed.inject(AuthPersistenceService).setAuthStr(newToken);
    // Nobody calls `start` again: the new login alone sets off the refresh that brings this time.
    await vi.waitFor(async () => expect(await firstValueFrom(TestBed.inject(CurrentTimeFacade).offset)).toBeGreaterThan(HOUR / 2));
    expect(ended).toHaveBeenCalledOnce();
  });

  it('does not load the page anew after another login in it, whatever has changed meanwhile', async () => {
    await start();
    const auth = TestBed.inject(AuthPersistenceService);
    auth.refuse(auth.getAuth()!).subscribe();
    const newest = encodeJwt({ ...claims, email: 'new@example.test', scope: ['LOGIN'] });
    // Language and token both differ, and on a first refresh either would reload. This page has
    // been confirmed before, so it takes the token in place.
    refreshAnswers({ locale: 'DE_DE', changed: true, jwt: newest });
    auth.setAuthStr(newToken);
    await vi.waitFor(() => expect(session()).toBe(newest));
    expect(reload.load).not.toHaveBeenCalled();
  });

  it.each([
    { name: 'somebody types', begin: type },
    { name: 'a call runs', begin: () => void TestBed.inject(CallGuardService).begin({}) },
  ])('keeps the page when the first answer comes late, while $name', async ({ begin }) => {
    vi.useFakeTimers({ shouldAdvanceTime: true });
    onTestFinished(() => void vi.useRealTimers());
    delete answers[authApi.refresh.url];
    await start();
    // Has to come after `start`, because the call guard is taken from the injector of the current
    // page.
    begin();
    const account = { email: claims.email };
    refreshAnswers({ locale: 'DE_DE', changed: true, jwt: newToken, account });
    // The retry after 30 s brings the first real answer. As the page is in use by then, the new
    // token is stored without a reload, and the language waits.
    await vi.advanceTimersByTimeAsync(30_000);
    expect([session(), reload.load.mock.calls.length]).toEqual([newToken, 0]);

    called = [];
    // The first answer held an account, so its address is being followed. Another one than that of
    // the session sets off exactly one refresh.
    TestBed.inject(AccountService).initBootstrap({ ...account, email: 'new@example.test' } as AccountJson);
    await vi.advanceTimersByTimeAsync(0);
    expect(called).toEqual([authApi.refresh.url]);
  });

  it('hides the page while the account is disabled, and brings it back with what was typed', async () => {
    vi.useFakeTimers({ shouldAdvanceTime: true });
    onTestFinished(() => void vi.useRealTimers());
    const field = document.createElement('input');
    document.body.append(field);
    onTestFinished(() => field.remove());
    await start();
    // The second round shows that the account can be locked and polled again after it was let in.
    for (let times = 0; times < 2; times++) {
      refreshAnswers({ isEnabled: false });
      // Doubts are throttled to one a minute. In the second round only 30 s have passed since the
      // last one, so without this wait the next would be dropped.
      await vi.advanceTimersByTimeAsync(60_000);
      TestBed.inject(AuthPersistenceService).doubted.next();
      await vi.advanceTimersByTimeAsync(0);
      expect([isLocked(), field.isConnected]).toEqual([true, false]);
      refreshAnswers({});
      // The first poll after 30 s finds the account enabled. It was locked with the page kept, so
      // the same field returns instead of a reload.
      await vi.advanceTimersByTimeAsync(30_000);
      expect([isLocked(), field.isConnected]).toEqual([false, true]);
    }
    expect(reload.load).not.toHaveBeenCalled();
  });

  it.each([
    { account: 'deleted', reply: { success: false, reason: RefreshAuthReason.ACCOUNT_DOES_NOT_EXIST }, leaves: 1 },
    { account: 'sound', reply: { success: true, isEnabled: true, locale: 'DE_DE', changed: true, jwt: newToken }, leaves: 0 },
  ])('asks once a minute whether the account is in force while calls are refused, and leaves a $account one: $leaves', async (it) => {
    vi.useFakeTimers({ shouldAdvanceTime: true });
    onTestFinished(() => void vi.useRealTimers());
    await start();
    called = [];
    answers[authApi.refresh.url] = it.reply;
    const { doubted } = TestBed.inject(AuthPersistenceService);
    // Of 90 doubts, one a second, those at 0 s and 60 s get through: two checks for a sound
    // account, whose new language and token are ignored. A deleted one is logged out by the first
    // check, so the second finds no token and asks nothing.
    for (let seconds = 0; seconds < 90; seconds++) {
      doubted.next();
      await vi.advanceTimersByTimeAsync(1000);
    }
    expect(reload.load.mock.calls.length + reload.loadRoot.mock.calls.length).toBe(it.leaves);
    expect(isLocked()).toBe(false);
    expect(called.filter((url) => url === authApi.refresh.url)).toHaveLength(it.leaves ? 1 : 2);
  });

  it.each([
    { backend: 'fails', organizations: of(new StatusArray([], 'ERROR')) },
    { backend: 'never answers', organizations: NEVER },
  ])('goes on without the address book when the backend $backend', async ({ organizations }) => {
    // This clock stands still unless advanced, so `start` is left pending and awaited only after
    // the 5 s. By then the wait for the address book must have given up, or the test would hang.
    vi.useFakeTimers();
    const started = start([{ provide: FilofaxService, useValue: { organizations } }]);
    await vi.advanceTimersByTimeAsync(5_000);
    await started;
    expect(called).toEqual([authApi.refresh.url]);
    vi.useRealTimers();
  });

  it.each<{ scope: TokenClaims['scope']; calls: string[] }>([
    { scope: ['PREAUTH'], calls: [authApi.pre.url] },
    { scope: ['LOGIN'], calls: [authApi.pre.url, filofaxApi.read.url, authApi.refresh.url] },
  ])('asks for a session of scope $scope where the device has only an e-mail address', async ({ scope, calls }) => {
    // Replaces the session that `beforeEach` stored, so there is an address but no token.
    localStorage.setItem('Mivora-session', JSON.stringify({ email: claims.email }));
    answers[authApi.pre.url] = { success: true, jwt: encodeJwt({ ...claims, scope }) };
    await start();
    // A session of scope PREAUTH stops after the first call, as it is not logged in and has no
    // events to see. With LOGIN the usual start follows.
    expect(called).toEqual(calls);
  });

  it('asks nothing when nobody is logged in', async () => {
    // Without an address there is nothing to ask for a token with, yet `start` returns, so the
    // lock is released here too.
    localStorage.clear();
    await start();
    expect(called).toEqual([]);
  });
});
