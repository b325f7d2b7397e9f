import { inject } from '@angular/core';
import { CanActivateChildFn, CanActivateFn, CanMatchFn, Router, Routes } from '@angular/router';
import { fromBase64Url } from '@core/hyperlinks/hyperlink.api';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { LoginLocaleService } from '@navigation/signin/login-locale.service';
import { NEVER } from 'rxjs';
import { TicketMenuViewComponent } from './ticket-menu/ticket-menu.component';

const account = () => import('./account-screens');
const tickets = () => import('./ticket-screens');
const loginPassword = () => account().then((m) => m.LoginPasswordViewComponent);
const registerPassword = () => account().then((m) => m.RegisterPasswordViewComponent);

/** Redirects home a logged-in user who goes back to the login or reloads it. The app itself may open it, to switch accounts. */
const isNotLoggedIn: CanActivateChildFn = () => {
  const { navigated, currentNavigation } = inject(Router);
  const isLedByApp = navigated && currentNavigation()?.trigger === 'imperative';
  if (isLedByApp || !inject(LoginService).isLoginFull()) return true;
  void inject(HomeLibRouteService).gotoRoot();
  return false;
};

/** A URL with `?locale=` shows its screen in that language, after a page load. Logged-in users keep their account's language. */
const isInLocale: CanActivateFn = ({ queryParams }, { url }) => {
  const locale = Locale.getValueOrUndefined(queryParams['locale']);
  if (!locale || inject(LocaleService).isLocale(locale) || inject(LoginService).isLoggedIn()) return true;
  inject(LoginLocaleService).setLocale(locale, url);
  return NEVER; // returning false would restore the previous URL before the page has loaded
};

/** An address whose last part is not Base64, for example because it was cut off, is treated like an unknown one. */
const endsInBase64: CanMatchFn = (_, segments) => {
  try {
    fromBase64Url(segments.at(-1)!.path);
    return true;
  } catch {
    return false;
  }
};

const screens: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'ticket/menu' },
  {
    path: '',
    canActivateChild: [isNotLoggedIn],
    children: [
      { path: 'ticket/menu', component: TicketMenuViewComponent },
      { path: 'login/email', loadComponent: () => account().then((m) => m.LoginEmailViewComponent) },
      { path: 'login/password', loadComponent: loginPassword },
      { path: 'login/password/:email', loadComponent: loginPassword },
      { path: 'login/fixed/:email', loadComponent: loginPassword, data: { isEmailFixed: true } },
      { path: 'register/email', loadComponent: () => account().then((m) => m.RegisterEmailViewComponent) },
      { path: 'register/password', loadComponent: registerPassword },
      { path: 'register/fixed/:email', loadComponent: registerPassword, data: { isEmailFixed: true } },
      { path: 'login-link/send', loadComponent: () => account().then((m) => m.SendLoginLinkViewComponent) },
      { path: 'login-link/resend/:email', loadComponent: () => account().then((m) => m.ResendLoginLinkViewComponent) },
      { path: 'password-reset/resend/:email', loadComponent: () => account().then((m) => m.ResendPasswordResetViewComponent) },
      { path: 'email-validation/send/:email', loadComponent: () => account().then((m) => m.SendEmailValidationViewComponent) },
    ],
  },
  { path: 'redirect', loadComponent: () => account().then((m) => m.SigninRedirectViewComponent) },
  { path: 'password-reset/use/:hyperlink', loadComponent: () => account().then((m) => m.PasswordResetViewComponent) },
  { path: 'email-validation/use/:hyperlink', loadComponent: () => account().then((m) => m.UseEmailValidationViewComponent) },
  { path: 'ticket/start-now/:orgId/:hyperlink', loadComponent: () => tickets().then((m) => m.TicketStartNowViewComponent) },
  { path: 'ticket/email', loadComponent: () => tickets().then((m) => m.SearchTicketEmailViewComponent) },
  { path: 'ticket/email/select', loadComponent: () => tickets().then((m) => m.TicketEmailViewComponent) },
  { path: 'ticket/code', loadComponent: () => tickets().then((m) => m.SearchTicketCodeViewComponent) },
  { path: 'ticket/result/:query', canMatch: [endsInBase64], loadComponent: () => tickets().then((m) => m.SearchTicketResultViewComponent) },
  {
    path: 'ticket/email/validate/:orgTicketId',
    canMatch: [endsInBase64],
    loadComponent: () => tickets().then((m) => m.ResendTicketValidationEmailViewComponent),
  },
  { path: 'ticket/email/list/:email', loadComponent: () => tickets().then((m) => m.ResendTicketListEmailViewComponent) },
  { path: '**', redirectTo: 'ticket/menu' },
];

/** Below "ngx-signin". `LoginSigninLibRouteService` opens them. */
export const signinRoutes: Routes = [{ path: '', canActivate: [isInLocale], runGuardsAndResolvers: 'always', children: screens }];
