import { CdkScrollable } from '@angular/cdk/scrolling';
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  type OnDestroy,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import type { ChatId } from '@core/ids/chat-id';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import type { Visibility } from '@ui-kit/virtual-scroll/row-layout';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { type PositionQuery, VirtualScrollViewportComponent } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { Subject } from 'rxjs';
import { InboxChatRowComponent } from './inbox-chat-row.component';
import { InboxListViewModel } from './inbox-list.view-model';
import { InboxMemoryService, type InboxPlace, topOfInbox } from './inbox-memory.service';
import type { InboxRow } from './inbox-row';

const rowHeight = 72;

/** The user's chats, the latest first. It scrolls by itself, so its height has to be limited. */
@Component({
  selector: 'kiv-inbox-lib-inbox-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CardHoverDirective,
    EmptyStateComponent,
    InboxChatRowComponent,
    LoadErrorComponent,
    MatButton,
    VirtualScrollForDirective,
    VirtualScrollViewportComponent,
  ],
  providers: [InboxListViewModel],
  hostDirectives: [CdkScrollable],
  templateUrl: './inbox-list.component.html',
  styleUrl: './inbox-list.component.scss',
})
export class InboxListComponent implements OnDestroy {
  /** The open chat. */
  readonly selected = input<ChatId>();
  /** Begins at the top, wherever the user has left the inbox, and opens a chat where the user prefers it. */
  readonly isPopup = input(false, { transform: booleanAttribute });
  /** The user has opened a chat, or begins a new one. */
  readonly chosen = output();

  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly memory = inject(InboxMemoryService);
  private readonly viewport = viewChild<VirtualScrollViewportComponent<InboxRow>>(VirtualScrollViewportComponent);
  private place?: InboxPlace;
  /** In a narrow window, the list is hidden beside an open chat. */
  private wasShown = false;

  protected readonly viewModel = inject(InboxListViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  /** The user has no chats. */
  readonly isEmpty = computed(() => {
    const view = this.view();
    return !!view && !view.rows.length && !view.isLoading && !view.hasFailed;
  });
  protected readonly rowHeight = rowHeight;
  protected readonly idOf = (row: InboxRow) => row.chat.chatId;
  protected readonly positions = new Subject<PositionQuery<InboxRow>>();
  protected readonly start: PositionQuery<InboxRow> = (row) => {
    const { index, offset } = (this.place ??= this.startPlace());
    return row === this.view()?.rows[index] && offset;
  };

  constructor() {
    this.viewModel.params.bind(() => ({ selected: this.selected(), isPopup: this.isPopup() }));
    const selected = computed(() => this.view()?.selected);
    effect(() => {
      const chatId = selected();
      untracked(() => this.bringIntoView(chatId));
    });
  }

  ngOnDestroy(): void {
    const seen = this.viewport()?.visibility();
    if (seen?.first && this.wasShown && !this.isPopup())
      this.memory.place = { index: this.view()!.rows.indexOf(seen.first), offset: seen.firstOffset };
  }

  protected see({ first, last }: Visibility<InboxRow>): void {
    this.wasShown = true;
    const { rows } = this.view()!;
    if (first && last) this.viewModel.handle({ type: 'SEE', rows: rows.slice(rows.indexOf(first), rows.indexOf(last) + 1) });
  }

  protected open(chatId: ChatId): void {
    this.viewModel.handle({ type: 'OPEN', chatId });
    this.chosen.emit();
  }

  protected createChat(): void {
    this.viewModel.handle({ type: 'CREATE_CHAT' });
    this.chosen.emit();
  }

  protected joinEvent(): void {
    this.viewModel.handle({ type: 'JOIN_EVENT' });
    this.chosen.emit();
  }

  /** Where the list begins: where the user has left it, unless the open chat would be out of sight there. */
  private startPlace(): InboxPlace {
    const { rows, selected } = this.view()!;
    const place = this.isPopup() ? topOfInbox : this.memory.place;
    const open = rows.findIndex(({ chat }) => chat.chatId === selected);
    const isInView = open < 0 || (open >= place.index && open < place.index + this.rowsInView());
    return isInView ? place : this.placeOf(open);
  }

  /** The top if the row is in sight there, as that is where new messages arrive. */
  private placeOf(index: number): InboxPlace {
    return index < this.rowsInView() ? topOfInbox : { index: index - 2, offset: 0 };
  }

  private rowsInView(): number {
    return Math.floor(this.element.clientHeight / rowHeight);
  }

  private bringIntoView(chatId?: ChatId): void {
    const { rows = [] } = this.view() ?? {};
    const { first, last } = this.viewport()?.visibility() ?? {};
    const open = rows.findIndex(({ chat }) => chat.chatId === chatId);
    if (open < 0 || !first || !last || (open >= rows.indexOf(first) && open <= rows.indexOf(last))) return;
    const { index, offset } = this.placeOf(open);
    this.positions.next((row) => row === this.view()?.rows[index] && offset);
  }
}
