import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { VideoCallAccess } from '@features/agenda/shared/video-call-access';
import type { BlurbAction, SystemItem } from '../chat-view';

/** A sentence about something that has happened. */
@Component({
  selector: 'kiv-chat-lib-simple-sys-blurb',
  imports: [MatButton],
  templateUrl: './simple-sys-blurb.component.html',
  styleUrl: './simple-sys-blurb.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SimpleSysBlurbComponent {
  readonly item = input.required<SystemItem>();
  readonly action = output<BlurbAction>();

  private readonly calls = inject(VideoCallAccess);
  protected readonly call = computed(() => {
    const { call } = this.item();
    return call && this.calls.canEnter(call.eventId) ? call : undefined;
  });
}
