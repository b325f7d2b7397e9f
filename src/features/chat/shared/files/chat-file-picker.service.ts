import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { ChatSendService } from '@repositories/chat/chat-send.service';
import type { ChatFilePick } from '@repositories/chat/chat-upload-files';
import { closeOnBack } from '@ui-kit/dialogs/close-on-back';
import type { ChatFileEvent } from '../input/chat-input-event';

/** What the user sends; nothing if they have changed their mind. */
export interface ChatFileChoice {
  readonly message: string;
  readonly picks: readonly ChatFilePick[];
}

/** Shows chosen files before they are sent. */
@Injectable({ providedIn: 'root' })
export class ChatFilePickerService {
  private readonly dialogs = inject(MatDialog);
  private readonly sending = inject(ChatSendService);

  async open(event: ChatFileEvent): Promise<void> {
    const { ChatFilePickerComponent } = await import('./chat-file-picker.component');
    const dialog = this.dialogs.open<unknown, ChatFileEvent, ChatFileChoice>(ChatFilePickerComponent, {
      data: event,
      width: '600px',
      maxWidth: '100vw',
      height: '100%',
      maxHeight: '100%',
      panelClass: 'kiv-chat-file-picker',
      autoFocus: 'dialog', // on a phone, the keyboard would hide the pictures
      disableClose: true, // a click outside would lose the captions
    });
    const closed = dialog.afterClosed();
    closeOnBack({ close: () => dialog.close(), closed });
    closed.subscribe((choice) => {
      if (!choice) return;
      this.sending.sendFiles(event.chatId, choice.message, choice.picks);
      event.sent();
    });
  }
}
