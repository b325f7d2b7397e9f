import { lastValueFrom, type Observable } from 'rxjs';
import { type Refusal, refusalWords, UserError } from '../requests/refusal';
import type { Mutation } from '../store/mutation';

/** The link may work if it is opened again: the backend has not answered, or the browser had no space for the login. */
export class RepeatableLinkError extends UserError {}

/** The link has been used up, or is too old. */
export class ExpiredLinkError extends UserError {}

/** The link is not for the account that is logged in. */
export class ForeignLinkError extends UserError {}

export function notForAccount(email?: string): ForeignLinkError {
  return new ForeignLinkError(
    $localize`:@@hyperlink.other_account:This link is for another account, and you are logged in as ${email}:email:. If you log out, it opens by itself.`,
  );
}

/** The same, where the session of `email` has ended, but not by a logout. */
export function notLoggedOut(owner: string, email?: string): ForeignLinkError {
  return new ForeignLinkError(
    $localize`:@@hyperlink.not_logged_out:This link is for ${owner}:owner:, but ${email}:email: has not logged out here. If you log out, it opens by itself.`,
  );
}

/** The result of a mutation. Rejects when the backend has refused it. */
export async function resultOf<M>(change: Observable<Mutation<M>>): Promise<M | undefined> {
  const end = await lastValueFrom(change);
  if (end.status === 'ERROR') throw linkError(end);
  return end.status === 'SUCCESS' ? end.model : undefined;
}

export function linkError(refusal: Refusal): UserError {
  return new (refusal.reason ? UserError : RepeatableLinkError)(refusalWords(refusal));
}
