import { inject } from '@angular/core';
import { numberText } from '@core/locale/number-text';
import type { Run } from '@core/view-model/user-action';
import { OrgInviteStatus } from '@repositories/invite/invite.api';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import type { Observable } from 'rxjs';
import { refusedChange } from '../card/refused-change';

const { SUCCESS, REMINDED } = OrgInviteStatus;

export const warningTitle = $localize`:@@org_admin.config_lib.non_registered_access.remove_item_confirmation.title:Warning`;
export const unsureSent = $localize`:@@org_admin.invite.unsure:We could not confirm whether the emails are being sent. Please check the status of the invitations before you send them again.`;

/** Who gets reminders. */
export const toRemind = [SUCCESS, REMINDED] as const;
export const nobodyToRemind = $localize`:@@org_admin.invite.nobody_to_remind:Nobody gets a reminder: it goes to those who were invited and have not joined the event.`;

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

/** For such a question, as in " (1,250)". Nothing if it could not be read. */
export function inBrackets(count: number | undefined): string {
  return count === undefined ? '' : ` (${numberText(count)})`;
}
