import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '../config/config.service';
import { provideDeployment } from '../config/deployment.testing';
import { encodeHyperlink, type Hyperlink, type HyperlinkAction } from '../hyperlinks/hyperlink.api';
import { noteOpenedTabs } from '../links/opened-tabs.testing';
import { fakePhoneShell } from '../phone-shell/phone-shell.testing';
import { AuthPersistenceService } from './auth-persistence.service';
import { encodeJwt } from './jwt.testing';
import { LoginVia } from './login-via.api';
import { OAuthLoginService } from './o-auth-login.service';
import { ReloadService } from './reload.service';
import { WantedPlaceService } from './wanted-place.service';

const action: HyperlinkAction = { actionType: 'ORG', orgId: 'expo', actionTarget: 'START' };
const hyperlink: Hyperlink = { action, token: encodeHyperlink(action, '-_'.repeat(21) + 'x') };
const flags = 'contact=false&calendar=false&incremental=false&locale=EN_US';

describe('OAuthLoginService', () => {
  const load = vi.fn();
  const reload = { provide: ReloadService, useValue: { load } };

  it('loads the login page of the provider, with the event and the link to come back to', async () => {
    TestBed.configureTestingModule({ providers: [reload, { provide: APP_CONFIG, useValue: { backendServer: 'https://b.test' } }] });
    const service = TestBed.inject(OAuthLoginService);
    await service.loginVia(LoginVia.GOOGLE);
    await service.loginVia(LoginVia.MSGRAPH2, 'a/b', hyperlink);
    expect(load.mock.calls).toEqual([
      [`https://b.test/ext/google/login?${flags}`],
      [`https://b.test/ext/msgraph2/login/a%2Fb?${flags}&hyperlink=${hyperlink.token}`],
    ]);
    for (const other of [LoginVia.PASSWORD, LoginVia.LINK, LoginVia.NONE, LoginVia.ZEVODAZOVOD])
      await expect(service.loginVia(other)).rejects.toThrow(`no oauth provider for ${other}`);
  });

  it.each([
    ['/link/ada/event_chat/7?validate=a%26b', 'linkTarget=EVENT_CHAT&linkId=7&accountId=ada&validate=a%26b'],
    ['/link/any/HOME/', 'linkTarget=HOME'],
  ])('leads back to the link of an older e-mail that the user wants to open: %s', async (place, query) => {
    TestBed.configureTestingModule({ providers: [reload] });
    TestBed.inject(WantedPlaceService).remember(place);
    const service = TestBed.inject(OAuthLoginService);
    await service.loginVia(LoginVia.GOOGLE);
    expect(load).toHaveBeenLastCalledWith(`${location.origin}/ext/google/login?${flags}&${query}`);
    await service.loginVia(LoginVia.GOOGLE, undefined, hyperlink);
    expect(load).toHaveBeenLastCalledWith(`${location.origin}/ext/google/login?${flags}&hyperlink=${hyperlink.token}`);
    localStorage.clear();
    sessionStorage.clear();
  });

  it("knows the deployment's own providers, and begins a login only at those with a key", async () => {
    const loginProviders = { HARBOUR: { name: 'Harbour ID', key: 'harbour-id' }, ZEVODAZOVOD: { name: 'Tickets' } };
    TestBed.configureTestingModule({ providers: [reload, provideDeployment({ loginProviders })] });
    const service = TestBed.inject(OAuthLoginService);
    await service.loginVia(LoginVia.fromJson('HARBOUR'));
    expect(load).toHaveBeenLastCalledWith(`${location.origin}/ext/harbour-id/login?${flags}`);

    const ways = ['HARBOUR', 'LoginVia.GOOGLE', 'ZEVODAZOVOD', 'OF_ANOTHER_DEPLOYMENT', null].map(LoginVia.fromJson);
    expect(ways.map((it) => service.providers.get(it)?.name)).toEqual(['Harbour ID', 'Google', 'Tickets', undefined, undefined]);
    expect(ways.map((it) => service.canLoginVia(it))).toEqual([true, true, false, false, false]);
  });

  it('opens it in a tab over the phone app, which alone can end it', async () => {
    const { providers, browser, ready } = fakePhoneShell('ios');
    TestBed.configureTestingModule({ providers: [reload, providers] });
    const service = TestBed.inject(OAuthLoginService);
    const opened = service.loginVia(LoginVia.APPLE);
    ready();
    await opened;
    const address = `${location.origin}/ext/apple/login?app=ios&${flags}&returnToken=${service.takeReturnToken()}`;
    expect(browser.openInBrowserTab).toHaveBeenCalledWith(address);
    expect(service.takeReturnToken()).toBeUndefined();
  });

  it('asks a provider for more of the logged-in account, in a tab of its own', async () => {
    const opened = noteOpenedTabs();
    TestBed.configureTestingModule({ providers: [reload] });
    const service = TestBed.inject(OAuthLoginService);
    localStorage.clear();
    sessionStorage.clear();
    await expect(service.incrementWithGoogle(true, false)).rejects.toThrow('only accounts');

    const jwt = encodeJwt({ accountId: 'ada', profileId: 'ada', scope: ['LOGIN'] });
    TestBed.inject(AuthPersistenceService).setAuthStr(jwt);
    await service.incrementWithGoogle(false, true);
    await service.incrementWithMsGraph2(true, false);
    const account = `incremental=true&locale=EN_US&accountId=ada&jwt=${encodeURIComponent(jwt)}`;
    expect(opened).toEqual([
      `${location.origin}/ext/google/login?contact=false&calendar=true&${account}`,
      `${location.origin}/ext/msgraph2/login?contact=true&calendar=false&${account}`,
    ]);
  });
});
