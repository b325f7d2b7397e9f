import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { meetingHost } from '@core/config/meeting-host';
import type { JitsiMeetExternalAPI } from '@core/lazy-load/jitsi-api';
import { LazyLoadService } from '@core/lazy-load/lazy-load.service';
import { log } from '@core/log/logger';
import { silentAddress } from '@features/calls/shared/silent-frame';
import { SilentMeetingComponent } from '@features/calls/shared/silent-meeting.component';
import { AvOverlayService } from '@ui-kit/av-overlay/av-overlay.service';
import { CallGuardService } from '@ui-kit/dialogs/call-guard.service';

/** The video room of two people in a speed date. There is no button to hang up in it: the round ends the call. */
@Component({
  selector: 'kiv-speed-date-lib-jitsi-call',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [SilentMeetingComponent],
  template: `
    @if (elsewhere(); as address) {
      <mv-silent-meeting [address]="address" />
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      overflow: hidden;
      border-radius: 12px;
      background: var(--mv-field);
    }
  `,
})
export class MeetingFrameComponent {
  private readonly config = inject(ConfigService);
  private readonly libraries = inject(LazyLoadService);
  private readonly parentNode = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly room = input.required<string>();
  readonly subject = input('');
  readonly name = input('');
  readonly photo = input('');
  /** The user has left the meeting. */
  readonly left = output();

  private readonly meeting = signal<JitsiMeetExternalAPI | undefined>(undefined);
  /** Where the meeting may open instead, while its frame does not answer. */
  protected readonly elsewhere = signal<string | undefined>(undefined);

  constructor() {
    inject(DestroyRef).onDestroy(inject(AvOverlayService).silence());
    inject(DestroyRef).onDestroy(inject(CallGuardService).begin({ isOnScreen: true }));
    effect((onCleanup) => {
      const opening = this.open(this.room());
      onCleanup(() => void opening.then((meeting) => meeting.dispose()));
    });
    effect((onCleanup) => {
      const frame = this.meeting()?.getIFrame();
      const silence = frame && silentAddress(frame).subscribe((address) => this.elsewhere.set(address));
      onCleanup(() => {
        silence?.unsubscribe();
        this.elsewhere.set(undefined);
      });
    });
    effect(() => {
      const photo = this.photo() && new URL(this.photo(), document.baseURI).href;
      this.meeting()?.executeCommands({ displayName: [this.name()], localSubject: [this.subject()], avatarUrl: [photo] });
    });
  }

  private async open(roomName: string): Promise<JitsiMeetExternalAPI> {
    const JitsiMeetExternalAPI = await this.libraries.jitsi();
    const meeting = new JitsiMeetExternalAPI(meetingHost(this.config), {
      roomName,
      parentNode: this.parentNode,
      width: '100%',
      height: '100%',
      userInfo: { displayName: untracked(this.name) },
      configOverwrite: {
        startWithAudioMuted: false,
        startWithVideoMuted: false,
        hideConferenceTimer: true,
        toolbarButtons: ['filmstrip', 'camera', 'microphone', 'select-background', 'settings', 'stats', 'toggle-camera', 'videoquality'],
      },
    });
    meeting.getIFrame().title = $localize`:@@mobile_lib.button.video_call:Video call`;
    for (const event of ['errorOccurred', 'participantJoined', 'participantLeft'] as const)
      meeting.addListener(event, () => log.debug('speed date:', event));
    meeting.addListener('readyToClose', () => this.left.emit());
    this.meeting.set(meeting);
    return meeting;
  }
}
