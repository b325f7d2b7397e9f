import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { VideoCallAccess } from '@features/agenda/shared/video-call-access';
import { switchMap } from 'rxjs';
import type { BlurbAction, MeetingCall } from '../chat-view';

/** Leads into the video call of a meeting that has started, for as long as it lasts. */
@Component({
  selector: 'kiv-chat-lib-enter-call-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  template: `
    @if (canEnter()) {
      <button
        matButton="tonal"
        type="button"
        disabledInteractive
        [disabled]="isStarting()"
        (click)="isStarting() || action.emit({ type: 'ENTER_CALL', ...call() })"
      >
        <ng-container i18n="@@chat-lib.blurb.SYS_EVENT_STARTED.enter_call">Enter video call</ng-container>
      </button>
    }
  `,
})
export class EnterCallButtonComponent {
  readonly call = input.required<MeetingCall>();
  readonly action = output<BlurbAction>();

  private readonly calls = inject(VideoCallAccess);
  protected readonly isStarting = toSignal(this.calls.isStarting);
  protected readonly canEnter = toSignal(toObservable(this.call).pipe(switchMap(({ eventId }) => this.calls.canEnter(eventId))));
}
