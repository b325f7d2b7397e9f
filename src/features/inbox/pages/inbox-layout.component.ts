import { ChangeDetectionStrategy, Component, computed, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { InboxChatComponent } from '../chat/inbox-chat.component';
import { InboxListComponent } from '../list/inbox-list.component';
import { InboxLayoutViewModel } from './inbox-layout.view-model';

/** The inbox on a desktop: the list of chats, and beside it the open chat. In a narrow window one of them has the whole page. */
@Component({
  selector: 'kiv-inbox-lib-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmptyStateComponent, InboxChatComponent, InboxListComponent, MatButton, MatIcon],
  providers: [InboxLayoutViewModel],
  template: `
    @if (!view().chatId) {
      <h1 class="cdk-visually-hidden" i18n="@@screens.inbox">Inbox</h1>
    }
    @if (view().hasList) {
      <kiv-inbox-lib-inbox-list [selected]="view().chatId" />
    }
    <div class="chat">
      @if (view().chatId; as chatId) {
        @if (view().hasList) {
          <button matButton type="button" class="back" (click)="viewModel.handle({ type: 'SHOW_LIST' })">
            <mat-icon svgIcon="kiv-arrow-west" /><ng-container i18n="@@inbox_lib.all_chats">All chats</ng-container>
          </button>
        }
        <kiv-inbox-lib-chat [chatId]="chatId" />
      } @else {
        <mv-empty-state
          heading="Choose a chat"
          i18n-heading="@@inbox_lib.no_chat.title"
          text="Its messages show here."
          i18n-text="@@inbox_lib.no_chat.text"
        />
      }
    </div>
  `,
  styleUrl: './inbox-layout.component.scss',
  host: { '[class.has-chat]': '!!view().chatId', '[class.has-columns]': 'hasColumns()' },
})
export class InboxLayoutComponent {
  protected readonly viewModel = inject(InboxLayoutViewModel);
  private readonly list = viewChild(InboxListComponent);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  /** Where a user has no chats yet, there is none to choose. */
  protected readonly hasColumns = computed(() => this.view().hasList && (!!this.view().chatId || !this.list()?.isEmpty()));
}
