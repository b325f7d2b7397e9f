import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { BlurbAction, InvitationItem } from '../chat-view';

/** An invitation to a meeting, with the meeting. */
@Component({
  selector: 'kiv-chat-lib-event-invitation-blurb',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventInvitationBlurbComponent {
  readonly item = input.required<InvitationItem>();
  readonly action = output<BlurbAction>();
}
