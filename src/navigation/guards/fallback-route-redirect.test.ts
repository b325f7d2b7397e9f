import { TestBed } from '@angular/core/testing';
import { Locale } from '@core/locale/locale.api';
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
  ['/link/ada/EVENT_CHAT/7', 'gotoInvalid'],
  ['/ngx-signin/hyperlink/DE_DE/token', 'gotoHyperlinkAction', 'token', Locale.DE_DE],
  ['/hyperlink/token', 'gotoInvalid'],
  ['/nowhere', 'gotoInvalid'],
])('an address that no screen has: %s', async (path, operation, ...args) => {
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
  TestBed.configureTestingModule({
    providers: [HomeLibRouteService, LoginSigninLibRouteService].map((provide) => ({ provide, useValue: routes })),
  });
  await TestBed.inject(FallbackRouteRedirectService).go(path);
  expect(went.mock.calls).toEqual([[operation, ...args]]);
});
