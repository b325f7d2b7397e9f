import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { BlurbAction, SystemItem } from '../chat-view';
import { EnterCallButtonComponent } from './enter-call-button.component';

/** A sentence about something that has happened. */
@Component({
  selector: 'kiv-chat-lib-simple-sys-blurb',
  imports: [EnterCallButtonComponent],
  templateUrl: './simple-sys-blurb.component.html',
  styleUrl: './simple-sys-blurb.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SimpleSysBlurbComponent {
  readonly item = input.required<SystemItem>();
  readonly action = output<BlurbAction>();
}
