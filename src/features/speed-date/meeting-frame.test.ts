import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '@core/config/config.service';
import type { JitsiMeetOptions } from '@core/lazy-load/jitsi-api';
import { LazyLoadService } from '@core/lazy-load/lazy-load.service';
import { LazyPhoneCallService } from '@features/calls/shared/lazy-phone-call.service';
import { type CurrentCall, PhoneService, PhoneState } from '@repositories/phone/phone.service';
import { BehaviorSubject } from 'rxjs';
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
])('shows one room at a time, on %s, and gives way to another call', async (_, meetingServer, host) => {
  const current = new BehaviorSubject<CurrentCall | undefined>({ state: PhoneState.IN_CALL } as CurrentCall);
  TestBed.configureTestingModule({
    providers: [
      { provide: APP_CONFIG, useValue: { meetingServer, libraries: { jitsi: { url: 'https://meet.test/external_api.js' } } } },
      { provide: LazyLoadService, useValue: { jitsi: async () => FakeMeeting } },
      { provide: LazyPhoneCallService, useValue: { stop: async () => current.next(undefined) } },
      { provide: PhoneService, useValue: { current } },
    ],
  });
  const fixture = TestBed.createComponent(MeetingFrameComponent);
  const left = vi.fn();
  fixture.componentInstance.left.subscribe(left);
  for (const room of ['first', 'second']) {
    fixture.componentRef.setInput('room', room);
    await fixture.whenStable();
    await vi.waitFor(() => expect(FakeMeeting.open).toEqual([`${host}/${room}`]));
  }
  expect(left).not.toHaveBeenCalled();

  current.next({ state: PhoneState.IN_CALL } as CurrentCall);
  expect(left).toHaveBeenCalledOnce();
  fixture.destroy();
  await vi.waitFor(() => expect(FakeMeeting.open).toEqual([]));
});
