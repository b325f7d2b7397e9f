import type { Locale } from '@core/locale/locale.api';
import type { OnboardingParams } from '../onboarding/onboarding-state';
import type { AgencyMenuItem } from './route-enums';
import type { OrgAdminMenuItem } from './org-admin-menu-item';

/** The screens of the sign-in, by their paths, which name the parameters that each needs. */
export type SigninPath =
  | 'anon/register/:orgId/:configId'
  | 'email-validation/send/:email'
  | 'email-validation/use/:hyperlink'
  | 'join-code'
  | 'link-expired/:actionType/:email'
  | 'login-link/resend/:email'
  | 'login-link/send'
  | 'login/email'
  | 'login/fixed/:email'
  | 'login/password'
  | 'login/password/:email'
  | 'password-reset/resend/:email'
  | 'password-reset/use/:hyperlink'
  | 'primary-email/select'
  | 'primary-email/sent/:email'
  | 'primary-email/sent/:email/:hyperlink'
  | 'redirect'
  | 'register/email'
  | 'register/fixed/:email'
  | 'register/password'
  | 'scan'
  | 'subscriber/:orgId/:hyperlink'
  | 'ticket/claim/:hyperlink'
  | 'ticket/code'
  | 'ticket/email'
  | 'ticket/email/list/:email'
  | 'ticket/email/select'
  | 'ticket/email/validate/:orgTicketId'
  | 'ticket/result/:query'
  | 'ticket/start-now/:orgId/:hyperlink'
  | 'whitelabel/login/:agencyId';

/** What some or all of them take from the query. */
export type SigninQuery = 'authLink' | 'conferenceCode' | 'email' | 'hyperlink' | 'locale' | 'nTickets';

type NamedIn<Path extends string> = Path extends `${string}:${infer Name}/${infer Rest}`
  ? Name | NamedIn<Rest>
  : Path extends `${string}:${infer Name}`
    ? Name
    : never;

export type SigninParams<Path extends SigninPath, Value = string> = Readonly<
  Record<NamedIn<Path>, Value> & Partial<Record<SigninQuery, Value>>
>;

type SigninStates = { readonly [Path in SigninPath as `ngx-signin.${Path}`]: SigninParams<Path> };

/**
 * The other states that are no `Screen`, with their own parameters. The compiler looks for them in the URL of each. Those below
 * `ngx-plain-layout` have neither header nor menus, and need no session, as in `ticket-shop.states.ts`.
 */
export interface OtherStates {
  'ngx-agency-layout.open': { readonly item: ReturnType<typeof AgencyMenuItem.getName> };
  'mobile-ngx-agency-layout.open': OtherStates['ngx-agency-layout.open'];
  'ngx-debug.check': object;
  'ngx-debug.widgets': { readonly section?: string };
  'ngx-form.exhibitor': { readonly orgId: string; readonly vendorId: string };
  'ngx-form.exhibitors': { readonly orgId: string; readonly accountId: string };
  'ngx-home-lib-fullscreen.hyperlink-action': { readonly hyperlink: string; readonly locale?: Locale };
  'ngx-home-lib-fullscreen.invalid': object;
  'ngx-home-lib-fullscreen.link-auth': { readonly address: string };
  'ngx-home-lib-fullscreen.link-noauth': { readonly address: string };
  'ngx-home-lib-fullscreen.root': object;
  'ngx-onboard-lib': OnboardingParams;
  'ngx-org-admin-layout.open': { readonly item: OrgAdminMenuItem };
  'mobile-ngx-org-admin-layout.open': OtherStates['ngx-org-admin-layout.open'];
  'mobile-ngx-org-admin-layout.check-in': object;
  'mobile-ngx-org-admin-layout.check-in-list': object;
  'mobile-ngx-org-admin-layout.check-in-session': { readonly eventId: string };
  'ngx-shop': { readonly orgId?: string; readonly step?: string; readonly query?: string };
}

/** From the URLs of the layouts. Without a new value they stay as they are. */
interface LayoutParams {
  readonly agencyId?: string;
  readonly orgId?: string;
}

type StateParams = SigninStates & { readonly [Name in keyof OtherStates]: OtherStates[Name] & LayoutParams };
export type StateName = keyof StateParams;
export type ParamsOf<Name extends StateName> = StateParams[Name];

/** A text with all these names in it. */
type Naming<Names> = (Names extends string ? (text: `${string}${Names}${string}`) => void : never) extends (text: infer All) => void
  ? All
  : never;

export type OtherStateName = keyof OtherStates;
/** The URL of a state, which names its own parameters. */
export type UrlOf<Name extends OtherStateName> = string & Naming<keyof OtherStates[Name]>;
