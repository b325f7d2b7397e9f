/*
 * Maps the addresses of the sign-in screens to their components and hands the table out as the
 * default export. The group under the empty path adds nothing to the address; it exists so that
 * isNotLoggedIn runs before one of its children opens. The entries after the group have no guard
 * in this table, so a logged-in user is not turned away here from, for example,
 * password-reset/use/:hyperlink or primary-email/select. Components imported at the top arrive
 * together with the table, while the scan screen and the access page are fetched on demand.
 */
import { Routes } from '@angular/router';
import { LoginEmailViewComponent } from './login-email/login-email.component';
import { LoginPasswordViewComponent } from './login-password/login-password.component';
import { isNotLoggedIn } from './not-logged-in.guard';
import { PrimaryEmailViewComponent } from './primary-email/primary-email.component';
import { SentPrimaryEmailViewComponent } from './primary-email/sent-primary-email.component';
import { PasswordResetViewComponent } from './password-reset/password-reset.component';
import { SigninRedirectViewComponent } from './redirect/redirect.component';
import { RegisterEmailViewComponent } from './register-email/register-email.component';
import { RegisterPasswordViewComponent } from './register-password/register-password.component';
import { ResendLoginLinkViewComponent } from './resend-login-link/resend-login-link.component';
import { ResendPasswordResetViewComponent } from './resend-password-reset/resend-password-reset.component';
import { SendEmailValidationViewComponent } from './send-email-validation/send-email-validation.component';
import { SendLoginLinkViewComponent } from './send-login-link/send-login-link.component';
import { UseEmailValidationViewComponent } from './use-email-validation/use-email-validation.component';
import { WhitelabelLoginViewComponent } from './whitelabel-login/whitelabel-login.component';

/**
 * Shared by the last three routes, which open the same component and differ only in their
 * parameters: anon/register gives orgId and configId, subscriber gives orgId and hyperlink,
 * join-code gives none. The import sits inside a function, so it runs when one of these routes is
 * first opened; a static import of the component at the top would pull the page into this bundle.
 */
const access = () => import('./access/access-page.component').then((m) => m.AccessViewComponent);

/** Loaded together, because a login or registration passes through several of these screens. */
const routes: Routes = [
  {
    path: '',
    canActivateChild: [isNotLoggedIn],
    children: [
      { path: 'login/email', component: LoginEmailViewComponent },
      { path: 'login/password', component: LoginPasswordViewComponent },
      { path: 'login/password/:email', component: LoginPasswordViewComponent },
      { path: 'login/fixed/:email', component: LoginPasswordViewComponent, data: { isEmailFixed: true } },
      { path: 'register/email', component: RegisterEmailViewComponent },
      { path: 'register/password', component: RegisterPasswordViewComponent },
      { path: 'register/fixed/:email', component: RegisterPasswordViewComponent, data: { isEmailFixed: true } },
      { path: 'login-link/send', component: SendLoginLinkViewComponent },
      { path: 'login-link/resend/:email', component: ResendLoginLinkViewComponent },
      { path: 'password-reset/resend/:email', component: ResendPasswordResetViewComponent },
      { path: 'email-validation/send/:email', component: SendEmailValidationViewComponent },
      { path: 'whitelabel/login/:agencyId', component: WhitelabelLoginViewComponent },
    ],
  },
  { path: 'scan', loadComponent: () => import('./scan/scan.component').then((m) => m.ScanViewComponent) },
  { path: 'redirect', component: SigninRedirectViewComponent },
  { path: 'password-reset/use/:hyperlink', component: PasswordResetViewComponent },
  { path: 'email-validation/use/:hyperlink', component: UseEmailValidationViewComponent },
  { path: 'primary-email/select', component: PrimaryEmailViewComponent },
  { path: 'primary-email/sent/:email', component: SentPrimaryEmailViewComponent },
  { path: 'primary-email/sent/:email/:hyperlink', component: SentPrimaryEmailViewComponent },
  { path: 'anon/register/:orgId/:configId', loadComponent: access },
  { path: 'subscriber/:orgId/:hyperlink', loadComponent: access },
  { path: 'join-code', loadComponent: access },
];
/**
 * Angular's loadChildren unwraps a default export by itself, so a parent route can import this
 * module without a then that picks a name.
 */
export default routes;
