/*
 * Runs PushStream against a faked fetch and a fake clock, and checks when it connects, what it
 * reports and how long it pauses. Each test starts with `listen`, which collects all news in one
 * array, then writes lines into the newest connection and moves the clock by hand. The helpers
 * read the collected news, while the number of fetch calls tells how often the stream has
 * connected. Time must pass before anything can be checked that depends on promises, because even
 * a pause of zero is needed to let the reading loop run.
 */
import { TestBed } from '@angular/core/testing';
import { of, Subject, type Subscription } from 'rxjs';
import { APP_CONFIG } from '../config/config.service';
import { log } from '../log/logger';
import type { ChannelMessageJson } from '../requests/call';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { NetworkConnectionStatusChangeService, OnlineFacade } from '../requests/online.facade';
import { AuthPersistenceService } from '../session/auth-persistence.service';
import { MINUTE, SECOND } from '../time/time-units';
import { type PushNews, PushStream } from './push-stream';

describe('PushStream', () => {
  const fetch = vi.fn<(url: string, init: RequestInit) => Promise<Response>>();
  const renewed = vi.fn(() => new Subject<void>());
  const post = vi.fn(() => of({ success: true }));
  // Belongs to the newest connection only: each fetch replaces it, so a test cannot write into an
  // earlier stream any more.
  let server: ReadableStreamDefaultController<Uint8Array>;
  let news: PushNews[];
  let listening: Subscription;

  function listen({ pushStream = '/push', isGap = false } = {}): void {
    const getAuth = () => ({ encoded: 'token' });
    TestBed.configureTestingModule({
      providers: [
        { provide: APP_CONFIG, useValue: { backendServer: 'https://backend.test', pushStream } },
        { provide: AuthPersistenceService, useValue: { getAuth, renewed } },
        { provide: HttpApiCallService, useValue: { post } },
      ],
    });
    news = [];
    listening = TestBed.inject(PushStream)
      .news(isGap)
      .subscribe((it) => {
        news.push(it);
        // Handles a gap as LiveMessagesService does, so the stream runs together with the effects
        // that its own news has on the online state.
        if (it.missedUntil) TestBed.inject(OnlineFacade).backendIsBack(new Date(it.missedUntil));
      });
  }

  const pass = (time: number) => vi.advanceTimersByTimeAsync(time);
  const send = async (text: string): Promise<void> => {
    server.enqueue(new TextEncoder().encode(text));
    await pass(0);
  };
  /** For so long, the backend sends its empty lines. */
  const live = async (time: number): Promise<void> => {
    await send('\n');
    // The last stretch ends without a line. After `live(MINUTE)`, lines have come at 0, 15, 30 and
    // 45 seconds, so the silence is already 15 seconds old when the test goes on.
    for (let rest = time; rest > 0; rest -= 15 * SECOND) {
      await pass(Math.min(rest, 15 * SECOND));
      if (rest > 15 * SECOND) await send('\n');
    }
  };
  const types = () => news.flatMap(({ messages = [] }) => messages.map(({ type }: ChannelMessageJson) => type));
  /** How often everything had to be read again. */
  const gaps = () => news.filter(({ missedUntil }) => missedUntil).length;
  const isLive = () => news.at(-1)?.isLive;

  beforeEach(() => {
    // This also fakes `Date`, from which the stream computes its pauses and the time of a gap.
    vi.useFakeTimers();
    vi.stubGlobal('fetch', fetch);
    vi.spyOn(log, 'debug').mockReturnValue();
    fetch.mockReset().mockImplementation(async (_, { signal }) => {
      const body = new ReadableStream<Uint8Array>({ start: (controller) => void (server = controller) });
      // `start` runs inside the constructor, so the controller is already set here. It is kept
      // because an abort must hit this connection even after a newer one has replaced `server`.
      const own = server;
      signal?.addEventListener('abort', () => own.error(signal.reason));
      return new Response(body);
    });
  });

  afterEach(() => {
    // Comes before the real timers return: it aborts the open connection and ends the endless
    // repetition.
    listening.unsubscribe();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
    vi.useRealTimers();
  });

  it('reads one message a line, however the lines arrive', async () => {
    listen();
    await pass(0);
    const headers = { Authorization: 'Bearer token' };
    expect(fetch).toHaveBeenCalledWith('https://backend.test/push', expect.objectContaining({ headers }));
    await send('{"type":"PING"}\n\n{"type":"CHAT_');
    expect(types()).toEqual(['PING']);
    await send('CHANGE"}\n');
    expect(types()).toEqual(['PING', 'CHAT_CHANGE']);
  });

  // A break after 60 seconds resembles no earlier life, so messages may be lost and the next line
  // reports a gap. An orderly end passes by the failure handling and leaves no gap.
  it.each([
    { end: 'breaks off', stop: () => server.error(new TypeError('network error')), again: 1 },
    { end: 'ends in order', stop: () => server.close(), again: 0 },
  ])('connects again at once when the connection $end, and then every 5 seconds', async ({ stop, again }) => {
    listen();
    await live(MINUTE);
    stop();
    await pass(0);
    expect([fetch.mock.calls.length, isLive()]).toEqual([2, false]);
    await send('\n');
    expect([isLive(), gaps()]).toEqual([true, again]);

    // The third connection fails at once, the fourth follows 5 seconds after its start and gets
    // the 502, and the fifth after 10 seconds works. Both failures together make one more gap,
    // reported with the first line.
    fetch.mockRejectedValueOnce(new TypeError('Failed to fetch')).mockResolvedValueOnce(new Response('', { status: 502 }));
    await live(MINUTE);
    server.close();
    await pass(4 * SECOND);
    expect(fetch).toHaveBeenCalledTimes(3);
    await pass(6 * SECOND);
    await send('\n');
    expect([fetch.mock.calls.length, isLive(), gaps()]).toEqual([5, true, again + 1]);
  });

  // The first cut counts as a gap, since there is no earlier life to compare. From the second on,
  // 30 seconds match the 30 before, within the tolerance of one second.
  it('has nothing read again when each connection is cut after the same time', async () => {
    listen();
    for (let i = 0; i < 4; i++) {
      await live(30 * SECOND);
      server.error(new TypeError('network error'));
      await pass(0);
    }
    expect(gaps()).toBe(1);
  });

  it('notices a connection that has died in silence', async () => {
    listen();
    await live(MINUTE);
    // The last line is now 39 seconds old, which is still accepted. Two seconds later, at 41, the
    // connection is given up.
    await pass(24 * SECOND);
    expect(fetch).toHaveBeenCalledTimes(1);
    await pass(2 * SECOND);
    expect(fetch).toHaveBeenCalledTimes(2);
    await send('\n');
    expect([isLive(), gaps()]).toEqual([true, 1]);
  });

  it('looks whether the connection lives when the page is awake again', async () => {
    listen();
    await live(MINUTE);
    document.dispatchEvent(new Event('resume'));
    await pass(6 * SECOND);
    document.dispatchEvent(new Event('resume'));
    await pass(SECOND);
    await send('\n');
    await pass(10 * SECOND);
    expect(fetch).toHaveBeenCalledTimes(1);

    // The last line is 21 seconds old when the page wakes. This time none follows, and the
    // connection is replaced between 1 and 3 seconds later, long before ordinary silence would end
    // it.
    await pass(11 * SECOND);
    document.dispatchEvent(new Event('resume'));
    await pass(SECOND);
    expect(fetch).toHaveBeenCalledTimes(1);
    await pass(2 * SECOND);
    expect(fetch).toHaveBeenCalledTimes(2);
  });

  it('gives up a stream that is held back, and tries it less and less often', async () => {
    listen();
    await pass(10 * SECOND);
    expect(news).toEqual([{ isLive: false, missedUntil: Date.now() }]);
    const pauses = [];
    // Counts the whole minutes from giving up one connection to the next try. The first wait is 55
    // seconds of holding plus a pause of 5, the second 55 plus 65, and from the fifth on it stays
    // at 5 minutes.
    for (let pause = 0; pauses.length < 6; pause++) {
      const { length } = fetch.mock.calls;
      await pass(MINUTE);
      if (fetch.mock.calls.length === length) continue;
      pauses.push(pause + 1);
      // The loop's increment makes this 0 again. The 10 seconds that follow let the new connection
      // fail too, so the next count starts at its end.
      pause = -1;
      await pass(10 * SECOND);
    }
    expect(pauses).toEqual([1, 2, 3, 4, 5, 5]);
    expect(gaps()).toBe(13); // after each of the first 6 again, for what the backend has written into the dead stream
    expect(post).toHaveBeenCalledTimes(6); // what waits is fetched before each try

    // Going offline drops the pending pause and sets the count of hold-ups back, so the eighth
    // connection comes at once and without a heartbeat call before it.
    TestBed.inject(NetworkConnectionStatusChangeService).force(false);
    TestBed.inject(NetworkConnectionStatusChangeService).force(true);
    await pass(0);
    await send('\n');
    expect([fetch.mock.calls.length, isLive()]).toEqual([8, true]);
  });

  // Without other answers, silence does not count as a hold-up. Each try ends after 10 seconds,
  // when the 5-second interval is already over, so tries start at 0, 10 and so on up to 60
  // seconds: 7 in all.
  it('goes on trying while nothing else gets an answer either', async () => {
    listen();
    TestBed.inject(NetworkConnectionStatusChangeService).isAnswered.next(false);
    await pass(MINUTE + SECOND);
    expect(fetch).toHaveBeenCalledTimes(7);
    await send('\n');
    expect([isLive(), gaps()]).toEqual([true, 1]);
  });

  describe.each([
    ['no page there', { status: 404 }],
    ['another page there', { headers: { 'content-type': 'text/html' } }],
  ])('when the server has %s', (_, answer) => {
    it.each([
      { when: 'other calls are answered', isSetting: true },
      { when: 'nothing else is answered', isAnswered: false },
      { when: 'the stream has worked', hasWorked: true },
    ])('knows what that means while $when', async ({ isAnswered = true, hasWorked = false, isSetting = false }) => {
      const error = vi.spyOn(log, 'error').mockReturnValue();
      if (!hasWorked) fetch.mockImplementation(async () => new Response('<html>', answer));
      listen();
      TestBed.inject(NetworkConnectionStatusChangeService).isAnswered.next(isAnswered);
      await pass(0);
      if (hasWorked) {
        await live(MINUTE);
        // Only now does the answer change, because the stream must have worked first. The reset
        // also sets the count to zero, so the 12 tries below are those after the close.
        fetch.mockReset().mockImplementation(async () => new Response('<html>', answer));
        server.close();
      }
      // Tries every 5 seconds from 0 to 55 make 12, and one millisecond more would bring the 13th.
      // A wrong setting is tried again only after 5 minutes, which the last wait completes
      // exactly.
      await pass(MINUTE - 1);
      expect(fetch).toHaveBeenCalledTimes(isSetting ? 1 : 12);
      expect(error.mock.calls).toEqual(isSetting ? [['The backend has no push stream at', '/push']] : []);
      expect(TestBed.inject(NetworkConnectionStatusChangeService).isAnswered.value).toBe(isSetting);
      await pass(4 * MINUTE + 1);
      if (isSetting) expect(fetch).toHaveBeenCalledTimes(2);
    });
  });

  it('waits for a new login after the end of the session', async () => {
    const login = new Subject<void>();
    renewed.mockReturnValueOnce(login);
    fetch.mockResolvedValueOnce(new Response('', { status: 401 }));
    listen();
    await pass(MINUTE);
    expect([news, fetch.mock.calls.length]).toEqual([[{ isLive: false, refused: 'token' }], 1]);
    // Completion is what counts: values from `renewed` are ignored, and the repetition goes on
    // only when it completes. The 5 seconds are long over by then, so the stream connects at once.
    login.complete();
    await pass(0);
    expect(fetch).toHaveBeenCalledTimes(2);
  });

  it('rests while the device is offline', async () => {
    listen();
    await live(SECOND);
    const network = TestBed.inject(NetworkConnectionStatusChangeService);
    network.force(false);
    // Checked without letting time pass, since the switch to offline ends the request and reports
    // the news synchronously.
    expect([fetch.mock.lastCall?.[1].signal?.aborted, isLive()]).toEqual([true, false]);
    await pass(MINUTE);
    expect(fetch).toHaveBeenCalledTimes(1);
    network.force(true);
    await pass(0);
    expect(fetch).toHaveBeenCalledTimes(2);
  });

  it('has everything read again after a gap that began before', async () => {
    // A first connection normally reports no gap. Here the flag stands for messages lost before
    // this tab began to listen.
    listen({ isGap: true });
    await pass(0);
    await send('\n');
    expect(gaps()).toBe(1);
  });

  it('does not connect without a path', async () => {
    listen({ pushStream: '' });
    await pass(MINUTE);
    expect([fetch.mock.calls.length, isLive()]).toEqual([0, false]);
  });
});
