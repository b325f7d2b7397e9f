import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { UnreadMarkerItem } from './list-items';

/** The line above the messages that were unread when the chat was opened. */
@Component({
  selector: 'kiv-chat-lib-unread-marker-blurb',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ng-container i18n="@@chat_lib.blurb.unread">{item().count, plural,
      =1 {1 new message}
      other {{{item().count}} new messages}
    }</ng-container>
  `,
  styleUrl: './separator.scss',
  styles: `
    :host {
      color: var(--mv-accent);
      font-weight: 600;
    }
  `,
})
export class UnreadMarkerBlurbComponent {
  readonly item = input.required<UnreadMarkerItem>();
}
