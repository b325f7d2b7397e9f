import { inject, Injectable } from '@angular/core';
import { ChatSendService } from '@repositories/chat/chat-send.service';
import { ChatFilePickerService } from '../files/chat-file-picker.service';
import type { ChatInputEvent } from '../input/chat-input-event';
import { ChatActionService } from './chat-action.service';
import { ChatCallService } from './chat-call.service';

/** Carries out what the user does in the input of a chat. */
@Injectable({ providedIn: 'root' })
export class ChatInputActionService {
  private readonly sending = inject(ChatSendService);
  private readonly files = inject(ChatFilePickerService);
  private readonly actions = inject(ChatActionService);
  private readonly calls = inject(ChatCallService);

  handle(event: ChatInputEvent): void {
    switch (event.type) {
      case 'TEXT':
        return this.sending.sendText(event.chatId, event.text);
      case 'FILE':
        return this.files.open(event);
      case 'MEET_SCHEDULE':
        return void this.actions.scheduleMeet(event.chatId);
      case 'CALL_SCHEDULE':
        return void this.actions.scheduleCall(event.chatId);
      case 'CALL_NOW':
        return void this.calls.start(event.chatId);
    }
  }
}
