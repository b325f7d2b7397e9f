import { InviteQueueOperation } from '@repositories/invite/invite.api';
import type { InviteQueueStatus } from '@repositories/invite/invite.service';

const texts: Readonly<Record<InviteQueueOperation, string>> = {
  [InviteQueueOperation.NONE]: '',
  [InviteQueueOperation.SENDING]: $localize`:@@org_admin.invite.queue.sending:Sending invitation emails in progress...`,
  [InviteQueueOperation.ADDING]: $localize`:@@org_admin.invite.queue.adding:Adding emails in progress...`,
  [InviteQueueOperation.DELETING]: $localize`:@@org_admin.invite.queue.deleting:Deleting invitations in progress...`,
  [InviteQueueOperation.OTHER]: $localize`:@@org_admin.invite.queue.other:Invitation list batch operation in progress...`,
};

interface QueueView {
  /** The backend works on the invitations, or nobody knows whether it does: nothing more can be asked of it. */
  readonly isLocked: boolean;
  readonly isRunning: boolean;
  /** What it does at present, or what went wrong. */
  readonly text: string;
  readonly hasFailed: boolean;
}

/** Until the first answer: locked without a word. */
export const queueAwaited: QueueView = { isLocked: true, isRunning: false, text: '', hasFailed: false };

export function queueView(status: InviteQueueStatus | 'UNKNOWN'): QueueView {
  if (status === 'UNKNOWN') {
    const text = $localize`:@@org_admin.invite.queue.unknown:We cannot tell at the moment whether invitations are being sent. You can continue here as soon as we know.`;
    return { ...queueAwaited, text, hasFailed: true };
  }
  const { isRunning, lastError } = status.stats;
  return {
    isLocked: isRunning,
    isRunning,
    text: lastError
      ? $localize`:@@org_admin.invite.queue.error:An error occurred. Emails could not be sent`
      : texts[status.pendingOperation],
    hasFailed: !!lastError,
  };
}
