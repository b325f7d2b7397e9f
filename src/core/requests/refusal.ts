import type { ReplyExtras } from './call';

/** A call or a change that has failed. Without a reason, the backend has not answered. */
export interface Refusal {
  readonly reason?: string;
  readonly message?: string;
  readonly extra?: ReplyExtras['extra'];
  readonly isUncertain?: true;
}

/** An error whose message the user reads. Those of other errors are not shown. */
export class UserError extends Error {}

export const invalidLink = $localize`:@@login_signin_lib.login_password.error.hyperlink.invalid:Link invalid.`;

/** Of a record that somebody wants to change. */
export const goneText = $localize`:@@org_admin.refused.not_found:This no longer exists. Somebody else may have deleted it.`;

/** Why something was refused, in words for the user: the reasons that many calls share, or else what the backend says. */
export function refusalWords(refusal: Refusal): string {
  const { reason = '', message } = refusal;
  // These stay as they are, however often somebody tries again.
  if (!message && reason.endsWith('.FORBIDDEN'))
    return $localize`:@@refused.forbidden:This is not possible, or you do not have permission.`;
  if (!message && reason.endsWith('.NOT_FOUND'))
    return $localize`:@@refused.not_found:Something could not be found. It may have been deleted.`;
  return loginRefusalWords(refusal);
}

/** The same for a login, which has no words for these two. */
export function loginRefusalWords({ reason, message }: Refusal): string {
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

/** What the user reads of an error that was thrown. */
export function errorTextOf(error: unknown): string {
  return error instanceof UserError ? error.message : refusalWords({});
}
