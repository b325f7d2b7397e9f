/*
 * Plays the phone opening the app with a URL, and checks where the app goes. The fake shell
 * records the listeners that the two watch services register; openWith calls one of them with an
 * address, and the tests then read location.hash, the backend requests and the popups. Logins at a
 * provider take two steps: loginVia begins one in the app, and the custom URL that comes back ends
 * it. The hash, local storage and the mocks outlive a single test, so beforeEach resets them.
 */
import { BrowserPlatformLocation, PlatformLocation } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { provideDeployment } from '@core/config/deployment.testing';
import { log } from '@core/log/logger';
import { fakePhoneShell } from '@core/phone-shell/phone-shell.testing';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OAuthLoginService } from '@core/session/o-auth-login.service';
import { LoginVia } from '@core/session/login-via.api';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { UIRouter } from '@uirouter/angular';
import { of } from 'rxjs';
import { LogoutHomeRouteService } from '../guards/logout-home-route.service';
import { ONBOARDING_STATE } from '../onboarding/onboarding-state';
import { AppLinkService } from './app-link.service';
import { CustomUrlStartupWatchService } from './custom-url-startup-watch.service';
import { InitialRouteService } from './initial-route.service';
import { UniversalLinkStartupWatchService } from './universal-link-startup-watch.service';

const token = `e30.e30.${'x'.repeat(43)}`;

describe('In the phone app', () => {
  const getJson = vi.fn();
  const showErrorPopup = vi.fn();
  const goLogoutHome = vi.fn(() => Promise.resolve());
  // One object for all tests, which beforeEach does not reset: a test that changes the name of the
  // current state has to set it back.
  const router = { globals: { current: { name: '' } } };
  let shell: ReturnType<typeof fakePhoneShell>;

  /** Simulates the phone opening the app with a URL. */
  async function openWith(kind: 'universalLink' | 'customUrlScheme', address: string): Promise<void> {
    // Takes the function passed to the first listen call, so the watch service must have
    // registered it before.
    const [[listener]] = shell[kind].listen.mock.calls as [[(address: string) => void]];
    listener(address);
    // A custom URL has to be marked as handled exactly once. For a universal link the expected
    // count is zero, so this passes at once if nothing was marked.
    await vi.waitFor(() => expect(shell.customUrlScheme.markAsHandled).toHaveBeenCalledTimes(kind === 'customUrlScheme' ? 1 : 0));
    // A timer runs after the pending promise callbacks, which gives the navigation that follows
    // the listener time to reach the hash.
    await new Promise((resolve) => setTimeout(resolve));
  }

  beforeEach(async () => {
    vi.clearAllMocks();
    for (const level of ['debug', 'error'] as const) vi.spyOn(log, level).mockReturnValue();
    localStorage.clear();
    location.hash = '';
    shell = fakePhoneShell();
    TestBed.configureTestingModule({
      providers: [
        shell.providers,
        provideDeployment({ loginProviders: { HARBOUR: { name: 'Harbour ID', key: 'harbour-id' } } }),
        { provide: HttpApiCallService, useValue: { getJson } },
        { provide: ErrorNotificationService, useValue: { showErrorPopup } },
        { provide: LogoutHomeRouteService, useValue: { goLogoutHome } },
        { provide: UIRouter, useValue: router },
        { provide: PlatformLocation, useClass: BrowserPlatformLocation },
      ],
    });
    TestBed.inject(UniversalLinkStartupWatchService).watchForUniversalLinks();
    TestBed.inject(CustomUrlStartupWatchService).watchForCustomUrls();
    shell.ready();
    // Registration happens asynchronously after the shell is ready. Without this wait, openWith
    // could find no listener to call.
    await vi.waitFor(() => expect(shell.customUrlScheme.listen).toHaveBeenCalled());
  });
  afterEach(() => vi.restoreAllMocks());

  it.each([
    ['universalLink', `${location.origin}/link/DE_DE/${token}`, `#/link/DE_DE/${token}`],
    ['universalLink', 'https://other.test/join/EXPO', ''],
    ['customUrlScheme', 'mivora://app/program/list?day=1', '#/program/list?day=1'],
  ] as const)('the %s %s leads to "%s"', async (kind, address, hash) => {
    await openWith(kind, address);
    expect(location.hash).toBe(hash);
  });

  it('a notification keeps the first screen away, but not the way home', async () => {
    const start = TestBed.inject(InitialRouteService);
    // Both tasks start together, the notification first. Its task ends with a lock on
    // INITIAL_ROUTE, so the first go must not reach the home screen, whereas the later one must.
    await Promise.all([TestBed.inject(AppLinkService).onNotificationClick(token), start.go()]);
    expect(location.hash).toBe(`#/action/${token}`);
    expect(goLogoutHome).not.toHaveBeenCalled();
    await start.go();
    expect(goLogoutHome).toHaveBeenCalled();
  });

  describe('a login at a provider', () => {
    // The state holds an encoded ampersand that has to reach the backend still encoded: decoded,
    // "a&b" would fall apart into two parameters. The fragment at the end must not be sent along.
    const back = 'mivora://oauth2redirect/google?state=a%26b&code=c#_=_';

    // The backend's link may have its place after "#" or directly in the path; both must end up as
    // the same kind of hash.
    it.each([
      [`/#/action/${token}`, `#/action/${token}`],
      ['/link-auth/ada/otp/CHAT/7?validate=x', '#/link-auth/ada/otp/CHAT/7?validate=x'],
    ])('ends where the backend says, and only once: %s', async (linkUrl, hash) => {
      getJson.mockReturnValue(of({ success: true, linkUrl: location.origin + linkUrl }));
      // The login has to begin here first, since a return without one is turned down, as a test
      // below shows.
      await TestBed.inject(OAuthLoginService).loginVia(LoginVia.GOOGLE);
      await openWith('customUrlScheme', back);
      expect(shell.browser.closeBrowserTab).toHaveBeenCalled();
      expect(getJson.mock.calls[0]?.[0].url).toMatch(/^\/ext\/google\/oauth-app\?state=a%26b&code=c&returnToken=[\d-]+$/);
      expect(location.hash).toBe(hash);
    });

    // The address that comes back carries the provider's key, harbour-id, not the name HARBOUR
    // with which the login begins. A key that no provider has must cause no request at all.
    it.each([
      ['harbour-id', ['/ext/harbour-id/oauth-app']],
      ['stranger', []],
    ])('that comes back from %s is ended at %o', async (provider, paths) => {
      getJson.mockReturnValue(of({ success: true, linkUrl: `${location.origin}/#/action/${token}` }));
      await TestBed.inject(OAuthLoginService).loginVia(LoginVia.fromJson('HARBOUR'));
      await openWith('customUrlScheme', `mivora://oauth2redirect/${provider}?state=a&code=b`);
      // The query is cut off, so that only the path of each request is compared.
      expect(getJson.mock.calls.map(([{ url }]) => url.split('?')[0])).toEqual(paths);
    });

    it('keeps the questions open during which a calendar was connected', async () => {
      getJson.mockReturnValue(of({ success: true, linkUrl: `${location.origin}/#/settings/permission` }));
      // During the onboarding the backend is still called, which completes the connection, but the
      // link in its answer must not be followed.
      router.globals.current.name = ONBOARDING_STATE;
      await TestBed.inject(OAuthLoginService).loginVia(LoginVia.GOOGLE);
      await openWith('customUrlScheme', back);
      // Set back before the expectations, so that a failing one does not leave the name to later
      // tests.
      router.globals.current.name = '';
      expect(getJson).toHaveBeenCalledOnce();
      expect(location.hash).toBe('');
    });

    it('that was not begun here logs nobody in', async () => {
      // No loginVia comes before this, so the return belongs to no login: the backend is not
      // asked, and a general message appears.
      await openWith('customUrlScheme', back);
      expect(getJson).not.toHaveBeenCalled();
      expect(showErrorPopup).toHaveBeenCalledWith('An error occurred, please try again later.');
    });

    it('that the backend refuses says why', async () => {
      getJson.mockReturnValue(of({ success: false, message: 'This login has expired.' }));
      await TestBed.inject(OAuthLoginService).loginVia(LoginVia.LINKEDIN);
      await openWith('customUrlScheme', 'mivora://oauth2redirect/linkedin?state=a&code=b');
      // LinkedIn uses another path than the providers above, ending in oauth-app-callback. After a
      // refusal the backend's own message is shown and the hash stays empty.
      expect(getJson.mock.calls[0]?.[0].url).toContain('/ext/linkedin/oauth-app-callback?');
      expect(showErrorPopup).toHaveBeenCalledWith('This login has expired.');
      expect(location.hash).toBe('');
    });
  });
});
