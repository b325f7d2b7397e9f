/*
 * Runs the push services together against a fake phone shell, with the backend, page reload and
 * link opening replaced by mocks. A test logs in and signals that the shell is ready through
 * `start`, then checks the backend calls and what the shell was asked to do. Calling `configure`
 * again after a reset of the test module stands for a new page load: services and shell are new,
 * while browser storage remains until `afterEach`.
 */
import { TestBed } from '@angular/core/testing';
import { log } from '@core/log/logger';
import { NativeDiagnosticService } from '@core/phone-shell/native-diagnostic.service';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import { PermissionStatus } from '@core/phone-shell/permission-status';
import { fakePhoneShell } from '@core/phone-shell/phone-shell.testing';
import { channelApi } from '@core/push/channel.api';
import { NotificationClearService } from '@core/push/notification-clear.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { makeJwt } from '@core/session/jwt';
import { encodeJwt } from '@core/session/jwt.testing';
import { LogoutActionService } from '@core/session/logout-action.service';
import { ReloadService } from '@core/session/reload.service';
import { DAY } from '@core/time/time-units';
import type { GenericDialogOptions } from '@ui-kit/dialogs/generic-dialog.component';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { NEVER, of } from 'rxjs';
import { AppLinkService } from '../startup/app-link.service';
import { ChannelService } from './channel.service';
import { FirebasePushPermissionService } from './firebase-push-permission.service';
import { NotificationClickActionService } from './notification-click-action.service';

/**
 * Also the exact body expected when this session's channel is removed from the backend.
 */
const session = { accountId: 'ada', sessionId: 's1' };
const jwt = makeJwt(encodeJwt({ ...session, profileId: 'p', scope: ['LOGIN'] }));

describe('push in the phone app', () => {
  const post = vi.fn();
  const loadRoot = vi.fn();
  const onNotificationClick = vi.fn();
  let shell: ReturnType<typeof fakePhoneShell>;

  // Lets pending promises and timers that are already due run, without moving the clock.
  const settle = () => vi.advanceTimersByTimeAsync(0);

  function configure(): void {
    shell = fakePhoneShell();
    TestBed.configureTestingModule({
      providers: [
        shell.providers,
        { provide: HttpApiCallService, useValue: { post } },
        { provide: ReloadService, useValue: { loadRoot } },
        { provide: AppLinkService, useValue: { onNotificationClick } },
      ],
    });
  }

  // The ready service is created before the shell reports ready, so that it is there to notice,
  // and the login is in place by then.
  function start(): void {
    TestBed.inject(NativeReadyService);
    TestBed.inject(AuthPersistenceService).setAuth(jwt);
    shell.ready();
  }

  beforeEach(() => {
    vi.useFakeTimers();
    // Drops return values as well as calls, so the default reply of `post` has to be set
    // afterwards.
    vi.resetAllMocks();
    for (const level of ['debug', 'error'] as const) vi.spyOn(log, level).mockReturnValue();
    post.mockReturnValue(of({ success: true }));
    configure();
  });

  // The postponed question and the ended sessions are kept in storage and would otherwise change
  // the next test.
  afterEach(() => {
    localStorage.clear();
    sessionStorage.clear();
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('gives the backend the token of the phone without waiting for it, and takes it back once', async () => {
    start();
    const channel = TestBed.inject(ChannelService);
    // Nothing is open yet, so this must not send a removal; the list of calls below would show it.
    await channel.close();
    // The registration never gets an answer. `open` still resolves, because on the phone it does
    // not wait for the reply.
    post.mockReturnValueOnce(NEVER);
    await channel.open(jwt);
    await settle();
    expect(channel.channelType).toBe('NATIVE');
    expect(shell.push.clearAllNotifications).toHaveBeenCalled();
    expect(shell.diagnostic.requestPermission).not.toHaveBeenCalled();

    // The first call marks the channel as closed, so the second returns before it reaches the
    // backend.
    await channel.close();
    await channel.close();
    expect(post.mock.calls).toEqual([
      [channelApi.createFcm, { endpoint: 'phone-token', isApp: true, agencyId: null, fcmProjectId: null }],
      [channelApi.deleteFcm, session],
    ]);
  });

  it('keeps the heartbeat when the phone has no token', async () => {
    shell.push.getToken.mockRejectedValue(new Error('no push service'));
    start();
    const channel = TestBed.inject(ChannelService);
    // The missing token makes opening fail before anything is registered. The error is logged, the
    // channel stays closed, and the heartbeat starts nevertheless.
    await channel.reconnect();
    await vi.advanceTimersByTimeAsync(30_000);
    expect(channel.channelType).toBe('NONE');
    expect(post.mock.calls.map(([call]) => call)).toEqual([channelApi.heartbeat]);
  });

  it('ends push with the session, and logs out also when the backend does not answer that', async () => {
    start();
    // Injected for its constructor, which adds the farewell that logout runs.
    TestBed.inject(ChannelService);
    post.mockReturnValue(NEVER);
    TestBed.inject(LogoutActionService).logout();
    expect(post).toHaveBeenCalledWith(channelApi.deleteFcm, session);
    await settle();
    expect(shell.push.clearAllNotifications).toHaveBeenCalled();
    expect(TestBed.inject(AuthPersistenceService).getAuth()).toBeUndefined();
    // At this point the login is already gone, but the reload still waits for the farewell; two
    // seconds later it must have happened without an answer.
    expect(loadRoot).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(2000);
    expect(loadRoot).toHaveBeenCalled();
  });

  it('takes the phone back after a logout without a network, when the same person has logged in again', async () => {
    // Loads the page anew as the given user and returns the sessions whose removal was requested
    // while the channel opened.
    const begin = async (accountId: string, sessionId: string) => {
      TestBed.resetTestingModule();
      configure();
      start();
      const next = makeJwt(encodeJwt({ accountId, sessionId, profileId: 'p', scope: ['LOGIN'] }));
      TestBed.inject(AuthPersistenceService).setAuth(next);
      // Forgets the calls but keeps the return value, so an outage set before lasts through the
      // following page loads.
      post.mockClear();
      await TestBed.inject(ChannelService).open(next);
      return post.mock.calls.filter(([call]) => call === channelApi.deleteFcm).map(([, request]) => request);
    };
    await begin('ada', 's1');
    // A reply with neither success nor a reason leaves the ended session in storage for a later
    // attempt.
    post.mockReturnValue(of({ success: false, isOutage: true }));
    TestBed.inject(LogoutActionService).logout();
    await settle();
    // The stored session belongs to another account, so it is kept but not sent.
    expect(await begin('ben', 's2')).toEqual([]);
    // The same account sends it again, but the outage goes on and the session stays stored. The
    // next load succeeds and removes it, so the last one has nothing left to send.
    expect(await begin('ada', 's3')).toEqual([session]);
    post.mockReturnValue(of({ success: true }));
    expect(await begin('ada', 's3')).toEqual([session]);
    expect(await begin('ada', 's3')).toEqual([]);
  });

  it('opens the link of the tap that started the app, and of every later one', async () => {
    shell.push.getInitialPushPayload.mockResolvedValue({ wasTapped: true, hyperlink: 'first' });
    start();
    TestBed.inject(NotificationClickActionService).installEventListeners();
    await settle();
    // The callback that the app registered with the shell; calling it simulates arriving
    // notifications.
    const [receive] = shell.push.onNotification.mock.lastCall!;
    // Of these three, the first was not tapped and the second has no link, so just the last one is
    // followed.
    [{ wasTapped: false, hyperlink: 'unseen' }, { wasTapped: true }, { wasTapped: true, hyperlink: 'second' }].forEach(receive);
    expect(onNotificationClick.mock.calls).toEqual([['first'], ['second']]);
  });

  it('does not follow the tap that started the app again when the page is loaded anew', async () => {
    // Expected link openings per page load: the shell reports the same initial tap both times, but
    // it is followed just once.
    for (const taps of [[['first']], []]) {
      shell.push.getInitialPushPayload.mockResolvedValue({ wasTapped: true, hyperlink: 'first' });
      start();
      TestBed.inject(NotificationClickActionService).installEventListeners();
      await settle();
      expect(onNotificationClick.mock.calls).toEqual(taps);
      // This mock outlives the test module, so its calls must be cleared between the rounds.
      onNotificationClick.mockClear();
      TestBed.resetTestingModule();
      configure();
    }
  });

  it('clears the number on the icon when the user comes back', () => {
    start();
    TestBed.inject(NotificationClearService).watchForResume();
    for (const type of ['pause', 'resume']) document.dispatchEvent(new Event(type));
    expect(post.mock.calls).toEqual([[channelApi.update, { badge: 0 }]]);
  });

  it.each([
    { status: 'NOT_REQUESTED', button: 'submitButton', expected: ['Activate Now', 'request'] },
    { status: 'DENIED_ONCE', button: 'cancelButton', expected: ['Later'] },
    { status: 'DENIED_ALWAYS', button: 'submitButton', expected: ['Open Settings', 'settings'] },
    { status: 'GRANTED', button: 'submitButton', expected: [] },
  ] as const)('asks once for the permission that is $status: $expected', async ({ status, button, expected }) => {
    // Collects the label of the chosen button and then what the phone was asked to do, in order.
    const done: unknown[] = [];
    const open = (options: GenericDialogOptions) => (done.push(options[button]?.label), of(options[button]?.action));
    TestBed.overrideProvider(GenericDialogService, { useValue: { open } }).overrideProvider(NativeDiagnosticService, {
      useValue: {
        pushPermissionAuthorizationStatus: async () => PermissionStatus[status],
        requestPushPermission: async () => done.push('request'),
        switchToNotificationSettings: async () => done.push('settings'),
      },
    });
    start();
    const permission = TestBed.inject(FirebasePushPermissionService);
    await permission.maybeRequestPushPermission();
    // The first answer stored a date in the future, so this call returns without a dialog. With
    // the permission granted, neither call opens one.
    await permission.maybeRequestPushPermission();
    expect(done).toEqual(expected);
    // The reconnect after the permission request is not awaited by the service, so it needs time
    // to finish.
    await settle();
    expect(TestBed.inject(ChannelService).channelType).toBe(done.includes('request') ? 'NATIVE' : 'NONE');
    // One day more than the 30 for which the question is postponed.
    vi.setSystemTime(Date.now() + 31 * DAY);
    await permission.maybeRequestPushPermission();
    // After a visit to the settings the stored date is `Infinity`, which no clock passes, and a
    // granted permission needs no question. The other two are asked again, since the faked status
    // does not change, so the same entries appear twice.
    const isFinal = status === 'DENIED_ALWAYS' || status === 'GRANTED';
    expect(done).toEqual(isFinal ? expected : [...expected, ...expected]);
  });
});
