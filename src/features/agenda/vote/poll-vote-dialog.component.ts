import { ChangeDetectionStrategy, Component, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialog, MatDialogActions, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import type { ScreenDialog } from '@navigation/screens/screen';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { PollVoteComponent } from './poll-vote.component';
import { PollVoteViewModel } from './poll-vote.view-model';

@Component({
  selector: 'kiv-agenda-lib-poll-vote-dialog-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CloseDialogButtonComponent, MatButton, MatDialogActions, MatDialogContent, MatDialogTitle, PollVoteComponent],
  providers: [PollVoteViewModel],
  template: `
    <h2 mat-dialog-title i18n="@@agenda_lib.poll.mobile_header">Answer time poll</h2>
    @if (view(); as view) {
      <mat-dialog-content><kiv-agenda-lib-poll-vote [view]="view" (action)="viewModel.handle($event)" /></mat-dialog-content>
      <mat-dialog-actions>
        <button matButton type="button" (click)="dialog.close()" i18n="@@button.cancel">Cancel</button>
        <button
          matButton="filled"
          type="button"
          [disabled]="!view.votes && !view.inProgress"
          [attr.aria-busy]="view.inProgress"
          (click)="view.votes && viewModel.handle({ type: 'SEND', votes: view.votes })"
        >
          <ng-container i18n="@@button.send">Send</ng-container>
        </button>
      </mat-dialog-actions>
    }
    <mv-close-dialog-button (buttonClick)="dialog.close()" />
  `,
})
export class PollVoteDialogViewComponent {
  protected readonly dialog = inject(MatDialogRef);
  protected readonly viewModel = inject(PollVoteViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    this.viewModel.params.set(inject(MAT_DIALOG_DATA));
    this.viewModel.sent.pipe(takeUntilDestroyed()).subscribe(() => this.dialog.close());
  }
}

@Injectable({ providedIn: 'root' })
export class PollVoteDialogService implements ScreenDialog {
  private readonly dialogs = inject(MatDialog);

  open(params: { readonly eventId?: string }): void {
    // A click beside the dialog must not lose the votes.
    this.dialogs.open(PollVoteDialogViewComponent, {
      minWidth: '480px',
      maxWidth: '90vw',
      minHeight: '300px',
      maxHeight: '90vh',
      disableClose: true,
      autoFocus: 'dialog',
      data: params,
    });
  }
}
