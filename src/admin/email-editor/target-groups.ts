/*
 * Holds the words for the groups that an e-mail can be meant for, and turns a list of groups into
 * options with value and label.
 */
import { EmailTargetGroup } from '@repositories/email-template/email-template.api';

/** In the order in which they are offered. */
export const targetGroupLabels: Readonly<Record<EmailTargetGroup, string>> = {
  [EmailTargetGroup.AGENCY]: $localize`:@@cohort_display_lib.target_group_email_for_everyone:Emails for everyone`,
  [EmailTargetGroup.ORG]: $localize`:@@cohort_display_lib.target_group_email_for_particular_network:Emails for all participants`,
  [EmailTargetGroup.SPEAKER]: $localize`:@@cohort_display_lib.target_group_email_for_speakers:Emails for speakers`,
  [EmailTargetGroup.VENDOR]: $localize`:@@cohort_display_lib.target_group_email_for_staff:Emails for exhibitors’ staff`,
  [EmailTargetGroup.ADMIN]: $localize`:@@cohort_display_lib.target_group_email_for_network_admins:Emails for organisers`,
};

export interface TargetGroupOption {
  readonly value: EmailTargetGroup;
  readonly label: string;
}

export function targetGroupOptions(groups: readonly EmailTargetGroup[]): TargetGroupOption[] {
  // Filtering the enum's own values fixes the order, whatever the order of `groups`. A group that
  // is passed twice still gives one option, and an empty list gives none.
  return EmailTargetGroup.values.filter((it) => groups.includes(it)).map((value) => ({ value, label: targetGroupLabels[value] }));
}
