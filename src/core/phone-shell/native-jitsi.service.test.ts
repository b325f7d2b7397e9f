import { TestBed } from '@angular/core/testing';
import { firstValueFrom, lastValueFrom, toArray } from 'rxjs';
import { log } from '../log/logger';
import { NativeCallState, NativeJitsiService } from './native-jitsi.service';
import { NativePauseResumeService } from './native-pause-resume.service';
import { inFakePhoneShell } from './phone-shell.testing';

describe('NativeJitsiService', () => {
  const { INITIALIZING, CREATED, DESTROYED } = NativeCallState;

  async function call({ service, jitsi } = inFakePhoneShell(NativeJitsiService)) {
    const state = service.create('meet.test', 'forum');
    const states = lastValueFrom(state.pipe(toArray()));
    await new Promise((resolve) => setTimeout(resolve));
    const [, , , onEvent, fail] = jitsi.create.mock.lastCall!;
    return { service, jitsi, state, states, fail, report: (...names: string[]) => names.forEach((name) => onEvent([name])) };
  }

  beforeEach(() => {
    vi.spyOn(log, 'debug').mockReturnValue();
    vi.spyOn(log, 'error').mockReturnValue();
  });
  afterEach(() => vi.restoreAllMocks());

  it('follows a call to its end, and passes notes on only as long', async () => {
    const { service, jitsi, state, states, report } = await call();
    expect(jitsi.create.mock.lastCall!.slice(0, 3)).toEqual(['https://meet.test', 'forum', '']);
    report('created', 'conferenceWillJoin', 'conferenceJoined');
    expect(() => report('teleported')).toThrow('case not handled: teleported');
    await service.note('0:01');
    await service.destroy();
    expect(TestBed.inject(NativePauseResumeService).isCallInProgress).toBe(true);

    report('conferenceTerminated');
    await service.note('0:02');
    await service.destroy();
    expect(await states).toEqual([INITIALIZING, CREATED, DESTROYED]);
    expect(await firstValueFrom(state)).toBe(DESTROYED);
    expect(jitsi.note.mock.calls).toEqual([['0:01']]);
    expect(jitsi.destroy).toHaveBeenCalledOnce();
  });

  it('ends a call that cannot start, whose last words leave the next one alone', async () => {
    const shell = inFakePhoneShell(NativeJitsiService);
    const first = await call(shell);
    first.fail('no camera');
    expect(await first.states).toEqual([INITIALIZING, DESTROYED]);
    expect(shell.service.isInProgress).toBe(false);

    await call(shell);
    first.report('destroyed');
    expect(shell.service.isInProgress).toBe(true);
  });

  it('cannot start a call in a browser', async () => {
    expect(await lastValueFrom(TestBed.inject(NativeJitsiService).create('meet.test', 'forum'))).toBe(DESTROYED);
  });
});
