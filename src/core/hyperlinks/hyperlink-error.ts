/** Why a link could not be opened, in words for the user. */
export class HyperlinkError extends Error {}

/** Why a call failed that was sent with a link. Every such call has the same two reasons for it. */
export function linkErrorText({ reason, message }: { readonly reason?: string; readonly message?: string }): string {
  switch (reason?.split('.')[1]) {
    case 'HYPERLINK_EXPIRED':
      return $localize`:@@login_signin_lib.login_password.error.hyperlink.expired:Link expired.`;
    case 'HYPERLINK_INVALID':
      return $localize`:@@login_signin_lib.login_password.error.hyperlink.invalid:Link invalid.`;
    case 'EMAIL_IN_USE':
      return $localize`:@@hyperlink.email_in_use:This email address belongs to another account.`;
    default:
      return message ?? $localize`:@@login_signin_lib.login_password.error.generic:An error occurred, please try again later.`;
  }
}
