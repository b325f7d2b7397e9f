import { type Refusal, refusalWords } from '@core/requests/refusal';

export const notAdminText = $localize`:@@group_lib.refused.not_admin:Only the group's administrators can change it.`;
export const notDeletableText = $localize`:@@group_lib.refused.not_permitted:Only the group's administrators can delete it.`;

/** What to ask before a group is deleted. */
export const groupDeletion = {
  title: $localize`:@@group_lib.delete.title:Delete the group?`,
  text: $localize`:@@group_lib.delete.text:It is deleted for all members, with all messages. This cannot be undone.`,
};

/** Why a group could not be changed, in words. */
export function groupRefusal(refusal: Refusal): string {
  switch (refusal.reason?.split('.')[1]) {
    case 'GROUP_ADMIN_REQUIRED':
      return notAdminText;
    case 'ADMIN_REQUIRED':
      return $localize`:@@group_lib.refused.last_admin:A group needs an administrator. Make somebody else administrator first.`;
    case 'NOT_PERMITTED':
      return notDeletableText;
    default:
      return refusalWords(refusal);
  }
}
