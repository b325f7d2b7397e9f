/*
 * Checks when JitsiCallService opens, shares, replaces and closes a meeting, with fakes for the
 * script, the phone service and the clock. A test sets the current call with `become`, starts it,
 * and reads the result from the fake meetings still open, the frames left in a detached element
 * and the recorded hangups. The fake `hangup` changes the same subject that the service watches.
 * The service moves on in promises, so `settle` comes before checks of what follows a change.
 */
import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '@core/config/config.service';
import type { JitsiMeetExternalAPI, JitsiMeetOptions } from '@core/lazy-load/jitsi-api';
import { LazyLoadService } from '@core/lazy-load/lazy-load.service';
import { log } from '@core/log/logger';
import { fakePhoneShell } from '@core/phone-shell/phone-shell.testing';
import { type CurrentCall, PhoneService, PhoneState } from '@repositories/phone/phone.service';
import { BehaviorSubject, NEVER } from 'rxjs';
import { JitsiCallTimerService } from './jitsi-call-timer.service';
import { JitsiCallService, type JitsiPhone } from './jitsi-call.service';

/** A meeting as the published interface describes it. It leaves its room at once. */
class FakeMeeting implements Partial<JitsiMeetExternalAPI> {
  static open: FakeMeeting[] = [];
  readonly commands: unknown[][] = [];
  /**
   * Holds one listener per event, and a later one replaces the earlier. The service adds two for
   * 'videoConferenceJoined', so just the second stays, while 'readyToClose' gets one.
   */
  private readonly listeners = new Map<string, (data: never) => void>();
  private readonly frame = document.createElement('iframe');

  constructor(
    readonly domain: string,
    readonly options: JitsiMeetOptions,
  ) {
    options.parentNode.append(this.frame);
    FakeMeeting.open.push(this);
  }

  getIFrame = () => this.frame;
  addListener = (event: string, listener: (data: never) => void) => void this.listeners.set(event, listener);
  executeCommand = (...command: unknown[]) => {
    this.commands.push(command);
    // The answer comes within the call itself, so closing does not wait out the two seconds that
    // the service grants a meeting.
    if (command[0] === 'hangup') this.fire('readyToClose');
  };
  fire = (event: string) => this.listeners.get(event)?.({} as never);
  dispose = () => {
    this.frame.remove();
    FakeMeeting.open = FakeMeeting.open.filter((it) => it !== this);
  };
}

describe('JitsiCallService', () => {
  let current: BehaviorSubject<CurrentCall | undefined>;
  // Clears the current call only if the id matches. A late hangup of 'a' must not end 'b', which
  // is already current by then.
  const hangup = vi.fn((phoneId: string) => current.value?.phone.phoneId === phoneId && current.next(undefined));
  const clock = { note: () => NEVER, heartbeat: () => NEVER };
  const jitsi = vi.fn();
  const frames = document.createElement('div');

  const phone = (phoneId: string) => ({ phoneId, server: 'meet.test', room: `room of ${phoneId}`, subject: 'Forum' }) as JitsiPhone;
  const become = (phoneId: string, state: PhoneState = PhoneState.IN_CALL) =>
    current.next({ phone: phone(phoneId), state, isRinging: false });
  // A timeout runs after the promise callbacks that are already queued, including those they queue
  // in turn.
  const settle = () => new Promise((resolve) => setTimeout(resolve));
  const rooms = () => FakeMeeting.open.map(({ options }) => options.roomName);

  // Extra providers come last, and for the same token Angular takes the last one, so a test can
  // replace a default.
  function service(...providers: Parameters<typeof TestBed.configureTestingModule>[0]['providers'] & object[]) {
    TestBed.configureTestingModule({
      providers: [
        { provide: APP_CONFIG, useValue: { isNativeShell: false } },
        { provide: LazyLoadService, useValue: { jitsi } },
        { provide: PhoneService, useValue: { current, hangup } },
        { provide: JitsiCallTimerService, useValue: clock },
        ...providers,
      ],
    });
    return TestBed.inject(JitsiCallService);
  }

  beforeEach(() => {
    vi.spyOn(log, 'debug').mockReturnValue();
    jitsi.mockResolvedValue(FakeMeeting);
    current = new BehaviorSubject<CurrentCall | undefined>(undefined);
    become('a');
  });
  afterEach(() => {
    vi.restoreAllMocks();
    hangup.mockClear();
    FakeMeeting.open = [];
    frames.replaceChildren();
  });

  it('opens one meeting for a call that is started twice before its window is there', async () => {
    const calls = service();
    const starts = [calls.start(phone('a'), 'token'), calls.start(phone('a'), 'token')];
    await settle();
    expect(rooms()).toEqual([]);

    calls.register(frames);
    const [first, second] = await Promise.all([...starts]);
    expect(first).toMatchObject({ phoneId: 'a', isNative: false });
    expect(second).toBe(first);
    // Once the meeting is open, a start for the same id still gives back the running one, even
    // without a token.
    expect(await calls.start(phone('a'))).toBe(first);
    const [meeting, ...others] = FakeMeeting.open;
    expect(others).toEqual([]);
    expect(meeting).toMatchObject({
      domain: 'meet.test',
      options: { roomName: 'room of a', jwt: 'token' },
      commands: [['subject', 'Forum']],
    });
  });

  it('ends the first call when a second one starts', async () => {
    const calls = service();
    calls.register(frames);
    await calls.start(phone('a'));
    // The service sees a current call with another id, which ends 'a'. It then finds 'b' current
    // and not over, and still hangs up 'a', once.
    become('b');
    await calls.start(phone('b'));
    await settle();
    expect(rooms()).toEqual(['room of b']);
    expect(frames.children.length).toBe(1);
    expect(FakeMeeting.open[0]!.options).not.toHaveProperty('jwt');
    expect(hangup.mock.calls).toEqual([['a']]);
    expect(current.value?.phone.phoneId).toBe('b');
  });

  // The number is how often the service itself hangs up. With no current call, or a declined one,
  // there is nothing left to leave: 0. At `stop` the call is still IN_CALL: 1.
  it.each([
    ['was hung up here', () => current.next(undefined), 0],
    ['was declined', () => become('a', PhoneState.DECLINED), 0],
    ['was stopped', (calls: JitsiCallService) => void calls.stop(), 1],
  ])('does not open the meeting of a call that %s while it waited for its window', async (_, end, hangups) => {
    const calls = service();
    const start = calls.start(phone('a'));
    await settle();
    end(calls);
    expect(await start).toBeUndefined();
    calls.register(frames);
    await settle();
    expect(rooms()).toEqual([]);
    expect(hangup).toHaveBeenCalledTimes(hangups);

    // The same id must be able to start again, because the end of the first attempt has cleared it
    // as the latest.
    become('a');
    await calls.start(phone('a'));
    expect(rooms()).toEqual(['room of a']);
  });

  it.each([
    ['the user leaves the meeting', () => FakeMeeting.open[0]!.fire('readyToClose'), 1],
    ['the call is stopped', (calls: JitsiCallService) => void calls.stop(), 1],
    ['the others hang up', () => become('a', PhoneState.HANGUP), 0],
  ])('removes the frame when %s', async (_, end, hangups) => {
    const calls = service();
    const seen: unknown[] = [];
    calls.currentObs.subscribe((call) => seen.push(call?.phoneId));
    calls.register(frames);
    await calls.start(phone('a'));
    await settle();
    end(calls);
    await settle();
    expect(frames.children.length).toBe(0);
    // The first undefined is the value held at subscription, before any meeting.
    expect(seen).toEqual([undefined, 'a', undefined]);
    expect(hangup).toHaveBeenCalledTimes(hangups);
  });

  it('opens the meeting anew when the user comes back while it is still closing', async () => {
    const calls = service();
    calls.register(frames);
    const first = await calls.start(phone('a'));
    const [closing] = FakeMeeting.open;
    // This meeting no longer answers 'hangup', so it stays open until the test fires
    // 'readyToClose'. That has to happen within the service's two seconds, or the frame would be
    // removed anyway.
    closing!.executeCommand = () => undefined;
    current.next(undefined);
    await settle();
    become('a');
    const second = calls.start(phone('a'));
    await settle();
    // The second start waits for the first meeting to be gone, so no new room opens beside it.
    expect(FakeMeeting.open).toEqual([closing]);
    closing!.fire('readyToClose');
    expect(await second).not.toBe(first);
    expect(rooms()).toEqual(['room of a']);
    expect(FakeMeeting.open).not.toContain(closing);
  });

  it('hangs up and says so when the script does not load, and tries again with the next call', async () => {
    const calls = service();
    calls.register(frames);
    jitsi.mockRejectedValueOnce(new Error('Unable to load https://meet.test/external_api.js'));
    await expect(calls.start(phone('a'))).rejects.toThrow('Unable to load https://meet.test/external_api.js');
    await settle();
    expect(hangup.mock.calls).toEqual([['a']]);

    become('b');
    expect(await calls.start(phone('b'))).toMatchObject({ phoneId: 'b' });
  });

  it('leaves the meeting to the phone shell, and ends it there', async () => {
    const shell = fakePhoneShell();
    const calls = service(shell.providers);
    shell.ready();
    const start = calls.start(phone('a'), 'token');
    await settle();
    // The fourth argument is the callback through which the shell reports the state of this one
    // meeting.
    const [server, room, token, report] = shell.jitsi.create.mock.lastCall!;
    expect([server, room, token]).toEqual(['https://meet.test', 'room of a', 'token']);
    report(['created']);
    expect(await start).toMatchObject({ isNative: true });

    become('b');
    const second = calls.start(phone('b'));
    await settle();
    expect(shell.jitsi.destroy).toHaveBeenCalledOnce();
    // Still the one for 'a': the next is created after 'destroyed' is reported, not as soon as
    // `destroy` is called.
    expect(shell.jitsi.create).toHaveBeenCalledOnce();
    report(['destroyed']);
    await settle();
    shell.jitsi.create.mock.lastCall![3](['created']);
    expect(await second).toMatchObject({ phoneId: 'b' });
  });
});
