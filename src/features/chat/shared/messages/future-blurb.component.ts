import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { FutureItem } from '../chat-view';

/** Stands for a message that this version of the app cannot show. */
@Component({
  selector: 'kiv-chat-lib-future-blurb',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FutureBlurbComponent {
  readonly item = input.required<FutureItem>();
}
