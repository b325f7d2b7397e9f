import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { FutureItem } from '../chat-view';

/** Stands for a message that this version of the app cannot show. */
@Component({
  selector: 'kiv-chat-lib-future-blurb',
  template: ` <p i18n="@@chat_lib.blurb.future">This message can only be shown by a newer version of the app.</p> `,
  styleUrl: './simple-sys-blurb.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FutureBlurbComponent {
  readonly item = input.required<FutureItem>();
}
