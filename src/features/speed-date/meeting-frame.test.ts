import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '@core/config/config.service';
import type { JitsiMeetOptions } from '@core/lazy-load/jitsi-api';
import { LazyLoadService } from '@core/lazy-load/lazy-load.service';
import { CallGuardService } from '@ui-kit/dialogs/call-guard.service';
import { MeetingFrameComponent } from './meeting-frame.component';

/** A meeting under the published interface. */
class FakeMeeting {
  static open: string[] = [];
  readonly executeCommands = vi.fn();
  readonly addListener = vi.fn();
  readonly getIFrame = () => document.createElement('iframe');

  constructor(
    private readonly domain: string,
    private readonly options: JitsiMeetOptions,
  ) {
    FakeMeeting.open.push(this.name);
  }

  dispose(): void {
    FakeMeeting.open = FakeMeeting.open.filter((it) => it !== this.name);
  }

  private get name(): string {
    return `${this.domain}/${this.options.roomName}`;
  }
}

it.each([
  ['the server of the script', '', 'meet.test'],
  ['its own server', 'rooms.test', 'rooms.test'],
])('shows one room at a time, on %s, and guards it like any call', async (_, meetingServer, host) => {
  TestBed.configureTestingModule({
    providers: [
      { provide: APP_CONFIG, useValue: { meetingServer, libraries: { jitsi: { url: 'https://meet.test/external_api.js' } } } },
      { provide: LazyLoadService, useValue: { jitsi: async () => FakeMeeting } },
    ],
  });
  const fixture = TestBed.createComponent(MeetingFrameComponent);
  const guard = TestBed.inject(CallGuardService);
  for (const room of ['first', 'second']) {
    fixture.componentRef.setInput('room', room);
    await fixture.whenStable();
    await vi.waitFor(() => expect(FakeMeeting.open).toEqual([`${host}/${room}`]));
  }
  expect(guard.isOnScreen).toBe(true);
  fixture.destroy();
  expect(guard.isInCall).toBe(false);
  await vi.waitFor(() => expect(FakeMeeting.open).toEqual([]));
});
