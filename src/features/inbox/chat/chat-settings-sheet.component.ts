import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA } from '@angular/material/bottom-sheet';
import type { ChatId } from '@core/ids/chat-id';
import { ChatSettingsComponent } from './chat-settings.component';

/** The settings of a chat on a phone, at the bottom of the screen. */
@Component({
  selector: 'kiv-inbox-lib-chat-settings-sheet',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChatSettingsComponent],
  template: '<kiv-inbox-lib-chat-settings [chatId]="chatId" />',
})
export class ChatSettingsSheetComponent {
  protected readonly chatId = inject<ChatId>(MAT_BOTTOM_SHEET_DATA);
}
