/*
 * Checks the guard against a real router with a handful of states, while both ways home are mocks,
 * so that a refusal shows as a call and leads nowhere. The usual path is to build the module with
 * setUp, store a session if the case needs one, enable the guard, and then navigate. The checks of
 * single addresses skip the router and ask the guard directly. The two mocks and the browser's
 * storage outlive a test, which is why they are reset before each one.
 */
import { TestBed } from '@angular/core/testing';
import { APP_CONFIG, type ConfigService } from '@core/config/config.service';
import { log } from '@core/log/logger';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { AuthScope } from '@core/session/claims.api';
import { ReloadService } from '@core/session/reload.service';
import { StorageService } from '@core/storage/storage.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { MINUTE } from '@core/time/time-units';
import { encodeJwt } from '@core/session/jwt.testing';
import { UIRouter } from '@uirouter/angular';
import { provideRouter } from '../router/provide-router';
import { OrgRouteState } from '../states/route-states';
import { RouteState } from '../states/route-state';
import { LoginDependentHomeRouteService } from './login-dependent-home-route.service';
import { LogoutHomeRouteService } from './logout-home-route.service';
import { UnauthorizedAccessRedirectService } from './unauthorized-access-redirect.service';

const inbox = new RouteState('inbox');
const rooms = new OrgRouteState('rooms');
const goHome = vi.fn();
const goLogoutHome = vi.fn();

/**
 * The states cover the ways a scope is found: inbox and rooms bring their own, open.start inherits
 * the list of its abstract parent, and bare has none, so it falls back to LOGIN. An empty config
 * names no frontend server, so every address is allowed and the tests of screens never try to
 * leave the page.
 */
function setUp(config: Partial<ConfigService> = {}) {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { mivora: inbox, url: '/inbox' },
        { mivora: rooms, url: '/org/:orgId/rooms' },
        { name: 'open', abstract: true, data: { auth: [AuthScope.NONE, AuthScope.LOGIN] } },
        { name: 'open.start', url: '/start' },
        { name: 'bare', url: '/bare?token' },
      ]),
      { provide: APP_CONFIG, useValue: config },
      { provide: LoginDependentHomeRouteService, useValue: { goHome } },
      { provide: LogoutHomeRouteService, useValue: { goLogoutHome } },
    ],
  });
  // Enabling the guard is left to the test, since it checks the address at once and some tests
  // must store a session or set spies before that.
  return { guard: TestBed.inject(UnauthorizedAccessRedirectService), router: TestBed.inject(UIRouter) };
}

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  // The guard calls finally() on what this returns, so it has to be a promise again after the
  // reset, which also drops the implementation that a test has set.
  goHome.mockReset().mockResolvedValue(undefined);
  goLogoutHome.mockReset().mockResolvedValue(undefined);
});

const nobody = undefined;
const visitor = encodeJwt({ sub: 'anon', orgId: 'o', scope: ['ORG_ANON'] });
const account = encodeJwt({ accountId: 'a', profileId: 'a', scope: ['LOGIN', 'LOGIN_PASSWORD'] });

// The last column lists the screens that open. Each of the four that does not must lead home once:
// 3 times for nobody, 2 for the visitor, 0 for the account.
it.each([
  ['nobody', nobody, 'open.start'],
  ['an anonymous visitor', visitor, 'open.start rooms'],
  ['an account', account, 'open.start bare inbox rooms'],
])('lets %s into the right screens, and leads home from all others', async (_, jwt, expected) => {
  const { guard, router } = setUp();
  if (jwt) TestBed.inject(AuthPersistenceService).setAuthStr(jwt);
  guard.enableGuard();

  const entered: string[] = [];
  for (const name of ['open.start', 'bare', 'inbox', 'rooms']) {
    // A refused transition rejects, which is expected here and must not end the loop. The orgId is
    // needed by rooms alone.
    await router.stateService.go(name, { orgId: 'o' }).catch(() => undefined);
    // After a refusal the router stays on the screen before, so the current name tells whether
    // this one was entered.
    if (router.globals.current.name === name) entered.push(name);
  }
  expect(entered.join(' ')).toBe(expected);
  expect(goHome).toHaveBeenCalledTimes(4 - entered.length);
});

it('shows the way in to somebody who is refused at home, too', async () => {
  const { guard, router } = setUp();
  // Home is refused as well here: inbox needs a scope that nobody has. This happens while the
  // guard is still on its way home, so it turns to the logout home instead of calling goHome
  // again, which would go round in circles.
  goHome.mockImplementation(() => router.stateService.go('inbox').catch(() => undefined));
  guard.enableGuard();
  await router.stateService.go('rooms', { orgId: 'o' }).catch(() => undefined);
  // The guard does not wait for its way home, so the navigation to rooms may be over before the
  // second refusal.
  await vi.waitFor(() => expect(goLogoutHome).toHaveBeenCalledOnce());
  expect(goHome).toHaveBeenCalledOnce();
});

// These navigations do not come from an address, so the guard hands over what follows the # in the
// link of the refused screen. The visitor's place is kept too, because having a session is not
// enough: only LOGIN stops the guard from remembering.
it.each([
  ['a screen of an event', nobody, 'rooms', { orgId: 'o' }, '/org/o/rooms'],
  ['a screen that visitors do not have', visitor, 'inbox', {}, '/inbox'],
  ['an address with a token', nobody, 'bare', { token: 'abc' }, undefined],
])('keeps for the login what was asked for: %s', async (_, jwt, state, params, expected) => {
  const { guard, router } = setUp();
  if (jwt) TestBed.inject(AuthPersistenceService).setAuthStr(jwt);
  guard.enableGuard();
  await router.stateService.go(state, params).catch(() => undefined);
  // For the address with a token nothing may come back, although the guard itself passes on every
  // place.
  expect(TestBed.inject(WantedPlaceService).take()).toBe(expected);
});

const frontendServer = 'https://app.mivora.test';
const deployment = { allowedOrigins: { customer: 'https://(.+\\.)?fair\\.test', builds: 'https://review\\.test|https://v\\d+\\.test' } };
it.each<[string, Partial<ConfigService>, boolean]>([
  ['https://any.test/', {}, true],
  ['https://app.mivora.test/#/inbox', { frontendServer }, true],
  ['https://app.mivora.test', { frontendServer }, true],
  ['https://app.mivora.test.evil.test/', { frontendServer }, false],
  ['https://app.mivora.test/', { frontendServer: 'http://app.mivora.test' }, true],
  ['http://app.mivora.test/', { frontendServer }, false],
  ['http://localhost/', { frontendServer }, false],
  ['http://localhost/', { frontendServer, isNativeShell: true }, true],
  ['https://fair.test/#/inbox', { frontendServer, deployment }, true],
  ['https://app.fair.test/', { frontendServer, deployment }, true],
  ['https://v12.test/', { frontendServer, deployment }, true],
  ['https://unfair.test/', { frontendServer, deployment }, false],
  ['https://review.test.evil.test/', { frontendServer, deployment }, false],
  ['https://evil.test/#/.fair.test', { frontendServer, deployment }, false],
])('whether the app runs at %s with %o: %s', (href, config, expected) => {
  expect(setUp(config).guard.isAllowedLocation(href)).toBe(expected);
});

it('leads a tab to the frontend server, and stays where that server leads straight back', () => {
  // The spies sit on prototypes because each setUp creates new services. Replacing the page is
  // mocked, so the test stays at its own address, which is not the frontend server's.
  const error = vi.spyOn(log, 'error').mockReturnValue();
  const replace = vi.spyOn(ReloadService.prototype, 'replace').mockReturnValue();
  // The first visit finds no stored time and leaves. The second finds one that is less than a
  // minute old, takes it for a way straight back and stays, so there is still one call.
  for (let visit = 0; visit < 2; visit++) {
    setUp({ frontendServer }).guard.enableGuard();
    expect(replace.mock.calls).toEqual([[`${frontendServer}${location.pathname}${location.hash}`]]);
    // A module whose services exist already cannot be configured again, so each visit needs a new
    // one, as a reloaded page would.
    TestBed.resetTestingModule();
  }
  // The second visit has stored its time as well. A full minute later the difference is no longer
  // below MINUTE, so the tab is led away again.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + MINUTE);
  setUp({ frontendServer }).guard.enableGuard();
  expect(replace).toHaveBeenCalledTimes(2);
  TestBed.resetTestingModule();
  // Without this the time stored just now would keep the tab here, and the next check would pass
  // for the wrong reason.
  sessionStorage.clear();
  // Stands for a browser that stores nothing: the guard reads back what it has just written, finds
  // it missing and stays, since it could not notice a loop.
  vi.spyOn(StorageService.prototype, 'set').mockReturnValue();
  setUp({ frontendServer }).guard.enableGuard();
  expect(replace).toHaveBeenCalledTimes(2);
  expect(error).toHaveBeenLastCalledWith('staying, instead of going to', frontendServer);
  vi.restoreAllMocks();
});
