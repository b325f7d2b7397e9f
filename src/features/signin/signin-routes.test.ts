/*
 * Checks the sign-in addresses in both directions: which address a route method produces, and
 * which screen an opened address leads to. The route services come from a fresh test module for
 * each test, and most tests navigate and then compare the current address. Further tests cover
 * loading the page in another language and the way back, which depends on the screens visited
 * before and on the login.
 */
import { TestBed } from '@angular/core/testing';
import { encodeHyperlink, type Hyperlink, toBase64Url } from '@core/hyperlinks/hyperlink.api';
import { OrgPageId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { ReloadService } from '@core/session/reload.service';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { LoginBackRouteService } from '@navigation/signin/login-back-route.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { UIRouter } from '@uirouter/angular';
import { currentAddress, openAddress, provideSignin } from './signin.testing';

const action = { actionType: 'LOGIN', email: 'anna@sample.test' } as const;
/**
 * The token encodes the same action, so the expected addresses can be built from it.
 */
const hyperlink: Hyperlink = { action, token: encodeHyperlink(action, 'x'.repeat(43)) };

describe('the addresses of the sign-in', () => {
  let routes: LoginSigninLibRouteService;
  let back: LoginBackRouteService;
  // One mock for the whole block: calls add up over the tests unless it is cleared in between.
  const gotoRoot = vi.fn();

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideSignin(), { provide: HomeLibRouteService, useValue: { gotoRoot } }],
    });
    routes = TestBed.inject(LoginSigninLibRouteService);
    back = TestBed.inject(LoginBackRouteService);
  });

  // The calls are wrapped in functions because this table is built before beforeEach has set the
  // routes.
  it.each<[string, () => Promise<void>, string]>([
    ['leave out what is absent', () => routes.gotoLoginEmail(), '/ngx-signin/login/email'],
    [
      'carry in the query what has no place in the path',
      () => routes.gotoLoginEmail('a+b@sample.test', hyperlink, Locale.EN_US),
      `/ngx-signin/login/email?email=a%2Bb@sample.test&hyperlink=${hyperlink.token}&locale=EN_US`,
    ],
    ['have a password screen without an address', () => routes.gotoLoginPassword(''), '/ngx-signin/login/password'],
  ])('%s', async (_, open, expected) => {
    await open();
    expect(currentAddress()).toBe(expected);
  });

  // The texts contain a slash, a question mark and a hash, which would otherwise split the
  // address. Base64 keeps them in one path segment, and the router parameter has to hold the
  // original text again.
  it('keep texts of any language and any sign', async () => {
    for (const text of ['Jürgen/Zoë?', '参加 #1']) {
      await routes.gotoSearchTicketResults(text);
      expect(currentAddress()).toBe(`/ngx-signin/ticket/result/${toBase64Url(text)}`);
      expect(TestBed.inject(UIRouter).globals.params['query']).toBe(text);
    }
    await routes.gotoResendTicketValidationEmail(OrgPageId.make('o', 'p'));
    expect(currentAddress()).toBe(`/ngx-signin/ticket/email/validate/${toBase64Url('o-p')}`);
  });

  // Among the malformed ones, five Base64 characters cannot form whole bytes, and the password
  // address ends in an incomplete percent escape.
  it.each(['', '/nowhere', '/ticket/result/VDEwM', '/login/password/%E0%A4%A', '/login(side:email)'])(
    'lead to the start when unknown or malformed: %s',
    async (path) => {
      await openAddress(`/ngx-signin${path}`);
      expect(currentAddress()).toBe('/ngx-signin/ticket/menu');
    },
  );

  // The redirect has to keep the query, or the user would arrive without the address and the link.
  it.each(['', '/nowhere'])('hand on who comes with a link to an unknown one: %s', async (path) => {
    const user = `email=anna@sample.test&hyperlink=${hyperlink.token}`;
    await openAddress(`/ngx-signin${path}?${user}`);
    expect(currentAddress()).toBe(`/ngx-signin/ticket/menu?${user}`);
  });

  it('load the page anew in their language, and without it', async () => {
    // Makes the requested language differ from the current one, which calls for a new load. The
    // load itself is mocked, as a real one would end the test page.
    vi.spyOn(TestBed.inject(LocaleService), 'isLocale').mockReturnValue(false);
    vi.spyOn(TestBed.inject(LoginService), 'isLoggedIn').mockReturnValue(false);
    const load = vi.spyOn(TestBed.inject(ReloadService), 'load').mockReturnValue();
    void openAddress('/ngx-signin/login/email?locale=DE_DE&email=anna@sample.test');
    await vi.waitFor(() =>
      expect(load).toHaveBeenCalledWith(expect.stringMatching(/#\/ngx-signin\/login\/email\?email=anna(@|%40)sample.test$/)),
    );
    localStorage.clear();
  });

  it('lead back to the screen before, and from the first one to the start', async () => {
    await routes.gotoLoginEmail();
    await routes.gotoLoginPassword();
    back.goBack();
    await vi.waitFor(() => expect(currentAddress()).toBe('/ngx-signin/login/email'));
    // The email screen was the first one, so there is no earlier screen and the way back ends at
    // the menu.
    back.goBack();
    await vi.waitFor(() => expect(currentAddress()).toBe('/ngx-signin/ticket/menu'));
  });

  it('lead home from the first one who is logged in', async () => {
    // A full login changes the target: from a first screen, the way back now calls gotoRoot
    // instead of opening the menu.
    vi.spyOn(TestBed.inject(LoginService), 'isLoginFull').mockReturnValue(true);
    await routes.gotoSearchTicketCode();
    back.goBack();
    expect(gotoRoot).toHaveBeenCalledOnce();
  });

  it('never lead back to a screen that only passed the user on', async () => {
    await routes.gotoLoginEmail();
    await routes.gotoTicketStartNow('expo', hyperlink);
    // Has to be called while the screen to be skipped is still the current one. With the visits
    // email, ticket start and register, going back from register then leads to email.
    back.doNotGoBackToCurrentState();
    expect(currentAddress()).toBe('');
    await routes.gotoRegisterEmail();
    back.goBack();
    await vi.waitFor(() => expect(currentAddress()).toBe('/ngx-signin/login/email'));
  });
});
