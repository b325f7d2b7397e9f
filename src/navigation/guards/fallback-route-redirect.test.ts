import { TestBed } from '@angular/core/testing';
import { Locale } from '@core/locale/locale.api';
import { UIRouter } from '@uirouter/angular';
import { HomeLibRouteService } from '../screens/home-lib-route.service';
import { LoginSigninLibRouteService } from '../signin/login-signin-lib-route.service';
import { FallbackRouteRedirectService } from './fallback-route-redirect.service';

it.each([
  ['', 'gotoRoot'],
  ['/', 'gotoRoot'],
  ['/action/to.ken-1', 'gotoHyperlinkAction', 'to.ken-1'],
  ['/action/', 'gotoHyperlinkAction', ''],
  ['/_=_', 'gotoTicketMenu'],
  ['/onboard/login/now', 'gotoLoginEmail'],
  ['/hyperlink/DE_DE/token', 'gotoHyperlinkAction', 'token', Locale.DE_DE],
  ['/join/EXPO', 'gotoHyperlinkAction', '/join/EXPO', undefined],
  ['/link/ada/EVENT_CHAT/7', 'gotoOldLink', '/link/ada/EVENT_CHAT/7'],
  ['/link-auth/ada/otp/HOME/?email=a%2Bb@c.test&x=1', 'gotoOldLink', '/link-auth/ada/otp/HOME/?email=a%2Bb@c.test&x=1'],
  ['/ngx-signin/hyperlink/DE_DE/token', 'gotoHyperlinkAction', 'token', Locale.DE_DE],
  ['/hyperlink/token', 'gotoOldLink', '/hyperlink/token'],
  ['/accept-event/7', 'gotoOldLink', '/accept-event/7'],
  ['/application', 'gotoOldLink', '/application'],
  ['/app', 'url', '/', true],
  ['/app/org/expo/program/list?day=1', 'url', '/org/expo/program/list?day=1', true],
  ['/app/ngx/agenda/all', 'url', '/agenda/all', true],
  ['/app/ngx-fullscreen/video/PAIR-a-b', 'url', '/video/PAIR-a-b', true],
])('an address that no screen has: %s', async (address, operation, ...args) => {
  const went = vi.fn();
  const routes = new Proxy(
    {},
    {
      get:
        (_, name) =>
        (...args: unknown[]) =>
          went(name, ...args),
    },
  );
  const urlService = { url: (...args: unknown[]) => went('url', ...args), sync: () => undefined };
  TestBed.configureTestingModule({
    providers: [
      ...[HomeLibRouteService, LoginSigninLibRouteService].map((provide) => ({ provide, useValue: routes })),
      { provide: UIRouter, useValue: { urlService } },
    ],
  });
  const [path = '', query = ''] = address.split('?');
  const search = Object.fromEntries(query ? query.split('&').map((it) => it.split('=') as [string, string]) : []);
  await TestBed.inject(FallbackRouteRedirectService).go(path, search);
  expect(went.mock.calls).toEqual([[operation, ...args]]);
});
