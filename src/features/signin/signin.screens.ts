/*
 * Lists the states below the abstract `ngx-signin`, which the router loads once an address or a
 * state name under that prefix is needed. `signinScreen` derives the name, URL and redirect of
 * each screen from its path; some entries spread its result to add parameters. Where its last
 * argument is true, a fully logged-in user who comes by URL is sent home instead. Most loaders
 * only wrap a component that is imported here, while the scanner, the access page and the ticket
 * claim are fetched when they are opened. The last state catches the remaining addresses with the
 * prefix and leads to the start.
 */
import { fromBase64Url, toBase64Url } from '@core/hyperlinks/hyperlink.api';
import { SIGNIN_START } from '@navigation/signin/login-signin-lib-route.service';
import type { StateDeclaration } from '@navigation/states/state-declaration';
import { ParamType } from '@uirouter/angular';
import { ExpiredLinkViewComponent } from './expired-link/expired-link.component';
import { LoginEmailViewComponent } from './login-email/login-email.component';
import { LoginPasswordViewComponent } from './login-password/login-password.component';
import { PrimaryEmailViewComponent } from './primary-email/primary-email.component';
import { SentPrimaryEmailViewComponent } from './primary-email/sent-primary-email.component';
import { PasswordResetViewComponent } from './password-reset/password-reset.component';
import { SigninRedirectViewComponent } from './redirect/redirect.component';
import { RegisterEmailViewComponent } from './register-email/register-email.component';
import { RegisterPasswordViewComponent } from './register-password/register-password.component';
import { ResendLoginLinkViewComponent } from './resend-login-link/resend-login-link.component';
import { ResendPasswordResetViewComponent } from './resend-password-reset/resend-password-reset.component';
import { ResendTicketListEmailViewComponent } from './resend-ticket-list-email/resend-ticket-list-email.component';
import { ResendTicketValidationEmailViewComponent } from './resend-ticket-validation-email/resend-ticket-validation-email.component';
import { SearchTicketCodeViewComponent } from './search-ticket-code/search-ticket-code.component';
import { SearchTicketEmailViewComponent } from './search-ticket-email/search-ticket-email.component';
import { SearchTicketResultViewComponent } from './search-ticket-result/search-ticket-result.component';
import { SendEmailValidationViewComponent } from './send-email-validation/send-email-validation.component';
import { SendLoginLinkViewComponent } from './send-login-link/send-login-link.component';
import { signinScreen } from './signin.states';
import { TicketEmailViewComponent } from './ticket-email/ticket-email.component';
import { TicketStartNowViewComponent } from './ticket-start-now/ticket-start-now.component';
import { UseEmailValidationViewComponent } from './use-email-validation/use-email-validation.component';
import { WhitelabelLoginViewComponent } from './whitelabel-login/whitelabel-login.component';

/**
 * One loader for three paths, "anon/register", "subscriber" and "join-code", which show the same
 * component and differ in the parameters that their URLs carry. The import runs when one of them
 * is opened; a later call gets the module that is loaded already.
 */
const access = () => import('./access/access-page.component').then((m) => m.AccessViewComponent);
/**
 * Added to the "fixed" paths, which show the same components as the other password screens, so
 * this parameter is what tells them apart. UI-Router takes the bare value as the default of a
 * parameter that is not in the URL, so it is true after a page load as well.
 */
const fixedEmail = { isEmailFixed: true };

/** A text with any signs. An address in which it is cut off is treated like an unknown one. */
const anyText = new ParamType({
  pattern: /[^/]*/,
  // What `decode` could not read is undefined and fails here, while every string passes, an empty
  // one too. A value that code hands to the router therefore has to be the plain text, since the
  // encoding is done for the URL.
  is: (value: unknown) => typeof value === 'string',
  equals: Object.is,
  encode: toBase64Url,
  // Reverses `encode`, which keeps the text within one segment of the path: the pattern allows no
  // slash, and base64url has none. The text "a/b" stands in the URL as "YS9i" and is read back
  // from there as "a/b".
  decode: (value: string) => {
    // Somebody can open an address with any text in this place, and decoding may throw on it.
    // Without the catch, the error would surface while the router is still matching the URL.
    try {
      return fromBase64Url(value);
    } catch {
      // Not the raw value, which is a string and would pass `is`: the screen would then work with
      // a text that nobody entered.
      return undefined;
    }
  },
});

/** Loaded together, because a login or registration passes through several of these screens. */
export const signinScreens: readonly StateDeclaration[] = [
  { name: 'ngx-signin', parent: 'ngx-plain-layout', abstract: true },
  signinScreen('login/email', async () => LoginEmailViewComponent, true),
  signinScreen('login/password', async () => LoginPasswordViewComponent, true),
  signinScreen('login/password/:email', async () => LoginPasswordViewComponent, true),
  { ...signinScreen('login/fixed/:email', async () => LoginPasswordViewComponent, true), params: fixedEmail },
  signinScreen('register/email', async () => RegisterEmailViewComponent, true),
  signinScreen('register/password', async () => RegisterPasswordViewComponent, true),
  { ...signinScreen('register/fixed/:email', async () => RegisterPasswordViewComponent, true), params: fixedEmail },
  signinScreen('login-link/send', async () => SendLoginLinkViewComponent, true),
  signinScreen('login-link/resend/:email', async () => ResendLoginLinkViewComponent, true),
  signinScreen('password-reset/resend/:email', async () => ResendPasswordResetViewComponent, true),
  signinScreen('email-validation/send/:email', async () => SendEmailValidationViewComponent, true),
  signinScreen('whitelabel/login/:agencyId', async () => WhitelabelLoginViewComponent, true),

  signinScreen('scan', () => import('./scan/scan.component').then((m) => m.ScanViewComponent)),
  signinScreen('redirect', async () => SigninRedirectViewComponent),
  signinScreen('password-reset/use/:hyperlink', async () => PasswordResetViewComponent),
  signinScreen('email-validation/use/:hyperlink', async () => UseEmailValidationViewComponent),
  signinScreen('link-expired/:actionType/:email', async () => ExpiredLinkViewComponent),
  signinScreen('primary-email/select', async () => PrimaryEmailViewComponent),
  signinScreen('primary-email/sent/:email', async () => SentPrimaryEmailViewComponent),
  signinScreen('primary-email/sent/:email/:hyperlink', async () => SentPrimaryEmailViewComponent),
  signinScreen('anon/register/:orgId/:configId?conferenceCode', access),
  signinScreen('subscriber/:orgId/:hyperlink?conferenceCode', access),
  signinScreen('join-code?conferenceCode', access),

  signinScreen('ticket/start-now/:orgId/:hyperlink', async () => TicketStartNowViewComponent),
  signinScreen('ticket/claim/:hyperlink', () =>
    import('./ticket-claim/ticket-claim.component').then((m) => m.ClaimAdditionalTicketViewComponent),
  ),
  signinScreen('ticket/email', async () => SearchTicketEmailViewComponent),
  signinScreen('ticket/email/select', async () => TicketEmailViewComponent),
  signinScreen('ticket/code', async () => SearchTicketCodeViewComponent),
  { ...signinScreen('ticket/result/:query?authLink', async () => SearchTicketResultViewComponent), params: { query: { type: anyText } } },
  {
    ...signinScreen('ticket/email/validate/:orgTicketId', async () => ResendTicketValidationEmailViewComponent),
    params: { orgTicketId: { type: anyText } },
  },
  signinScreen('ticket/email/list/:email?nTickets', async () => ResendTicketListEmailViewComponent),
  { name: 'ngx-signin.unknown', url: '/ngx-signin{path:.*}?email&hyperlink&locale', redirectTo: SIGNIN_START },
];
