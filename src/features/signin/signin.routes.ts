import { inject } from '@angular/core';
import { CanActivateFn, Routes } from '@angular/router';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { LoginLocaleService } from '@navigation/signin/login-locale.service';
import { NEVER } from 'rxjs';
import { isNotLoggedIn } from './not-logged-in.guard';
import { TicketMenuViewComponent } from './ticket-menu/ticket-menu.component';

/** A URL with `?locale=` shows its screen in that language, after a page load. Logged-in users keep their account's language. */
const isInLocale: CanActivateFn = ({ queryParams }, { url }) => {
  const locale = Locale.getValueOrUndefined(queryParams['locale']);
  if (!locale || inject(LocaleService).isLocale(locale) || inject(LoginService).isLoggedIn()) return true;
  inject(LoginLocaleService).setLocale(locale, url);
  return NEVER; // returning false would restore the previous URL before the page has loaded
};

/** The page starts with the menu; all other screens are loaded when one of them is opened. */
const screens: Routes = [
  { path: 'ticket/menu', component: TicketMenuViewComponent, canActivate: [isNotLoggedIn] },
  { path: 'ticket', loadChildren: () => import('./ticket.routes') },
  { path: '', loadChildren: () => import('./account.routes') },
];

/** Below "ngx-signin". `LoginSigninLibRouteService` opens them. */
export const signinRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'ticket/menu' },
  { path: '', canActivate: [isInLocale], runGuardsAndResolvers: 'always', children: screens },
  { path: '**', redirectTo: 'ticket/menu' },
];
