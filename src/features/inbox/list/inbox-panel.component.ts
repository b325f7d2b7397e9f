import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatTooltip } from '@angular/material/tooltip';
import type { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { HitListComponent } from '../search/hit-list.component';
import { InboxSearchViewModel } from '../search/inbox-search.view-model';
import { InboxListComponent } from './inbox-list.component';

/** The user's chats on a desktop, with the search of their messages above them. Fills the height that its place gives it. */
@Component({
  selector: 'kiv-inbox-lib-inbox-panel',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [HitListComponent, InboxListComponent, MatIcon, MatIconButton, MatTooltip, ScrollRestoreDirective, SearchInputComponent],
  providers: [InboxSearchViewModel],
  template: `
    @let search = view();
    @if (!isEmpty()) {
      <div class="tools">
        <kiv-search-input
          placeHolder="Search messages"
          i18n-placeHolder="@@inbox_lib.search.placeholder"
          [value]="search.text"
          (searchInput)="viewModel.handle({ type: 'SEARCH', text: $event })"
        />
        <button matIconButton type="button" [attr.aria-label]="newChat" [matTooltip]="newChat" (click)="createChat()">
          <mat-icon svgIcon="kiv-chat-new" />
        </button>
      </div>
    }
    @if (search.isSearching) {
      <kiv-inbox-lib-hit-list [kivScrollRestore]="'hits of ' + search.text" [selected]="selectedHit()" (chosen)="chosen.emit()" />
    } @else {
      <kiv-inbox-lib-inbox-list [isPopup]="isPopup()" [selected]="selected()" (chosen)="chosen.emit()" />
    }
  `,
  styleUrl: './inbox-panel.component.scss',
})
export class InboxPanelComponent {
  /** The open chat. */
  readonly selected = input<ChatId>();
  /** The found message that is open. */
  readonly selectedHit = input<ChatBlurbId>();
  readonly isPopup = input(false, { transform: booleanAttribute });
  /** The user has opened a chat or a message, or begins a new chat. */
  readonly chosen = output();

  protected readonly viewModel = inject(InboxSearchViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly newChat = $localize`:@@inbox_lib.new_chat:New chat`;
  private readonly list = viewChild(InboxListComponent);
  /** The user has no chats. */
  readonly isEmpty = computed(() => !!this.list()?.isEmpty());

  protected createChat(): void {
    this.viewModel.handle({ type: 'CREATE_CHAT' });
    this.chosen.emit();
  }
}
