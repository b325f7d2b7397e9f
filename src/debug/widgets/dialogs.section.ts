/*
 * Opens a sample question and sample notices from buttons. The notices and the error popup go
 * straight from the template to their services, while the question goes through ask, which plays
 * the part of the backend with a delayed answer.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { delay, of } from 'rxjs';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, SampleComponent],
  template: `
    <mv-sample caption="A question. It stays open until the backend has said yes">
      <div class="abreast">
        <button matButton="outlined" (click)="ask()">Leave the workshop</button>
        <button matButton="outlined" (click)="ask('The workshop has begun: nobody can leave it now.')">Leave it, refused</button>
        <button matButton="outlined" (click)="errors.showServiceNotAvailablePopup()">An error without a place of its own</button>
      </div>
    </mv-sample>
    <mv-sample caption="A notice of something done">
      <div class="abreast">
        <button matButton="outlined" (click)="toasts.simple('Added to your calendar')">Notice</button>
        <button matButton="outlined" (click)="toasts.confirm('Added to your calendar', 'Undo')">With an action</button>
        <button matButton="outlined" (click)="toasts.notification('Cold chains, warm cities', 'Begins in five minutes on the Main Stage')">
          News
        </button>
      </div>
    </mv-sample>
  `,
})
export class DialogsSection {
  private readonly dialogs = inject(GenericDialogService);
  protected readonly errors = inject(ErrorNotificationService);
  protected readonly toasts = inject(ToastService);

  /**
   * The refusal becomes the one value that run emits, a second after it is subscribed to. Without
   * an argument that value is undefined, which of still emits before it completes, so the dialog
   * gets an answer in both cases.
   */
  protected ask(refusal?: string): void {
    // Nothing here reads the outcome, hence the subscription without handlers. Each call of run
    // makes a new observable, so another try after a refusal waits again and gets the same answer.
    this.dialogs
      .open({
        title: 'Leave the workshop?',
        text: 'Your seat in “Build a kerb plan in ninety minutes” goes to the next person on the list.',
        cancelButton: { label: 'Cancel' },
        submitButton: { label: 'Leave workshop', kind: 'danger', run: () => of(refusal).pipe(delay(1000)) },
      })
      .subscribe();
  }
}
