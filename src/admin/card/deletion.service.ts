import { inject, Injectable } from '@angular/core';
import type { Run } from '@core/view-model/user-action';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { firstValueFrom } from 'rxjs';
import { refusedChange } from './refused-change';

const cancelOrDelete = [$localize`:@@cancel:Cancel`, $localize`:@@delete:Delete`] as const;
export const noOrYes = [$localize`:@@common_lib.dialog_actions.no:No`, $localize`:@@common_lib.dialog_actions.yes:Yes`] as const;

export interface Deletion {
  readonly title: string;
  readonly text: string;
  readonly run: Run;
  /** In place of "Cancel" and "Delete". */
  readonly answers?: readonly [no: string, yes: string];
}

/** Asks before a record is deleted. */
@Injectable({ providedIn: 'root' })
export class DeletionService {
  private readonly dialogs = inject(GenericDialogService);

  /** Whether the backend has deleted it. A refusal is shown beside the question. */
  async ask({ title, text, run, answers: [no, yes] = cancelOrDelete }: Deletion): Promise<boolean> {
    const answer = this.dialogs.open({
      title,
      text,
      cancelButton: { label: no },
      submitButton: { label: yes, action: 'DELETE', kind: 'danger', run, refused: refusedChange },
    });
    return (await firstValueFrom(answer, { defaultValue: undefined })) === 'DELETE';
  }
}
