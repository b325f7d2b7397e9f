/*
 * Hands its inputs to a view model of its own and holds the resulting view as a signal for the
 * template and the phone header. Inputs go in through params, so a different message or display
 * style leads to a new view without a new component. Events of the header return through handle().
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import type { ChatBlurbId } from '@core/ids/chat-id';
import type { BlurbCollectionOptions } from '@features/chat/shared/chat-view';
import { BlurbListComponent } from '@features/chat/shared/list/blurb-list.component';
import { ChatIconComponent } from '@features/chat/shared/names/chat-icon.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { FoundMessageViewModel } from './found-message.view-model';

/** A found message among its neighbours, and the way to its chat. Fills the height that its place gives it. */
@Component({
  selector: 'kiv-inbox-lib-inbox-search-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [BlurbListComponent, ChatIconComponent, EmptyStateComponent, LoadErrorComponent, MatButton],
  providers: [FoundMessageViewModel],
  templateUrl: './found-message.component.html',
  styleUrls: ['../chat/inbox-chat.component.scss', './found-message.component.scss'],
})
export class FoundMessageComponent {
  readonly chatBlurbId = input.required<ChatBlurbId>();
  readonly isPhone = input(false, { transform: booleanAttribute });

  protected readonly viewModel = inject(FoundMessageViewModel);
  /**
   * Undefined until the view model first emits, which it can't do before its params are bound. The
   * header is therefore read with a fallback to undefined.
   */
  protected readonly view = toSignal(this.viewModel.view);
  /**
   * The same object comes back until isPhone changes, so a new message alone brings no new
   * options.
   */
  protected readonly options = computed<BlurbCollectionOptions>(() => ({
    displayStyle: this.isPhone() ? 'CONDENSED' : 'WIDE',
    direction: 'BOTTOM_UP',
    menuStyle: 'DISABLED',
  }));

  constructor() {
    // The function puts off the read of the required input, which has no value yet while the
    // constructor runs.
    this.viewModel.params.bind(() => ({ chatBlurbId: this.chatBlurbId(), options: this.options() }));
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }
}
