import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogActions, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { ContactPickerComponent } from '@features/contacts/shared/picker/contact-picker.component';
import { createChatScreens } from '@navigation/screens/create-chat-lib-route.service';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { ShareViewModel } from './share.view-model';

@Component({
  selector: 'kiv-chat-share-lib-desktop-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CloseDialogButtonComponent, ContactPickerComponent, MatButton, MatDialogActions, MatDialogTitle],
  providers: [ShareViewModel],
  template: `
    <h2 mat-dialog-title>{{ title }}</h2>
    <kiv-contact-picker [selection]="viewModel.selection" />
    @if (view().error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
    <mat-dialog-actions>
      <button
        matButton="filled"
        type="button"
        [disabled]="!view().canShare"
        [attr.aria-busy]="view().inProgress"
        (click)="viewModel.handle({ type: 'SHARE' })"
      >
        <ng-container i18n="@@share">Share</ng-container>
      </button>
    </mat-dialog-actions>
    <mv-close-dialog-button (buttonClick)="dialog.close()" />
  `,
  styles: `
    :host {
      --contact-picker-side: 28px;
    }

    .mv-error-note {
      margin: var(--mv-2) 28px;
    }

    mat-dialog-actions {
      padding-top: 20px;
      border-top: 1px solid var(--mv-line);
    }
  `,
})
export class ShareDialogComponent {
  protected readonly title = createChatScreens.share.title;
  protected readonly dialog = inject(MatDialogRef);
  protected readonly viewModel = inject(ShareViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  constructor() {
    this.viewModel.params.set(inject(MAT_DIALOG_DATA));
  }
}
