import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { BlurbAction, SystemItem } from '../chat-view';

/** A sentence about something that has happened. */
@Component({
  selector: 'kiv-chat-lib-simple-sys-blurb',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SimpleSysBlurbComponent {
  readonly item = input.required<SystemItem>();
  readonly action = output<BlurbAction>();
}
