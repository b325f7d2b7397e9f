import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { BlurbCollectionOptions } from '@features/chat/shared/chat-view';
import { ConversationComponent } from '@features/chat/shared/conversation/conversation.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { inboxScreens } from '@navigation/screens/inbox-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { chatIdOf } from './chat-id-of';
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
    @if (view(); as view) {
      @if (view.isUnavailable) {
        <kiv-inbox-lib-unavailable-chat (back)="viewModel.handle({ type: 'OPEN_LIST' })" />
      } @else {
        <kiv-chat-lib-conversation [chatId]="view.chatId" [options]="options" inputVariant="MOBILE" />
      }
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
  protected readonly options: BlurbCollectionOptions = { displayStyle: 'CONDENSED', direction: 'BOTTOM_UP' };

  constructor() {
    injectScreen(inboxScreens.chat)
      .changes.pipe(takeUntilDestroyed())
      .subscribe(({ chatId }) => this.viewModel.params.set({ chatId: chatIdOf(chatId) }));
    showMobileHeader(
      () => mobileChatHeader(this.view()),
      (event) => this.viewModel.handle(event),
    );
  }
}
