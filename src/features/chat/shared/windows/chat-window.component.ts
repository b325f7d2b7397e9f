import { ChangeDetectionStrategy, Component, effect, type ElementRef, inject, input, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { chatCallLabel } from '../actions/chat-call-status';
import type { BlurbCollectionOptions } from '../chat-view';
import { ConversationComponent } from '../conversation/conversation.component';
import { ChatIconComponent } from '../names/chat-icon.component';
import { MembersPopupComponent } from '../names/members-popup.component';
import { ChatWindowService, type ChatWindowState } from './chat-window.service';
import { type ChatWindowEvent, ChatWindowViewModel } from './chat-window.view-model';

/** A chat in a window. While it is minimised, only its header exists. */
@Component({
  selector: 'kiv-chat-lib-chat-window-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CardHoverDirective,
    ChatIconComponent,
    ConnectOverlayDirective,
    ConversationComponent,
    MatIcon,
    MatIconButton,
    MembersPopupComponent,
  ],
  providers: [ChatWindowViewModel],
  templateUrl: './chat-window.component.html',
  styleUrl: './chat-window.component.scss',
})
export class ChatWindowComponent {
  readonly window = input.required<ChatWindowState>();
  /** Takes the keyboard to the window from anywhere on the page. */
  readonly accesskey = input.required<number>();

  private readonly viewModel = inject(ChatWindowViewModel);
  private readonly windows = inject(ChatWindowService);
  private readonly conversation = viewChild(ConversationComponent);
  private readonly title = viewChild<ElementRef<HTMLElement>>('title');

  protected readonly view = toSignal(this.viewModel.view);
  protected readonly callLabel = chatCallLabel;
  protected readonly options: BlurbCollectionOptions = { displayStyle: 'CONDENSED', direction: 'BOTTOM_UP' };

  constructor() {
    this.viewModel.params.bind(() => this.window());
    effect(() => {
      const field = this.conversation()?.field();
      if (!field || this.windows.focused() !== this.window().chatId) return;
      field.focus();
      this.windows.focused.set(undefined);
    });
  }

  protected labelOf(title: string): string {
    return $localize`:@@chat_window_chrome.chat_with:Chat with ${title}:title:`;
  }

  protected handle(type: ChatWindowEvent['type']): void {
    if (type === 'COLLAPSE') this.title()?.nativeElement.focus();
    this.viewModel.handle({ type });
  }
}
