import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import type { Refusal } from '@ui-kit/error-notification/form-refusal';

export const notAdminText = $localize`:@@group_lib.refused.not_admin:Only the group's administrators can change it.`;

/** Why a group could not be changed, in words. */
export function groupRefusal(refusal: Refusal): string {
  switch (refusal.reason?.split('.')[1]) {
    case 'GROUP_ADMIN_REQUIRED':
      return notAdminText;
    case 'ADMIN_REQUIRED':
      return $localize`:@@group_lib.refused.last_admin:A group needs an administrator. Make somebody else administrator first.`;
    default:
      return linkErrorText(refusal);
  }
}
