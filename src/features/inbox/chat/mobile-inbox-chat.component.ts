import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ChatId } from '@core/ids/chat-id';
import type { BlurbCollectionOptions } from '@features/chat/shared/chat-view';
import { ConversationComponent } from '@features/chat/shared/conversation/conversation.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { inboxScreens } from '@navigation/screens/inbox-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { map } from 'rxjs';
import { InboxChatViewModel } from './inbox-chat.view-model';
import { mobileChatHeader } from './mobile-chat-header';
import { UnavailableChatComponent } from './unavailable-chat.component';

/** The screen of an open chat on a phone. */
@Component({
  selector: 'kiv-inbox-lib-mobile-chat',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ConversationComponent, UnavailableChatComponent],
  providers: [InboxChatViewModel],
  template: `
    @if (view()?.isUnavailable) {
      <kiv-inbox-lib-unavailable-chat (back)="viewModel.handle({ type: 'OPEN_LIST' })" />
    } @else {
      <kiv-chat-lib-conversation [chatId]="chatId()" [options]="options" inputVariant="MOBILE" />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
      background: var(--mv-sheet);
    }

    kiv-chat-lib-conversation {
      flex: 1;
      min-height: 0;
    }
  `,
})
export class MobileInboxChatComponent {
  protected readonly viewModel = inject(InboxChatViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly chatId = toSignal(injectScreen(inboxScreens.chat).changes.pipe(map(({ chatId }) => ChatId.parse(chatId))), {
    requireSync: true,
  });
  protected readonly options: BlurbCollectionOptions = { displayStyle: 'CONDENSED', direction: 'BOTTOM_UP' };

  constructor() {
    this.viewModel.params.bind(() => ({ chatId: this.chatId() }));
    showMobileHeader(
      () => mobileChatHeader(this.view()),
      (event) => this.viewModel.handle(event),
    );
  }
}
