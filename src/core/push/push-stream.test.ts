import { TestBed } from '@angular/core/testing';
import { first, Subject, type Subscription } from 'rxjs';
import { APP_CONFIG } from '../config/config.service';
import { log } from '../log/logger';
import { NetworkConnectionStatusChangeService, OnlineFacade } from '../requests/online.facade';
import { AuthPersistenceService } from '../session/auth-persistence.service';
import { MINUTE } from '../time/time-units';
import { PushStream } from './push-stream';

describe('PushStream', () => {
  const fetch = vi.fn<(url: string, init: RequestInit) => Promise<Response>>();
  let server: ReadableStreamDefaultController<Uint8Array>;
  let types: string[];
  let listening: Subscription;

  function listen({ pushStream = '/push', token = 'token' } = {}): void {
    TestBed.configureTestingModule({
      providers: [
        { provide: APP_CONFIG, useValue: { backendServer: 'https://backend.test', pushStream } },
        { provide: AuthPersistenceService, useValue: { getAuth: () => (token ? { encoded: token } : undefined) } },
      ],
    });
    types = [];
    listening = TestBed.inject(PushStream).messages.subscribe(({ type }) => types.push(type));
  }

  const send = async (text: string): Promise<void> => {
    server.enqueue(new TextEncoder().encode(text));
    await vi.advanceTimersByTimeAsync(0);
  };

  beforeEach(() => {
    vi.useFakeTimers();
    vi.stubGlobal('fetch', fetch);
    fetch
      .mockReset()
      .mockImplementation(async () => new Response(new ReadableStream({ start: (controller) => void (server = controller) })));
  });

  afterEach(() => {
    listening.unsubscribe();
    vi.unstubAllGlobals();
    vi.useRealTimers();
  });

  it('reads one message a line, however the lines arrive', async () => {
    listen();
    await vi.advanceTimersByTimeAsync(0);
    expect(fetch).toHaveBeenCalledWith(
      'https://backend.test/push',
      expect.objectContaining({ headers: { Authorization: 'Bearer token' } }),
    );
    await send('{"type":"PING"}\n\n{"type":"CHAT_');
    expect(types).toEqual(['PING']);
    await send('CHANGE"}\n');
    expect(types).toEqual(['PING', 'CHAT_CHANGE']);
  });

  it('lets the page react between messages that arrive together', async () => {
    let now = 0;
    vi.stubGlobal('performance', { now: () => now });
    listen();
    listening.add(TestBed.inject(PushStream).messages.subscribe(() => (now += 15)));
    await vi.advanceTimersByTimeAsync(0);
    setTimeout(() => types.push('click'));
    await send('{"type":"1"}\n{"type":"2"}\n{"type":"3"}\n{"type":"4"}\n');
    expect(types).toEqual(['1', '2', 'click', '3', '4']);
  });

  it('connects again after a pause, however the connection ended', async () => {
    const page = new Response('<html>', { status: 502, headers: { 'content-type': 'text/html' } });
    fetch.mockRejectedValueOnce(new TypeError('Failed to fetch')).mockResolvedValueOnce(page);
    listen();
    await vi.advanceTimersByTimeAsync(4000);
    expect(fetch).toHaveBeenCalledTimes(1);
    await vi.advanceTimersByTimeAsync(6000);
    expect(fetch).toHaveBeenCalledTimes(3);
    server.close();
    await vi.advanceTimersByTimeAsync(5000);
    await send('{"type":"PING"}\n');
    expect(types).toEqual(['PING']);
  });

  it.each([
    ['no page there', { status: 404 }],
    ['the app there', { headers: { 'content-type': 'text/html' } }],
  ])('says that the path is wrong, and asks seldom, when the server has %s', async (_, answer) => {
    const error = vi.spyOn(log, 'error').mockReturnValue();
    fetch.mockResolvedValueOnce(new Response('<html>', answer));
    listen();
    await vi.advanceTimersByTimeAsync(MINUTE);
    expect([fetch.mock.calls.length, error.mock.calls]).toEqual([1, [['The backend has no push stream at', '/push']]]);
    await vi.advanceTimersByTimeAsync(4 * MINUTE);
    expect(fetch).toHaveBeenCalledTimes(2);
    error.mockRestore();
  });

  it('has everything read again after a connection that broke, but not after one that ended', async () => {
    listen();
    let connections = 0;
    TestBed.inject(OnlineFacade).connectedAt.subscribe(() => connections++);
    await vi.advanceTimersByTimeAsync(0);
    server.close();
    await vi.advanceTimersByTimeAsync(6000);
    expect(connections).toBe(1);

    fetch.mockResolvedValueOnce(new Response('', { status: 503 }));
    server.error(new TypeError('network error'));
    await vi.advanceTimersByTimeAsync(6000);
    expect(connections).toBe(1);
    await vi.advanceTimersByTimeAsync(5000);
    expect(connections).toBe(2);
  });

  it('waits for a new login after the end of the session', async () => {
    listen();
    const login = new Subject<void>();
    const refuse = vi.fn(() => login.pipe(first()));
    Object.assign(TestBed.inject(AuthPersistenceService), { refuse });
    fetch.mockResolvedValueOnce(new Response('', { status: 401 }));
    await vi.advanceTimersByTimeAsync(0);
    server.close();
    await vi.advanceTimersByTimeAsync(60_000);
    expect([refuse.mock.calls, fetch.mock.calls.length]).toEqual([[[{ encoded: 'token' }]], 2]);
    login.next();
    await vi.advanceTimersByTimeAsync(5000);
    expect(fetch).toHaveBeenCalledTimes(3);
  });

  it('rests while the device is offline', async () => {
    listen();
    await vi.advanceTimersByTimeAsync(0);
    const network = TestBed.inject(NetworkConnectionStatusChangeService);
    network.force(false);
    expect(fetch.mock.lastCall?.[1].signal?.aborted).toBe(true);
    await vi.advanceTimersByTimeAsync(60_000);
    expect(fetch).toHaveBeenCalledTimes(1);
    network.force(true);
    expect(fetch).toHaveBeenCalledTimes(2);
  });

  it.each([{ pushStream: '' }, { token: '' }])('stays silent with %o', async (options) => {
    listen(options);
    await vi.advanceTimersByTimeAsync(60_000);
    expect(fetch).not.toHaveBeenCalled();
  });
});
