/*
 * Shows the hits that its view model supplies and reports two things back: that the user opens
 * one, and that the scrolling has reached the end of those loaded. The view model owns the hits
 * and the loading of more, and this component keeps just its latest view as a signal. The parent
 * marks the open message through an input and hears of a choice through an output.
 */
import { CdkScrollable } from '@angular/cdk/scrolling';
import { ChangeDetectionStrategy, Component, ElementRef, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { ChatBlurbId } from '@core/ids/chat-id';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import type { ChatHit } from '@repositories/chat-search/chat-search.service';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { VirtualScrollViewportComponent } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { HitListViewModel } from './hit-list.view-model';
import { HitRowComponent } from './hit-row.component';

/** The messages that the search of the inbox has found, the latest first. It scrolls by itself, so its height has to be limited. */
@Component({
  selector: 'kiv-inbox-lib-hit-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CardHoverDirective,
    EmptyStateComponent,
    HitRowComponent,
    LoadErrorComponent,
    VirtualScrollForDirective,
    VirtualScrollViewportComponent,
  ],
  providers: [HitListViewModel],
  hostDirectives: [CdkScrollable],
  templateUrl: './hit-list.component.html',
  styleUrl: '../list/inbox-list.component.scss',
})
export class HitListComponent {
  /** The message that is open beside the list. */
  readonly selected = input<ChatBlurbId>();
  /** The user has opened a message. */
  readonly chosen = output();

  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly viewModel = inject(HitListViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  /**
   * A field and not a method, so the reference stays the same for the life of the component. A hit
   * is identified by its message.
   */
  protected readonly idOf = (hit: ChatHit) => hit.chatBlurbId;

  protected open({ chatBlurbId }: ChatHit): void {
    this.viewModel.handle({ type: 'OPEN', chatBlurbId });
    // Carries no value: the parent learns that a message was opened, but not which one.
    this.chosen.emit();
  }

  /**
   * Asks for more only when the range ends exactly at the last loaded hit and the status says that
   * there are others. With 40 hits, an end of 39 does nothing and an end of 40 sends MORE. Before
   * the first view, or under another status, nothing is sent.
   */
  protected loadMoreAtEnd(end: number): void {
    const view = this.view();
    if (view?.status === 'PARTIAL' && end === view.hits.length) this.viewModel.handle({ type: 'MORE' });
  }
}
