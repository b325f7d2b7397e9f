import { lastValueFrom, type Observable } from 'rxjs';
import type { Mutation } from '../store/entity-store';

interface Refusal {
  readonly reason?: string;
  readonly message?: string;
}

/** Why a link could not be opened, in words for the user. */
export class HyperlinkError extends Error {}

/** The link may work if it is opened again: the backend has not answered, or the browser had no space for the login. */
export class RepeatableLinkError extends HyperlinkError {}

/** The link has been used up, or is too old. */
export class ExpiredLinkError extends HyperlinkError {}

/** The link is not for the account that is logged in. */
export class ForeignLinkError extends HyperlinkError {}

export function notForAccount(email?: string): ForeignLinkError {
  return new ForeignLinkError(
    $localize`:@@hyperlink.other_account:This link is for another account, and you are logged in as ${email}:email:. Please log out, and open it again.`,
  );
}

export const invalidLink = $localize`:@@login_signin_lib.login_password.error.hyperlink.invalid:Link invalid.`;

/** The result of a mutation. Rejects when the backend has refused it. */
export async function resultOf<M>(change: Observable<Mutation<M>>): Promise<M | undefined> {
  const end = await lastValueFrom(change);
  if (end.status === 'ERROR') throw linkError(end);
  return end.status === 'SUCCESS' ? end.model : undefined;
}

export function linkError(refusal: Refusal): HyperlinkError {
  return new (refusal.reason ? HyperlinkError : RepeatableLinkError)(linkErrorText(refusal));
}

/** The error text for the user. The messages of internal errors are not shown. */
export function errorTextOf(error: unknown): string {
  return error instanceof HyperlinkError ? error.message : linkErrorText({});
}

/** The error text for a failed call that was sent with a link. All such calls share two link-related reasons. */
export function linkErrorText({ reason, message }: Refusal): string {
  switch (reason?.split('.')[1]) {
    case 'HYPERLINK_EXPIRED':
      return $localize`:@@login_signin_lib.login_password.error.hyperlink.expired:Link expired.`;
    case 'HYPERLINK_INVALID':
      return invalidLink;
    case 'EMAIL_IN_USE':
      return $localize`:@@hyperlink.email_in_use:This email address belongs to another account.`;
    default:
      return message ?? $localize`:@@login_signin_lib.login_password.error.generic:An error occurred, please try again later.`;
  }
}
