/*
 * Shows the number of chats with news as a badge, capped for display: 99 stays 99, and 100 becomes
 * "99+". The host element with its id is there even when no badge is drawn, so the button's
 * reference to it stays valid.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MenuNewsService } from './menu-news.service';

/** The red number at a chat icon. The icon's button refers to it by `aria-describedby="unread-chats"`. */
@Component({
  selector: 'kiv-menu-lib-unread-chats',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (count(); as count) {
      <b>
        <span class="cdk-visually-hidden" i18n="@@mobile_lib.tab.notifications">Notifications</span>
        {{ count > 99 ? '99+' : count }}
      </b>
    }
  `,
  styles: `
    :host {
      display: contents;
    }

    b {
      position: absolute;
      z-index: 1;
      inset: 2px auto auto 55%;
      box-sizing: border-box;
      min-width: 18px;
      padding: 0 5px;
      border-radius: 9px;
      background: var(--mv-badge);
      box-shadow: 0 0 0 2px var(--badge-edge, var(--mv-field));
      color: var(--mv-on-badge);
      font: 700 0.6875rem/18px var(--mv-font);
      text-align: center;
    }
  `,
  host: { id: 'unread-chats' },
})
export class UnreadChatsComponent {
  protected readonly count = toSignal(inject(MenuNewsService).chats);
}
