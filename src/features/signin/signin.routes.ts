import { Routes } from '@angular/router';

const loginPassword = () => import('./login-password/login-password.component').then((m) => m.LoginPasswordViewComponent);
const registerPassword = () => import('./register-password/register-password.component').then((m) => m.RegisterPasswordViewComponent);

/** Below "ngx-signin". `LoginSigninLibRouteService` opens them. */
export const signinRoutes: Routes = [
  {
    path: 'ticket/menu',
    loadComponent: () => import('./ticket-menu/ticket-menu.component').then((m) => m.TicketMenuViewComponent),
  },
  {
    path: 'redirect',
    loadComponent: () => import('./redirect/redirect.component').then((m) => m.SigninRedirectViewComponent),
  },
  {
    path: 'hyperlink/:locale/:hyperlink',
    loadComponent: () => import('./hyperlink/hyperlink.component').then((m) => m.HyperlinkViewComponent),
  },
  {
    path: 'login/email',
    loadComponent: () => import('./login-email/login-email.component').then((m) => m.LoginEmailViewComponent),
  },
  { path: 'login/password', loadComponent: loginPassword },
  { path: 'login/password/:email', loadComponent: loginPassword },
  { path: 'login/fixed/:email', loadComponent: loginPassword, data: { isEmailFixed: true } },
  {
    path: 'register/email',
    loadComponent: () => import('./register-email/register-email.component').then((m) => m.RegisterEmailViewComponent),
  },
  { path: 'register/password', loadComponent: registerPassword },
  { path: 'register/fixed/:email', loadComponent: registerPassword, data: { isEmailFixed: true } },
  {
    path: 'login-link/send',
    loadComponent: () => import('./send-login-link/send-login-link.component').then((m) => m.SendLoginLinkViewComponent),
  },
  {
    path: 'login-link/resend/:email',
    loadComponent: () => import('./resend-login-link/resend-login-link.component').then((m) => m.ResendLoginLinkViewComponent),
  },
  {
    path: 'password-reset/resend/:email',
    loadComponent: () => import('./resend-password-reset/resend-password-reset.component').then((m) => m.ResendPasswordResetViewComponent),
  },
  {
    path: 'password-reset/use/:hyperlink',
    loadComponent: () => import('./password-reset/password-reset.component').then((m) => m.PasswordResetViewComponent),
  },
  {
    path: 'email-validation/send/:email',
    loadComponent: () => import('./send-email-validation/send-email-validation.component').then((m) => m.SendEmailValidationViewComponent),
  },
  {
    path: 'email-validation/use/:hyperlink',
    loadComponent: () => import('./use-email-validation/use-email-validation.component').then((m) => m.UseEmailValidationViewComponent),
  },
  {
    path: 'ticket/start-now/:orgId/:hyperlink',
    loadComponent: () => import('./ticket-start-now/ticket-start-now.component').then((m) => m.TicketStartNowViewComponent),
  },
  {
    path: 'ticket/email',
    loadComponent: () => import('./search-ticket-email/search-ticket-email.component').then((m) => m.SearchTicketEmailViewComponent),
  },
  {
    path: 'ticket/email/select',
    loadComponent: () => import('./ticket-email/ticket-email.component').then((m) => m.TicketEmailViewComponent),
  },
  {
    path: 'ticket/code',
    loadComponent: () => import('./search-ticket-code/search-ticket-code.component').then((m) => m.SearchTicketCodeViewComponent),
  },
  {
    path: 'ticket/result/:query',
    loadComponent: () => import('./search-ticket-result/search-ticket-result.component').then((m) => m.SearchTicketResultViewComponent),
  },
  {
    path: 'ticket/email/validate/:orgTicketId',
    loadComponent: () =>
      import('./resend-ticket-validation-email/resend-ticket-validation-email.component').then(
        (m) => m.ResendTicketValidationEmailViewComponent,
      ),
  },
  {
    path: 'ticket/email/list/:email',
    loadComponent: () =>
      import('./resend-ticket-list-email/resend-ticket-list-email.component').then((m) => m.ResendTicketListEmailViewComponent),
  },
  { path: '**', redirectTo: 'ticket/menu' },
];
