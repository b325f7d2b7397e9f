/*
 * Builds the text that organisers read before the sending policy of invitations changes, and
 * offers a title for such a warning. Nothing is looked up, so the text depends on the policy
 * alone.
 */
import { InviteSendPolicy } from '@repositories/invite/invite.api';

/** What organisers are told before invitations are sent by another policy. */
export function automationWarning(policy: InviteSendPolicy): string {
  // Every policy other than AUTOMATIC counts as switching off and gets this single sentence.
  if (policy !== InviteSendPolicy.AUTOMATIC)
    return $localize`:@@org_admin.invite.automation.off:You are about disabling the automatic sending of email invitations.`;
  return [
    $localize`:@@org_admin.invite.automation.change:You are about changing the mail automation configuration.`,
    $localize`:@@org_admin.invite.automation.unsent:All unsent invitation emails of already existing invitations will be automatically sent now.`,
    $localize`:@@org_admin.invite.automation.future:Any future new invitation will be automatically sent right after having being created.`,
  ].join('\n');
}

export const warningTitle = $localize`:@@org_admin.config_lib.non_registered_access.remove_item_confirmation.title:Warning`;
