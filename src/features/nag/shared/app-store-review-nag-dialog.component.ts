/*
 * Asks whether the user likes the app and closes with true, false or undefined. No closes at once
 * with false, while yes first shows thanks and closes with true after two seconds. A click on the
 * title or the backdrop, or leaving, goes through turnAway(), which closes without a value. The
 * service that opens the dialog stores true and false but not undefined, so it can ask again after
 * the latter.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogActions, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { SECOND } from '@core/time/time-units';
import { DialogService } from '@ui-kit/dialogs/dialog.service';

/** Closes with the user's answer, or with none. */
@Component({
  selector: 'kiv-nag-lib-app-store-review-nag-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatDialogActions, MatDialogContent, MatDialogTitle],
  template: `
    <!-- eslint-disable-next-line @angular-eslint/template/click-events-have-key-events, @angular-eslint/template/interactive-supports-focus -- the keyboard has the buttons -->
    <h2 mat-dialog-title (click)="turnAway()" i18n="@@nag_lib.disabled.app_review.title">Do you enjoy the mivora app?</h2>
    @if (isThanking()) {
      <mat-dialog-content role="alert" i18n="@@nag_lib.disabled.app_review.thanks">
        We are glad that you like the mivora app - we appreciate your positive feedback in the App Store.
      </mat-dialog-content>
    } @else {
      <mat-dialog-actions>
        <button matButton type="button" (click)="dialog.close(false)" i18n="@@no">No</button>
        <button matButton="filled" type="button" (click)="thank()" i18n="@@yes">Yes</button>
      </mat-dialog-actions>
    }
  `,
})
export class AppStoreReviewNagDialogComponent {
  protected readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  protected readonly isThanking = signal(false);

  constructor() {
    this.dialog.backdropClick().subscribe(() => this.turnAway());
    inject(DialogService).onLeave(this.dialog, () => this.turnAway());
  }

  protected turnAway(): void {
    // Once the user has said yes, turning away is ignored: closing here would lose the answer that
    // thank() is about to return.
    if (!this.isThanking()) this.dialog.close();
  }

  protected thank(): void {
    // Set before the timer starts, so that the thanks replace the buttons and nothing can close
    // the dialog with another answer.
    this.isThanking.set(true);
    setTimeout(() => this.dialog.close(true), 2 * SECOND);
  }
}
