/*
 * Connects an open chat on a phone with its message filter and its header. The address sets the
 * chat id of the chat's view model, whose view then supplies the id for the filter's view model.
 * The filter's view flows into the options of the conversation, and together with the chat's view
 * into the header. Events of the header and its menu are shared out between the two view models by
 * `handle`, while the template calls them directly.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { chatIdOf } from '@core/ids/chat-id-of';
import type { BlurbCollectionOptions } from '@features/chat/shared/chat-view';
import { ConversationComponent } from '@features/chat/shared/conversation/conversation.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { inboxScreens } from '@navigation/screens/inbox-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import { ChatFilterViewModel } from './chat-filter.view-model';
import { InboxChatViewModel } from './inbox-chat.view-model';
import { type MobileChatEvent, mobileChatHeader } from './mobile-chat-header';
import { UnavailableChatComponent } from './unavailable-chat.component';

/** The screen of an open chat on a phone. */
@Component({
  selector: 'kiv-inbox-lib-mobile-chat',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ConversationComponent, MatButton, UnavailableChatComponent],
  providers: [ChatFilterViewModel, InboxChatViewModel],
  template: `
    @if (view(); as view) {
      @if (view.isUnavailable) {
        <kiv-inbox-lib-unavailable-chat [chat]="view.closed" (back)="viewModel.handle({ type: 'OPEN_LIST' })" />
      } @else {
        @if (filter()?.blurbFilter) {
          <p>
            {{ filter()?.label }}
            <button matButton type="button" (click)="filters.handle({ type: 'SHOW_ALL' })" i18n="@@chat_lib.filter.show_all">
              Show all messages
            </button>
          </p>
        }
        <kiv-chat-lib-conversation [chatId]="view.opened" [options]="options()" inputVariant="MOBILE" />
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

    p {
      display: flex;
      align-items: center;
      justify-content: space-between;
      padding: 0 var(--mv-1) 0 var(--mv-4);
      background: var(--mv-tint);
      color: var(--mv-on-tint);
      font: var(--mv-label);
    }

    kiv-chat-lib-conversation {
      flex: 1;
      min-height: 0;
    }
  `,
})
export class MobileInboxChatComponent {
  private readonly menus = inject(ActionMenuService);
  protected readonly viewModel = inject(InboxChatViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly filters = inject(ChatFilterViewModel);
  protected readonly filter = toSignal(this.filters.view);
  /**
   * Depends on the filter's view, so a new choice gives the conversation a new options object.
   * Without a filter, `blurbFilter` is undefined.
   */
  protected readonly options = computed<BlurbCollectionOptions>(() => ({
    displayStyle: 'CONDENSED',
    direction: 'BOTTOM_UP',
    blurbFilter: this.filter()?.blurbFilter,
  }));

  constructor() {
    // Follows the address instead of reading it once, so the screen can go on to another chat
    // without being created anew. `takeUntilDestroyed` without an argument needs an injection
    // context, so this has to stay in the constructor.
    injectScreen(inboxScreens.chat)
      .changes.pipe(takeUntilDestroyed())
      .subscribe(({ chatId }) => this.viewModel.params.set({ chatId: chatIdOf(chatId) }));
    // Uses the id from the view, not from the address, so the filter has no chat until the view
    // has one.
    this.filters.params.bind(() => ({ chatId: this.view()?.chatId }));
    showMobileHeader(
      () => mobileChatHeader(this.view(), this.filter()),
      (event) => this.handle(event),
    );
  }

  /**
   * The two filter events go to the filter's view model. What is neither of them nor OPEN_MENU
   * belongs to the chat's view model.
   */
  private handle(event: MobileChatEvent): void {
    // The menu emits the event of the chosen action, which runs through this method again:
    // OPEN_MENU, then CHOOSE_FILTER, then the filter's view model. It ends there, since no action
    // carries OPEN_MENU.
    if (event.type === 'OPEN_MENU') this.menus.open(document.body, event.title, event.actions).subscribe((it) => this.handle(it));
    else if (event.type === 'CHOOSE_FILTER' || event.type === 'SHOW_ALL') this.filters.handle(event);
    else this.viewModel.handle(event);
  }
}
