import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { ROOT_STATE } from '@navigation/screens/home-lib-route.service';
import type { LoadComponent } from '@navigation/screens/screen';
import { LoginLocaleService } from '@navigation/signin/login-locale.service';
import { SIGNIN_START } from '@navigation/signin/login-signin-lib-route.service';
import type { StateDeclaration } from '@navigation/states/state-declaration';
import type { SigninPath, SigninQuery } from '@navigation/states/state-params';
import type { Transition } from '@uirouter/angular';
import { TicketMenuViewComponent } from './ticket-menu/ticket-menu.component';

/** The page starts with the menu; all other screens are loaded when one of them is opened. `LoginSigninLibRouteService` opens them. */
export const signinStates: readonly StateDeclaration[] = [
  { ...signinScreen('ticket/menu', async () => TicketMenuViewComponent, true), name: SIGNIN_START, parent: 'ngx-plain-layout' },
  {
    name: 'ngx-signin.**',
    parent: 'ngx-plain-layout',
    url: '/ngx-signin',
    loadStates: () => import('./signin.screens').then((m) => m.signinScreens),
  },
];

/** A screen with the name and the URL of its path. Any may be told the language, and what `SigninStore` reads. */
export function signinScreen(path: SigninPath | `${SigninPath}?${SigninQuery}` | 'ticket/menu', load: LoadComponent, isForLogin = false) {
  const query = ['email', 'hyperlink', 'locale'].filter((name) => !path.includes(`:${name}`)).join('&');
  return {
    name: `ngx-signin.${path.split('?')[0]}` as const,
    url: `/ngx-signin/${path}${path.includes('?') ? '&' : '?'}${query}`,
    views: { '$default@': load },
    redirectTo: (transition: Transition) => redirect(transition, isForLogin),
  };
}

async function redirect(transition: Transition, isForLogin: boolean): Promise<string | undefined> {
  const injector = transition.injector();
  const login = injector.get<LoginService>(LoginService);
  const params = transition.params();

  // A URL with `?locale=` shows its screen in that language, after a page load. Logged-in users keep their account's language.
  const locale = Locale.getValueOrUndefined(params['locale']);
  if (locale && !login.isLoggedIn() && !injector.get<LocaleService>(LocaleService).isLocale(locale)) {
    const address = transition.router.stateService.href(transition.to(), params);
    injector.get<LoginLocaleService>(LoginLocaleService).setLocale(locale, address.slice(1));
    return new Promise(() => undefined);
  }

  // Redirects home a logged-in user who goes back to the login or reloads it. The app itself may open it, to switch accounts.
  const isLedByApp = transition.originalTransition().options().source !== 'url';
  return isForLogin && !isLedByApp && login.isLoginFull() ? ROOT_STATE : undefined;
}
