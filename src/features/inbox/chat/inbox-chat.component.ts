import { ChangeDetectionStrategy, Component, inject, input, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { ChatId } from '@core/ids/chat-id';
import { chatCallLabel } from '@features/chat/shared/actions/chat-call-status';
import type { BlurbCollectionOptions } from '@features/chat/shared/chat-view';
import { ConversationComponent } from '@features/chat/shared/conversation/conversation.component';
import { ChatIconComponent } from '@features/chat/shared/names/chat-icon.component';
import { MembersPopupComponent } from '@features/chat/shared/names/members-popup.component';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import { startInField } from '@ui-kit/layout/start-in-field';
import { ChatSettingsComponent } from './chat-settings.component';
import { InboxChatViewModel } from './inbox-chat.view-model';
import { UnavailableChatComponent } from './unavailable-chat.component';

/** An open chat beside the list of chats, on a desktop: its header, messages and input. */
@Component({
  selector: 'kiv-inbox-lib-chat',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CardHoverDirective,
    ChatIconComponent,
    ChatSettingsComponent,
    ConnectOverlayDirective,
    ConversationComponent,
    FavoriteButtonComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    MembersPopupComponent,
    UnavailableChatComponent,
  ],
  providers: [InboxChatViewModel],
  templateUrl: './inbox-chat.component.html',
  styleUrl: './inbox-chat.component.scss',
})
export class InboxChatComponent {
  protected readonly viewModel = inject(InboxChatViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  protected readonly callLabel = chatCallLabel;
  protected readonly planLabel = $localize`:@@inbox_lib.chat_header.plan_meeting:Plan a meeting`;
  protected readonly options: BlurbCollectionOptions = { displayStyle: 'WIDE', direction: 'BOTTOM_UP' };

  readonly chatId = input.required<ChatId>();
  private readonly conversation = viewChild(ConversationComponent);

  constructor() {
    this.viewModel.params.bind(() => ({ chatId: this.chatId() }));
    startInField(() => {
      const view = this.view();
      // Until it has a title, the heading tells nobody where they are.
      return view?.chatId && view.header.title ? this.conversation()?.field() : undefined;
    });
  }
}
