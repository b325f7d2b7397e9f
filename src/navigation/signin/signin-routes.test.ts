/*
 * Checks the URLs that the sign-in's route services produce and the way back between them. The
 * Angular router is real but has no screens: the tests navigate, then read the path from Location.
 * Only the way home is a spy, as it leaves the sign-in.
 */
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { encodeHyperlink, fromBase64Url, Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { OrgPageId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { LoginService } from '@core/session/login.service';
import { HomeLibRouteService } from '../screens/home-lib-route.service';
import { LoginBackRouteService } from './login-back-route.service';
import { LoginSigninLibRouteService } from './login-signin-lib-route.service';

const action = { actionType: 'LOGIN', email: 'anna@sample.test' } as const;
const hyperlink: Hyperlink = { action, token: encodeHyperlink(action, 'x'.repeat(43)) };

describe('the addresses of the sign-in', () => {
  let routes: LoginSigninLibRouteService;
  let back: LoginBackRouteService;
  const gotoRoot = vi.fn();
  const address = () => TestBed.inject(Location).path();

  beforeEach(() => {
    // The catch-all route lets any address succeed without a component, so the tests depend on the
    // addresses alone.
    TestBed.configureTestingModule({
      providers: [provideRouter([{ path: '**', children: [] }]), { provide: HomeLibRouteService, useValue: { gotoRoot } }],
    });
    routes = TestBed.inject(LoginSigninLibRouteService);
    back = TestBed.inject(LoginBackRouteService);
    // Without this listener the router would not follow steps back in the history; it is otherwise
    // set up by the initial navigation, which these tests do not run.
    TestBed.inject(Router).setUpLocationChangeListener();
  });

  // The plus sign must be written as %2B, because a bare one in a query can be read as a space. In
  // the last row an empty address counts as absent and leaves no email parameter behind.
  it.each<[string, () => Promise<boolean>, string]>([
    ['leave out what is absent', () => routes.gotoLoginEmail(), '/ngx-signin/login/email'],
    [
      'carry in the query what has no place in the path',
      () => routes.gotoLoginEmail('a+b@sample.test', hyperlink, Locale.DE_DE),
      `/ngx-signin/login/email?email=a%2Bb@sample.test&hyperlink=${hyperlink.token}&locale=DE_DE`,
    ],
    ['have a password screen without an address', () => routes.gotoLoginPassword(''), '/ngx-signin/login/password'],
  ])('%s', async (_, open, expected) => {
    await open();
    expect(address()).toBe(expected);
  });

  it('keep texts of any language and any sign', async () => {
    // Slash, question mark and number sign would otherwise split the path or start a query or
    // fragment. Encoded, the text is a single segment, so the part after the last slash must
    // decode to all of it.
    for (const text of ['Jürgen/Zoë?', '参加 #1']) {
      await routes.gotoSearchTicketResults(text);
      expect(fromBase64Url(address().split('/').at(-1)!)).toBe(text);
    }
    await routes.gotoResendTicketValidationEmail(OrgPageId.make('o', 'p'));
    expect(fromBase64Url(address().split('/').at(-1)!)).toBe('o-p');
  });

  it('lead back to the screen before, and from the first one to the start', async () => {
    await routes.gotoLoginEmail();
    expect(back.canGoBack()).toBe(false);
    await routes.gotoLoginPassword();
    back.goBack();
    // goBack is not awaited and the address changes later, hence the polling. canGoBack is polled
    // as well, so that the next goBack starts from the first screen and leads to the menu.
    await vi.waitFor(() => expect(address()).toBe('/ngx-signin/login/email'));
    await vi.waitFor(() => expect(back.canGoBack()).toBe(false));
    back.goBack();
    await vi.waitFor(() => expect(address()).toBe('/ngx-signin/ticket/menu'));
  });

  it('lead home from the first one who is logged in', async () => {
    // The same step back from a first screen that led to the ticket menu above leads home once the
    // login is full.
    vi.spyOn(TestBed.inject(LoginService), 'isLoginFull').mockReturnValue(true);
    await routes.gotoSearchTicketCode();
    back.goBack();
    expect(gotoRoot).toHaveBeenCalledOnce();
  });

  it('never lead back to a screen that only passed the user on', async () => {
    await routes.gotoLoginEmail();
    await routes.gotoTicketStartNow('expo', hyperlink);
    // Takes the start-now screen out of the way back, which leaves the address empty. One step
    // back from the registration must then reach the login e-mail, with nothing before it.
    await back.doNotGoBackToCurrentState();
    expect(address()).toBe('');
    await routes.gotoRegisterEmail();
    back.goBack();
    await vi.waitFor(() => expect(address()).toBe('/ngx-signin/login/email'));
    await vi.waitFor(() => expect(back.canGoBack()).toBe(false));
  });
});
