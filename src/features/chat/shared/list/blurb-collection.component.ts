/*
 * Connects the list of a chat's messages with its inputs and works out what stands around the
 * messages. The chat id and the options go as one pair into a view model of the component's own,
 * and its `view` comes back as a signal. The text for an empty chat and the place of the spam
 * notice are computed here, from the inputs, the login and the state of the chat. A change of the
 * chat id switches the lookups of these texts over to the new chat.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { VisitorChatsService } from '@repositories/chat/visitor-chats.service';
import { isWindowLow } from '@ui-kit/layout/low-window';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { switchMap } from 'rxjs';
import type { BlurbAction, BlurbCollectionOptions } from '../chat-view';
import { SessionChatService } from '../conversation/session-chat.service';
import { SpamNoticeComponent } from '../spam/spam-notice.component';
import { BlurbCollectionViewModel } from './blurb-collection.view-model';
import { BlurbListComponent } from './blurb-list.component';
import { ClosedChatService } from './closed-chat.service';
import { emptyChatText, secondChatText } from './empty-chat-text';

/** The messages of a chat. Fills the height that its place gives it, and scrolls. */
@Component({
  selector: 'kiv-chat-lib-blurb-collection',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [BlurbListComponent, EmptyStateComponent, LoadErrorComponent, SpamNoticeComponent],
  providers: [BlurbCollectionViewModel],
  templateUrl: './blurb-collection.component.html',
  styleUrl: './blurb-collection.component.scss',
})
export class BlurbCollectionComponent {
  readonly chatId = input.required<ChatId>();
  readonly options = input.required<BlurbCollectionOptions>();
  /** For `BlurbCollectionActionService`. */
  readonly action = output<BlurbAction>();

  /**
   * Provided by this component, so two lists on one page share neither params nor state.
   */
  protected readonly viewModel = inject(BlurbCollectionViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  private readonly login = inject(LoginService);
  private readonly sessionChats = inject(SessionChatService);
  private readonly sessionChat = toSignal(toObservable(this.chatId).pipe(switchMap((chatId) => this.sessionChats.texts(chatId))));
  private readonly closedChats = inject(ClosedChatService);
  private readonly closedChat = toSignal(toObservable(this.chatId).pipe(switchMap((chatId) => this.closedChats.text(chatId))));
  private readonly visitorChats = inject(VisitorChatsService);
  /**
   * The chat type is tested first, so `orgVendorId` is read only for chats of that type.
   */
  private readonly isSecond = computed(
    () => this.chatId().chatType === ChatType.VENDOR_USER && this.visitorChats.isLeftBehind(this.chatId().orgVendorId()),
  );
  /**
   * A filter rules out the special texts. Without one, the text for a second chat comes first,
   * then that of a closed chat, then that of the session; if none is there, the general text for
   * the chat type is used. Somebody without a `jwt` is passed on without an account id.
   */
  protected readonly emptyText = computed(() => {
    const { blurbFilter } = this.options();
    const special = blurbFilter ? undefined : this.isSecond() ? secondChatText : (this.closedChat() ?? this.sessionChat()?.empty);
    return special ?? emptyChatText(this.chatId(), this.login.jwt && this.login.accountId(), blurbFilter);
  });

  private readonly isLow = toSignal(isWindowLow('low'));
  /**
   * That of a group stands above its oldest message: it stays as long as the group has strangers. In a low window each one does, as it would
   * leave no room for the messages.
   */
  protected readonly spamNotice = computed(() => {
    // Both inputs are read before the window's height, so a filtered list or one with a disabled
    // menu has no notice at any height.
    const { blurbFilter, menuStyle } = this.options();
    if (blurbFilter || menuStyle === 'DISABLED') return undefined;
    return this.isLow() || this.chatId().chatType === ChatType.GROUP ? 'AT_BEGINNING' : 'FIXED';
  });

  constructor() {
    // Handed over as a function because required inputs have no value yet while the constructor
    // runs.
    this.viewModel.params.bind(() => ({ chatId: this.chatId(), options: this.options() }));
  }
}
