import { inject, Injectable } from '@angular/core';
import { ChatSendService } from '@repositories/chat/chat-send.service';
import type { ChatFilePick } from '@repositories/chat/chat-upload-files';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import type { ChatFileEvent } from '../input/chat-input-event';
import { ChatFilePickerComponent } from './chat-file-picker.component';

/** What the user sends; nothing if they have changed their mind. */
export interface ChatFileChoice {
  readonly message: string;
  readonly picks: readonly ChatFilePick[];
}

/** Shows chosen files before they are sent. Its dialog comes with the chat: were it loaded now, a photo just taken could get lost. */
@Injectable({ providedIn: 'root' })
export class ChatFilePickerService {
  private readonly dialogs = inject(DialogService);
  private readonly sending = inject(ChatSendService);

  open(event: ChatFileEvent): void {
    const dialog = this.dialogs.open<unknown, ChatFileChoice>(ChatFilePickerComponent, { data: event, coversPhone: true });
    dialog.afterClosed().subscribe((choice) => {
      if (!choice) return;
      this.sending.sendFiles(event.chatId, choice.message, choice.picks);
      event.sent();
    });
  }
}
