/*
 * Shows either the user's chats or the hits of a search, as `search.isSearching` tells, below a
 * search field and a button for a new chat. Input from these tools goes to the search view model,
 * and a choice in either list is passed up through `chosen`. Whether there are chats is asked of
 * the rendered list itself.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatTooltip } from '@angular/material/tooltip';
import type { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import { HitListComponent } from '../search/hit-list.component';
import { InboxSearchViewModel } from '../search/inbox-search.view-model';
import { SearchFieldComponent } from '../search/search-field.component';
import { InboxListComponent } from './inbox-list.component';

/** The user's chats on a desktop, with the search of their messages above them. Fills the height that its place gives it. */
@Component({
  selector: 'kiv-inbox-lib-inbox-panel',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [HitListComponent, InboxListComponent, MatIcon, MatIconButton, MatTooltip, ScrollRestoreDirective, SearchFieldComponent],
  providers: [InboxSearchViewModel],
  template: `
    @let search = view();
    @if (!isEmpty()) {
      <div class="tools">
        <kiv-inbox-lib-search-field [search]="search" (action)="viewModel.handle($event)" />
        <button matIconButton type="button" [attr.aria-label]="newChat" [matTooltip]="newChat" (click)="createChat()">
          <mat-icon svgIcon="kiv-chat-new" />
        </button>
      </div>
    }
    @if (search.isSearching) {
      <kiv-inbox-lib-hit-list [kivScrollRestore]="'hits of ' + search.text" [selected]="selectedHit()" (chosen)="chosen.emit()" />
    } @else {
      <kiv-inbox-lib-inbox-list [isPopup]="isPopup()" [selected]="selected()" (chosen)="chooseChat()" />
    }
  `,
  styleUrl: './inbox-panel.component.scss',
})
export class InboxPanelComponent {
  /** The open chat. */
  readonly selected = input<ChatId>();
  /** The found message that is open. */
  readonly selectedHit = input<ChatBlurbId>();
  /**
   * The bare attribute counts as true, the string 'false' as false.
   */
  readonly isPopup = input(false, { transform: booleanAttribute });
  /** The user has opened a chat or a message, or begins a new chat. */
  readonly chosen = output();

  /**
   * Comes from this component's own `providers`, so two panels do not share a search.
   */
  protected readonly viewModel = inject(InboxSearchViewModel);
  /**
   * `requireSync` throws unless `view` emits during the subscription; in return the template has a
   * value from the start.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly newChat = $localize`:@@inbox_lib.new_chat:New chat`;
  /**
   * Undefined while hits take the place of the list. `isEmpty` is then false, so the search field
   * does not vanish during a search.
   */
  private readonly list = viewChild(InboxListComponent);
  /** The user has no chats. */
  readonly isEmpty = computed(() => !!this.list()?.isEmpty());

  /**
   * Called for the list of chats; hits emit `chosen` straight from the template. The search view
   * model is told first, before a parent can react to `chosen`.
   */
  protected chooseChat(): void {
    this.viewModel.handle({ type: 'LEAVE_CHAT' });
    this.chosen.emit();
  }

  protected createChat(): void {
    this.viewModel.handle({ type: 'CREATE_CHAT' });
    this.chosen.emit();
  }
}
