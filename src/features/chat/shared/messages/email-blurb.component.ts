import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { BlurbAction, EmailItem } from '../chat-view';

/** An e-mail that has arrived in a chat. */
@Component({
  selector: 'kiv-chat-lib-email-blurb',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailBlurbComponent {
  readonly item = input.required<EmailItem>();
  readonly action = output<BlurbAction>();
}
