import { ChangeDetectionStrategy, Component, inject, ViewEncapsulation } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA } from '@angular/material/bottom-sheet';
import type { ChatId } from '@core/ids/chat-id';
import { ChatSettingsComponent } from './chat-settings.component';

/** The settings of a chat on a phone, at the bottom of the screen. */
@Component({
  selector: 'kiv-inbox-lib-chat-settings-sheet',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChatSettingsComponent],
  template: '<kiv-inbox-lib-chat-settings [chatId]="chatId" />',
  // The styles also reach the bottom sheet around the component.
  encapsulation: ViewEncapsulation.None,
  styles: `
    .kiv-chat-settings-sheet .mat-bottom-sheet-container {
      padding: var(--mv-2) var(--mv-2) calc(var(--mv-4) + env(safe-area-inset-bottom));
      border-radius: var(--mv-r-xl) var(--mv-r-xl) 0 0;
      box-shadow: var(--mv-shadow-2);
    }

    kiv-inbox-lib-chat-settings-sheet::before {
      display: block;
      width: 36px;
      height: 4px;
      margin: var(--mv-1) auto var(--mv-2);
      border-radius: var(--mv-r-full);
      background: var(--mv-line);
      content: '';
    }
  `,
})
export class ChatSettingsSheetComponent {
  protected readonly chatId = inject<ChatId>(MAT_BOTTOM_SHEET_DATA);
}
