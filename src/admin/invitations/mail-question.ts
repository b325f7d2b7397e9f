import { inject } from '@angular/core';
import { numberText } from '@core/locale/number-text';
import type { Run } from '@core/view-model/user-action';
import type { OrgInviteStatus } from '@repositories/invite/invite.api';
import type { InviteService } from '@repositories/invite/invite.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { firstValueFrom, type Observable } from 'rxjs';
import { refusedChange } from '../card/refused-change';

export const warningTitle = $localize`:@@org_admin.config_lib.non_registered_access.remove_item_confirmation.title:Warning`;
export const unsureSent = $localize`:@@org_admin.invite.unsure:We could not confirm whether the emails are being sent. Please check the status of the invitations before you send them again.`;

/** Returns the question that comes before many e-mails. Its result is true once `run` has worked. Needs an injection context. */
export function mailQuestion(): (text: string, run: Run) => Observable<unknown> {
  const dialogs = inject(GenericDialogService);
  return (text, run) =>
    dialogs.open({
      title: warningTitle,
      text,
      cancelButton: { label: $localize`:@@confirmation_dialog.cancel:Cancel` },
      submitButton: { label: $localize`:@@confirmation_dialog.ok:OK`, action: true, run, refused: refusedChange, unsure: unsureSent },
    });
}

/** How many invitations have one of these statuses, for such a question: as in " (1,250)". Nothing if it cannot be read. */
export async function countOf(invites: InviteService, orgId: string, ...statuses: readonly OrgInviteStatus[]): Promise<string> {
  const count = await firstValueFrom(invites.count(orgId, statuses));
  return count === undefined ? '' : ` (${numberText(count)})`;
}
