import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { createChatScreens } from '@navigation/screens/create-chat-lib-route.service';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { CreateChatComponent } from './create-chat.component';

@Component({
  selector: 'kiv-create-chat-lib-desktop-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CloseDialogButtonComponent, CreateChatComponent, MatDialogTitle],
  template: `
    <h2 mat-dialog-title>{{ title }}</h2>
    <kiv-create-chat-lib-members />
    <mv-close-dialog-button (buttonClick)="dialog.close()" />
  `,
  styles: `
    :host {
      --contact-picker-side: 28px;
    }

    // The list ends at the round corners of the dialog.
    kiv-create-chat-lib-members {
      overflow: hidden;
      border-radius: 0 0 var(--mv-r-xl) var(--mv-r-xl);
    }
  `,
})
export class CreateChatDialogComponent {
  protected readonly title = createChatScreens.create.title;
  protected readonly dialog = inject(MatDialogRef);
}
