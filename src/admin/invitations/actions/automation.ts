import { inject } from '@angular/core';
import type { Mutation } from '@core/store/mutation';
import { type InviteConfigChanges, InviteSendPolicy, OrgInviteStatus } from '@repositories/invite/invite.api';
import { InviteConfigService } from '@repositories/invite/invite-config.service';
import { InviteService } from '@repositories/invite/invite.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { firstValueFrom, type Observable, tap } from 'rxjs';
import { inBrackets, unsureSent } from '../mail-question';

/** What organisers are told before invitations are sent by another policy. */
export async function automationWarning(invites: InviteService, orgId: string, policy: InviteSendPolicy): Promise<string> {
  if (policy !== InviteSendPolicy.AUTOMATIC)
    return $localize`:@@org_admin.invite.automation.off:You are about disabling the automatic sending of email invitations.`;
  const count = await firstValueFrom(invites.count(orgId, [OrgInviteStatus.NOT_SEND]));
  const unsent = $localize`:@@org_admin.invite.automation.unsent:All unsent invitation emails of already existing invitations${inBrackets(count)}:count: will be automatically sent now.`;
  return [
    $localize`:@@org_admin.invite.automation.change:You are about changing the mail automation configuration.`,
    ...(count === 0 ? [] : [unsent]),
    $localize`:@@org_admin.invite.automation.future:Any future new invitation will be automatically sent right after having being created.`,
  ].join('\n');
}

/**
 * Returns what changes the settings of an event's invitations. When they are to be sent automatically from now on, those that still wait are
 * sent as well. If only that fails, the settings are stored all the same, so a popup says it. Needs an injection context.
 */
export function inviteConfigChange(): (orgId: string, changes: InviteConfigChanges) => Observable<Mutation> {
  const [invites, configs, errors] = [inject(InviteService), inject(InviteConfigService), inject(ErrorNotificationService)];
  const notSent = () =>
    $localize`:@@org_admin.invite.automation.not_sent:From now on, invitations are sent automatically. But those that were waiting could not be sent. Please try “Send invitations”.`;
  return (orgId, changes) =>
    configs.update(orgId, changes).pipe(
      tap(({ status }) => {
        if (status === 'SUCCESS' && changes.inviteSendPolicy === 'AUTOMATIC') void errors.follow(invites.send(orgId), notSent, unsureSent);
      }),
    );
}
