/*
 * Checks when the user is told of a lost connection and which connections are counted, on a fake
 * clock that starts at 0. Of the services, only the API call is replaced: `isReachable` and
 * `isHanging` steer how its questions end. Each test raises doubt through `network` or window
 * events, and the outcome gathers in `told` and `connections`.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, of } from 'rxjs';
import { SECOND } from '../time/time-units';
import { LostConnectionService } from './lost-connection.service';
import { HttpApiCallService } from './http-api-call.service';
import { NetworkConnectionStatusChangeService, OnlineFacade } from './online.facade';

describe('LostConnectionService', () => {
  /** The time of each connection, and each change of what the user is told. */
  let [connections, told]: [readonly number[], readonly boolean[]] = [[], []];
  let isReachable: boolean;
  /** Whether a question gets neither an answer nor an error. */
  let isHanging: boolean;
  let network: NetworkConnectionStatusChangeService;
  const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * SECOND);

  beforeEach(async () => {
    vi.useFakeTimers({ now: 0 });
    const seen: [number[], boolean[]] = [[], []];
    [connections, told] = seen;
    isReachable = true;
    isHanging = false;
    // The sign of an answer goes through `isAnswered`, not the reply. The reply completes, which
    // frees `exhaustMap` for the next question, whereas `NEVER` keeps it busy.
    const post = vi.fn(() => {
      if (isHanging) return NEVER;
      network.isAnswered.next(isReachable);
      return of({ success: false });
    });
    TestBed.configureTestingModule({ providers: [{ provide: HttpApiCallService, useValue: { post } }] });
    network = TestBed.inject(NetworkConnectionStatusChangeService);
    network.subscribe();
    TestBed.inject(OnlineFacade).connectedAt.subscribe((time) => seen[0].push(time.getTime() / SECOND));
    TestBed.inject(LostConnectionService).isLost.subscribe((it) => seen[1].push(it));
    // Lets the half second of RELIEF pass, so that the first `false` is told and each test starts
    // at second 1.
    await wait(1);
  });
  afterEach(() => vi.useRealTimers());

  it('does not take a call that an ad blocker drops for a lost connection', async () => {
    for (let i = 0; i < 10; i++) {
      network.isAnswered.next(false);
      await wait(1);
    }
    expect([told, connections]).toEqual([[false], [0]]);
  });

  it('notices a network that leads nowhere, and when it leads somewhere again', async () => {
    isReachable = false;
    network.isAnswered.next(false);
    await wait(2);
    expect(told).toEqual([false]);
    await wait(60);
    expect(told).toEqual([false, true]);
    isReachable = true;
    await wait(6);
    expect(told).toEqual([false, true, false]);
    // Questions go out every 5 seconds from second 1, so the first one answered is at 66, and
    // RELIEF adds half a second.
    expect(connections).toEqual([0, expect.closeTo(66.5, 0)]);
  });

  it('asks anew while a question still hangs from an outage that is over', async () => {
    isHanging = true;
    network.isAnswered.next(false);
    await wait(2);
    isHanging = false;
    // Ends the doubt, so `switchMap` drops the hanging question. Otherwise the doubt at second 4
    // would send nothing and be told at 7.
    network.answered();
    await wait(1);
    network.isAnswered.next(false);
    await wait(9);
    expect(told).toEqual([false]);
  });

  it('follows the device, whose reconnection counts once, and passes over a moment', async () => {
    const blink = async (seconds: number) => {
      window.dispatchEvent(new Event('offline'));
      await wait(seconds);
      window.dispatchEvent(new Event('online'));
      await wait(1);
    };
    await blink(1);
    expect(told).toEqual([false]);
    // Offline from 3 to 8: told at 6 and taken back at 8.5, which adds no connection to the one at
    // 8.
    await blink(5);
    expect([told, connections]).toEqual([
      [false, true, false],
      [0, 2, 8],
    ]);
  });
});
