import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { ChatInputComponent } from '@features/chat/shared/input/chat-input.component';
import type { ChatInputEvent } from '@features/chat/shared/input/chat-input-event';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChatInputComponent, SampleComponent],
  template: `
    <mv-sample caption="Under a chat on a desktop; Enter sends, Shift+Enter begins a new line">
      <div><kiv-chat-lib-input variant="WIDE" [chatId]="chatId" [isUploadEnabled]="true" (action)="show($event)" /></div>
    </mv-sample>
    <mv-sample caption="In a narrow column">
      <div class="narrow">
        <kiv-chat-lib-input variant="CONDENSED" [chatId]="chatId" [isUploadEnabled]="true" (action)="show($event)" />
      </div>
    </mv-sample>
    <mv-sample caption="On a phone, where Enter begins a new line">
      <div class="narrow"><kiv-chat-lib-input variant="MOBILE" [chatId]="chatId" [isUploadEnabled]="true" (action)="show($event)" /></div>
    </mv-sample>
    <output>{{ sent() }}</output>
  `,
  styles: `
    div {
      display: flex;
      flex-direction: column;
      justify-content: end;
      height: 400px;
    }

    .narrow {
      width: 320px;
    }

    output {
      white-space: pre-wrap;
    }
  `,
})
export class ChatInputSection {
  protected readonly chatId = ChatId.fromGroupId('sample');
  protected readonly sent = signal('');

  protected show(event: ChatInputEvent): void {
    this.sent.set(event.type === 'TEXT' ? event.text : event.type);
  }
}
