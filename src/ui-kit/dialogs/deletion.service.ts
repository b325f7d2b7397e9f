import { LiveAnnouncer } from '@angular/cdk/a11y';
import { inject, Injectable } from '@angular/core';
import type { Mutation } from '@core/store/mutation';
import type { Reactions, Run } from '@core/view-model/user-action';
import { defer, firstValueFrom, type Observable, of, switchMap } from 'rxjs';
import { GenericDialogService } from './generic-dialog.service';

const cancelOrDelete = [$localize`:@@cancel:Cancel`, $localize`:@@delete:Delete`] as const;
export const noOrYes = [$localize`:@@common_lib.dialog_actions.no:No`, $localize`:@@common_lib.dialog_actions.yes:Yes`] as const;

export interface Deletion {
  readonly title: string;
  /** One that comes later, as it has to be counted first, does not keep the question waiting. */
  readonly text: string | Promise<string>;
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

  /** Whether a change may be saved by which others lose something. `loss` says how many, and what becomes of them; empty if it is nobody. */
  async maySave(loss: string, title = $localize`:@@deletion.change.title:Save this change?`): Promise<boolean> {
    return !loss || this.ask({ title, text: loss, answers: [cancelOrDelete[0], $localize`:@@save:Save`] });
  }

  /**
   * For a form: saves it if that may be, and if nobody else has changed the record during the question. Otherwise the user reads that nothing is
   * saved yet.
   */
  saveIfAgreed<T>(loss: () => Promise<string>, save: () => Observable<T>, isOvertaken = () => false): Observable<T | Mutation<never>> {
    const message = $localize`:@@org_admin.config_lib.invite_feature.not_saved:Nothing has been saved yet.`;
    return defer(async () => this.maySave(await loss())).pipe(
      switchMap((isAgreed) => (isAgreed && !isOvertaken() ? save() : of({ status: 'ERROR', message } as const))),
    );
  }
}
