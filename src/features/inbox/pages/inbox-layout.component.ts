/*
 * Puts the list of chats beside one content area and picks what that area shows from a single view
 * value: the profile first, then an open chat, then a found message, and otherwise an empty state.
 * The view model derives that value from the route. The buttons only send it events, so what is
 * open changes here when the route changes and is never set by this component. Two host classes
 * tell the stylesheet whether something is open and whether the page has columns.
 */
import { ChangeDetectionStrategy, Component, computed, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { InboxChatComponent } from '../chat/inbox-chat.component';
import { InboxProfileComponent } from '../chat/inbox-profile.component';
import { InboxPanelComponent } from '../list/inbox-panel.component';
import { FoundMessageComponent } from '../search/found-message.component';
import { InboxLayoutViewModel } from './inbox-layout.view-model';
import { InboxPromptsService } from './inbox-prompts.service';

/** The inbox on a desktop: the list of chats, and beside it the open chat, its profile or a found message. In a narrow window one of them has the whole page. */
@Component({
  selector: 'kiv-inbox-lib-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmptyStateComponent, FoundMessageComponent, InboxChatComponent, InboxPanelComponent, InboxProfileComponent, MatButton, MatIcon],
  providers: [InboxLayoutViewModel],
  template: `
    @if (!isOpen()) {
      <h1 class="cdk-visually-hidden" i18n="@@screens.inbox">Inbox</h1>
    }
    @if (view().hasList) {
      <kiv-inbox-lib-inbox-panel [selected]="view().chatId" [selectedHit]="view().found" />
    }
    <div class="chat" [class.is-profile]="view().isProfile">
      @if (view().isProfile) {
        <button matButton type="button" (click)="viewModel.handle({ type: 'GO_BACK' })">
          <mat-icon svgIcon="kiv-arrow-west" /><ng-container i18n="@@signin_lib.back">Back</ng-container>
        </button>
        @defer (on immediate) {
          <kiv-inbox-lib-profile />
        }
      } @else {
        @if (isOpen() && view().hasList) {
          <button matButton type="button" class="back" (click)="viewModel.handle({ type: 'SHOW_LIST' })">
            <mat-icon svgIcon="kiv-arrow-west" /><ng-container i18n="@@inbox_lib.all_chats">All chats</ng-container>
          </button>
        }
        @if (view().chatId; as chatId) {
          <kiv-inbox-lib-chat [chatId]="chatId" />
        } @else if (view().found; as found) {
          <kiv-inbox-lib-inbox-search-view [chatBlurbId]="found" />
        } @else {
          <mv-empty-state
            heading="Choose a chat"
            i18n-heading="@@inbox_lib.no_chat.title"
            text="Its messages appear here."
            i18n-text="@@inbox_lib.no_chat.text"
          />
        }
      }
    </div>
  `,
  styleUrl: './inbox-layout.component.scss',
  host: { '[class.has-chat]': 'isOpen()', '[class.has-columns]': 'hasColumns()' },
})
export class InboxLayoutComponent {
  protected readonly viewModel = inject(InboxLayoutViewModel);
  /**
   * Undefined while no panel is rendered, as for visitors without a list. hasColumns then negates
   * undefined to true, so with hasList set the columns stand until a rendered panel reports that
   * it is empty. An open chat keeps them even then.
   */
  private readonly list = viewChild(InboxPanelComponent);
  /**
   * With requireSync, toSignal throws unless the view emits during the subscription. In return
   * view() has a value from the start, and the constructor can read it below.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  /** A chat or a found message is open. */
  protected readonly isOpen = computed(() => !!this.view().chatId || !!this.view().found);
  /** Where a user has no chats yet, there is none to choose. */
  protected readonly hasColumns = computed(() => this.view().hasList && (this.isOpen() || !this.list()?.isEmpty()));

  /**
   * hasList is read once, at creation, so visitors without an account are not asked. The promise
   * is not awaited: the layout appears without waiting for an answer.
   */
  constructor() {
    // The phone app on a tablet.
    if (this.view().hasList) void inject(InboxPromptsService).ask();
  }
}
