import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { ChatId } from '@core/ids/chat-id';
import { unreadText } from '../names/unread-text';
import { ChatWindowService } from './chat-window.service';

export interface ChatOverlayButtonView {
  readonly isEnabled: boolean;
  readonly chatId: ChatId;
  readonly unreadCount: number;
}

export interface ChatOverlayButtonEvent {
  readonly type: 'OPEN_CHAT';
  readonly chatId: ChatId;
}

/** Opens the live chat of a page, such as that of an exhibitor, if it has no window yet. Floats over the page at the bottom right. */
@Component({
  selector: 'kiv-chat-overlay-lib-chat-overlay-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon],
  template: `
    @if (view().isEnabled && !hasWindow()) {
      <button matButton="filled" type="button" (click)="chatButtonClick.emit({ type: 'OPEN_CHAT', chatId: view().chatId })">
        <mat-icon svgIcon="kiv-live-chat" />
        <ng-container i18n="@@chat_overlay_lib.chat_overlay_button.open_live_chat">Open live chat</ng-container>
      </button>
      @if (unread(); as unread) {
        <b>{{ unread }} <span class="cdk-visually-hidden" i18n="@@inbox_lib.unread">unread</span></b>
      }
    }
  `,
  styles: `
    @use '../../../../styles/low-window';

    :host {
      position: fixed;
      right: var(--mv-5);
      bottom: calc(var(--mv-5) + var(--docked, 0px) + var(--video-height, 0px)); /* above minimised chat windows */
      z-index: 9;
    }

    :host-context(.is-phone) {
      right: var(--mv-4);
      bottom: calc(var(--mv-tab-bar) + env(safe-area-inset-bottom) + var(--mv-4));

      /* In a low window it would cover what has the focus. */
      @include low-window.low {
        position: relative;
        inset: auto;
        display: block;
        width: fit-content;
        margin: var(--mv-4);
      }
    }

    button {
      box-shadow: var(--mv-shadow-2);
    }

    b {
      position: absolute;
      top: -8px;
      right: -8px;
      min-width: 20px;
      padding: 0 5px;
      border-radius: 10px;
      box-sizing: border-box;
      background: var(--mv-badge);
      color: var(--mv-on-badge);
      font: 700 0.75rem / 20px var(--mv-font);
      text-align: center;
      pointer-events: none;
    }
  `,
})
export class ChatOverlayButtonComponent {
  readonly view = input.required<ChatOverlayButtonView>();
  readonly chatButtonClick = output<ChatOverlayButtonEvent>();

  private readonly windows = toSignal(inject(ChatWindowService).windows, { requireSync: true });
  protected readonly hasWindow = computed(() => this.windows().some(({ chatId }) => chatId === this.view().chatId));
  protected readonly unread = computed(() => unreadText(this.view().unreadCount));
}
