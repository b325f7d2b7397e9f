/*
 * Puts the voting form into a dialog whose submit button sends the votes. The component provides
 * its own view model, so each opened dialog has separate state. Events from the form and the
 * button go to that view model, and its end signal closes the dialog.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { PollVoteComponent } from './poll-vote.component';
import { PollVoteViewModel } from './poll-vote.view-model';

@Component({
  selector: 'kiv-agenda-lib-poll-vote-dialog-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, PollVoteComponent],
  providers: [PollVoteViewModel],
  template: `
    @let votes = view()?.votes;
    <mv-dialog
      heading="Answer time poll"
      i18n-heading="@@agenda_lib.poll.mobile_header"
      submitLabel="Send"
      i18n-submitLabel="@@button.send"
      [canSubmit]="!!votes"
      [action]="view()"
      (submitted)="votes && viewModel.handle({ type: 'SEND', votes })"
    >
      @if (view(); as view) {
        <kiv-agenda-lib-poll-vote [view]="view" (action)="viewModel.handle($event)" />
      }
    </mv-dialog>
  `,
})
export class PollVoteDialogViewComponent {
  protected readonly viewModel = inject(PollVoteViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    const dialog = inject(MatDialogRef);
    // The dialog data is untyped, so whoever opens the dialog must pass an object with the
    // eventId.
    this.viewModel.params.set(inject(MAT_DIALOG_DATA));
    this.viewModel.ended.pipe(takeUntilDestroyed()).subscribe((next) => {
      // The dialog closes first and then starts the navigation, if there is one; after sent votes
      // there is none.
      dialog.close();
      void next?.();
    });
  }
}
