// Loaded together, because a login or registration passes through several of these screens.
export { LoginEmailViewComponent } from './login-email/login-email.component';
export { LoginPasswordViewComponent } from './login-password/login-password.component';
export { PasswordResetViewComponent } from './password-reset/password-reset.component';
export { SigninRedirectViewComponent } from './redirect/redirect.component';
export { RegisterEmailViewComponent } from './register-email/register-email.component';
export { RegisterPasswordViewComponent } from './register-password/register-password.component';
export { ResendLoginLinkViewComponent } from './resend-login-link/resend-login-link.component';
export { ResendPasswordResetViewComponent } from './resend-password-reset/resend-password-reset.component';
export { SendEmailValidationViewComponent } from './send-email-validation/send-email-validation.component';
export { SendLoginLinkViewComponent } from './send-login-link/send-login-link.component';
export { UseEmailValidationViewComponent } from './use-email-validation/use-email-validation.component';
