/*
 * Turns the queue status of the invitations into one line for the user: a recorded error comes
 * before the pending operation, whose wording is looked up in a table keyed by operation.
 */
import { InviteQueueOperation } from '@repositories/invite/invite.api';
import type { InviteQueueStatus } from '@repositories/invite/invite.service';

/**
 * The `Record` type demands an entry for each operation, so a new one does not compile until it
 * has a text here.
 */
const texts: Readonly<Record<InviteQueueOperation, string>> = {
  [InviteQueueOperation.NONE]: '',
  [InviteQueueOperation.SENDING]: $localize`:@@org_admin.invite.queue.sending:Sending invitation emails in progress...`,
  [InviteQueueOperation.ADDING]: $localize`:@@org_admin.invite.queue.adding:Adding emails in progress...`,
  [InviteQueueOperation.DELETING]: $localize`:@@org_admin.invite.queue.deleting:Deleting invitations in progress...`,
  [InviteQueueOperation.OTHER]: $localize`:@@org_admin.invite.queue.other:Invitation list batch operation in progress...`,
};

/** What the backend does with the invitations at present, or what went wrong. */
export function queueText({ pendingOperation, stats }: InviteQueueStatus): string {
  // With SENDING pending and 'timeout' as `lastError`, the result is the error text: a failure is
  // not hidden by work that goes on.
  return stats.lastError ? $localize`:@@org_admin.invite.queue.error:An error occurred. Emails could not be sent` : texts[pendingOperation];
}

export const unsureSent = $localize`:@@org_admin.invite.unsure:It is not certain whether the emails are being sent. Please look at the status of the invitations before you send them again.`;
