import { inject, Injectable } from '@angular/core';
import { ChatSendService } from '@repositories/chat/chat-send.service';
import type { ChatFilePick } from '@repositories/chat/chat-upload-files';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import type { ChatFileEvent } from '../input/chat-input-event';

/** What the user sends; nothing if they have changed their mind. */
export interface ChatFileChoice {
  readonly message: string;
  readonly picks: readonly ChatFilePick[];
}

/** Shows chosen files before they are sent. */
@Injectable({ providedIn: 'root' })
export class ChatFilePickerService {
  private readonly dialogs = inject(DialogService);
  private readonly sending = inject(ChatSendService);

  async open(event: ChatFileEvent): Promise<void> {
    const { ChatFilePickerComponent } = await import('./chat-file-picker.component');
    const dialog = this.dialogs.open<unknown, ChatFileChoice>(ChatFilePickerComponent, { data: event, coversPhone: true });
    dialog.afterClosed().subscribe((choice) => {
      if (!choice) return;
      this.sending.sendFiles(event.chatId, choice.message, choice.picks);
      event.sent();
    });
  }
}
