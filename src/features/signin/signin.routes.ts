import { inject } from '@angular/core';
import { CanActivateChildFn, Router, Routes } from '@angular/router';
import { LoginService } from '@core/session/login.service';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { TicketMenuViewComponent } from './ticket-menu/ticket-menu.component';

const account = () => import('./account-screens');
const tickets = () => import('./ticket-screens');
const loginPassword = () => account().then((m) => m.LoginPasswordViewComponent);
const registerPassword = () => account().then((m) => m.RegisterPasswordViewComponent);

/** Who is logged in and comes back to the login, or loads it again, goes home. The app itself may lead there, to another account. */
const isNotLoggedIn: CanActivateChildFn = () => {
  const { navigated, currentNavigation } = inject(Router);
  const isLedByApp = navigated && currentNavigation()?.trigger === 'imperative';
  if (isLedByApp || !inject(LoginService).isLoginFull()) return true;
  void inject(HomeLibRouteService).gotoRoot();
  return false;
};

/** Below "ngx-signin". `LoginSigninLibRouteService` opens them. */
export const signinRoutes: Routes = [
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
  { path: 'ticket/result/:query', loadComponent: () => tickets().then((m) => m.SearchTicketResultViewComponent) },
  { path: 'ticket/email/validate/:orgTicketId', loadComponent: () => tickets().then((m) => m.ResendTicketValidationEmailViewComponent) },
  { path: 'ticket/email/list/:email', loadComponent: () => tickets().then((m) => m.ResendTicketListEmailViewComponent) },
  { path: '**', redirectTo: 'ticket/menu' },
];
