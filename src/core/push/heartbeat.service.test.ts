/*
 * Checks when heartbeats are sent and what their answers set off, by moving a fake clock and
 * counting the calls of `post`. `start` creates the service with a stubbed login, configuration
 * and tab visibility, while `OnlineFacade` and the clock facade are the real ones whose state the
 * tests read. Counts run on from the start of a test, so the expected numbers are totals.
 */
import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, NEVER, type Observable, of } from 'rxjs';
import { ConfigService } from '../config/config.service';
import { BrowserTabVisibilityService } from '../config/browser-tab-visibility.service';
import { log } from '../log/logger';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { NetworkConnectionStatusChangeService, OnlineFacade } from '../requests/online.facade';
import { LoginService } from '../session/login.service';
import { CurrentTimeFacade } from '../time/current-time.facade';
import { HOUR, MINUTE, SECOND } from '../time/time-units';
import { HeartbeatService } from './heartbeat.service';

describe('HeartbeatService', () => {
  const post = vi.fn<() => Observable<object>>();
  const handleError = vi.fn();
  const isVisibleObs = new BehaviorSubject(true);
  let reconnections: number;

  function start({ isLoggedIn = true, pushStream = '/push' } = {}): void {
    TestBed.configureTestingModule({
      providers: [
        { provide: ConfigService, useValue: { pushStream } },
        { provide: HttpApiCallService, useValue: { post } },
        { provide: ErrorHandler, useValue: { handleError } },
        { provide: LoginService, useValue: { isLoggedIn: () => isLoggedIn } },
        { provide: BrowserTabVisibilityService, useValue: { isVisibleObs } },
      ],
    });
    TestBed.inject(HeartbeatService);
    // With the stream alive, even a visible tab waits for more than 50 seconds between beats.
    TestBed.inject(OnlineFacade).isPushed = true;
    // `connectedAt` emits its current value on subscribing, which brings the count to 0.
    reconnections = -1;
    TestBed.inject(OnlineFacade).connectedAt.subscribe(() => reconnections++);
  }

  const beatsAfter = (time: number) => (vi.advanceTimersByTime(time), post.mock.calls.length);

  beforeEach(() => {
    vi.useFakeTimers();
    vi.spyOn(log, 'debug').mockReturnValue();
    handleError.mockReset();
    // The server's clock is an hour ahead, so that a test can tell whether it was taken over.
    post.mockReset().mockImplementation(() => of({ success: true, time: Date.now() + HOUR }));
    isVisibleObs.next(true);
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('beats after half a minute and then every minute, for as long as the device is online', () => {
    start();
    // The service looks at 30 seconds and then every 15. After the beat at 30, the looks at 45, 60
    // and 75 come too early, and the one at 90 sends the second.
    expect([29 * SECOND, SECOND, 59 * SECOND, SECOND].map(beatsAfter)).toEqual([0, 1, 1, 2]);
    const network = TestBed.inject(NetworkConnectionStatusChangeService);
    network.force(false);
    expect(beatsAfter(HOUR)).toBe(2);
    network.force(true);
    // Coming back online starts a new timer, with its first look after 30 seconds.
    expect(beatsAfter(30 * SECOND)).toBe(3);
  });

  it.each([
    ['more often while the push stream does not get through', '/push', 5],
    ['every minute where there is none', '', 2],
  ])('beats %s, while somebody looks at the page', (_, pushStream, beats) => {
    start({ pushStream });
    TestBed.inject(OnlineFacade).isPushed = false;
    // With a stream that fails, a gap of 10 seconds is enough, so each look sends: at 30, 45, 60,
    // 75 and 90 seconds. Without a stream only those at 30 and 90 do.
    expect([30 * SECOND, MINUTE].map(beatsAfter)).toEqual([1, beats]);
    isVisibleObs.next(false);
    expect([MINUTE, MINUTE].map(beatsAfter)).toEqual([beats + 1, beats + 2]);
  });

  it('does not beat without a login', () => {
    start({ isLoggedIn: false });
    expect(beatsAfter(HOUR)).toBe(0);
  });

  it('sets the clock only from a visible tab', () => {
    start();
    const ahead = () => TestBed.inject(CurrentTimeFacade).now.getTime() - Date.now();
    isVisibleObs.next(false);
    beatsAfter(MINUTE);
    expect(ahead()).toBe(0);
    isVisibleObs.next(true);
    beatsAfter(MINUTE);
    expect(ahead()).toBe(HOUR);
  });

  it.each([
    { beat: 'failed', answer: of({ success: false }), reports: 0 },
    { beat: 'hangs', answer: NEVER, reports: 0 },
    { beat: 'was refused', answer: of({ success: false, reason: 'FORBIDDEN' }), reports: 1 },
  ])('goes on after a beat that $beat, and has everything read again, once', ({ answer, reports }) => {
    start();
    // Only the first beat, at 30 seconds, gets this answer. The later ones succeed.
    post.mockReturnValueOnce(answer);
    beatsAfter(MINUTE);
    expect(reconnections).toBe(0);
    expect(beatsAfter(2 * MINUTE)).toBe(3);
    // The beat at 90 seconds succeeds and reports the gap since 30. It also clears the mark, so
    // the one at 150 reports nothing. A hanging request is dropped when the next beat begins.
    expect(reconnections).toBe(1);
    expect(handleError).toHaveBeenCalledTimes(reports);
  });

  it('does not have it read a second time when the push stream was back first', () => {
    start();
    post.mockReturnValueOnce(of({ success: false }));
    beatsAfter(MINUTE);
    TestBed.inject(OnlineFacade).backendIsBack(new Date());
    // The beat at 90 seconds reports a gap that began at 30, before the return at 60, so it must
    // not count as another reconnection.
    beatsAfter(MINUTE);
    expect(reconnections).toBe(1);
  });
});
