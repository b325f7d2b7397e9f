import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { BlurbAction, SystemItem } from '../chat-view';

/** A sentence about something that has happened. */
@Component({
  selector: 'kiv-chat-lib-simple-sys-blurb',
  templateUrl: './simple-sys-blurb.component.html',
  styleUrl: './simple-sys-blurb.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SimpleSysBlurbComponent {
  readonly item = input.required<SystemItem>();
  readonly action = output<BlurbAction>();
}
