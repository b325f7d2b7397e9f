import { LiveAnnouncer } from '@angular/cdk/a11y';
import { inject, Injectable } from '@angular/core';
import type { Reactions, Run } from '@core/view-model/user-action';
import { firstValueFrom } from 'rxjs';
import { GenericDialogService } from './generic-dialog.service';

const cancelOrDelete = [$localize`:@@cancel:Cancel`, $localize`:@@delete:Delete`] as const;
export const noOrYes = [$localize`:@@common_lib.dialog_actions.no:No`, $localize`:@@common_lib.dialog_actions.yes:Yes`] as const;

export interface Deletion {
  readonly title: string;
  readonly text: string;
  /** What deletes it. Absent where a later save does. */
  readonly run?: Run;
  readonly refused?: Reactions['refused'];
  /** In place of "Cancel" and "Delete". */
  readonly answers?: readonly [no: string, yes: string];
}

/** Asks before something is deleted, or lost in another way, that has cost somebody work or money. */
@Injectable({ providedIn: 'root' })
export class DeletionService {
  private readonly dialogs = inject(GenericDialogService);
  private readonly announcer = inject(LiveAnnouncer);

  /** Whether it may be deleted, or the backend has done so. A refusal is shown beside the question. */
  async ask({ title, text, run, refused, answers }: Deletion): Promise<boolean> {
    const [no, yes] = answers ?? cancelOrDelete;
    const answer = this.dialogs.open({
      title,
      text,
      cancelButton: { label: no },
      submitButton: { label: yes, action: 'DELETE', kind: 'danger', run, refused },
    });
    const isAllowed = (await firstValueFrom(answer, { defaultValue: undefined })) === 'DELETE';
    if (isAllowed && run && !answers) void this.announcer.announce($localize`:@@deleted:Deleted`);
    return isAllowed;
  }
}
