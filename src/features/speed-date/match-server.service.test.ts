import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '@core/config/config.service';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { SECOND } from '@core/time/time-units';
import type { Subscription } from 'rxjs';
import type { ServerMessage } from './match-server.api';
import { MatchServerService } from './match-server.service';

const { FakeSocket } = vi.hoisted(() => {
  class FakeSocket {
    static all: FakeSocket[] = [];
    readonly sent: string[] = [];
    isClosed = false;
    private readonly listeners = new Map<string, (data?: string) => void>();

    constructor(
      readonly origin: string,
      readonly options: { readonly path: string },
    ) {
      FakeSocket.all.push(this);
    }

    on(event: string, listener: (data?: string) => void): void {
      this.listeners.set(event, listener);
    }

    send(text: string): void {
      this.sent.push((JSON.parse(text) as { cmd: string }).cmd);
    }

    close(): void {
      if (this.isClosed) return;
      this.isClosed = true;
      this.listeners.get('close')?.();
    }

    receive(message: object | string): void {
      this.listeners.get('message')?.(typeof message === 'string' ? message : JSON.stringify(message));
    }
  }
  return { FakeSocket };
});
vi.mock('engine.io-client', () => ({ Socket: FakeSocket }));

describe('MatchServerService', () => {
  let received: (ServerMessage | 'END' | 'FAILED')[];
  let taking: Subscription;
  const socket = () => FakeSocket.all.at(-1)!;
  const state = (fields = {}) => ({ cmd: 'state', serverTime: '2026-06-17T09:10:00Z', ...fields });
  const joined = state({ clientId: 'anna', leagueId: 'LECTURE-expo-talk' });

  function takePart(onlineMatchServer = 'https://match.test'): void {
    TestBed.configureTestingModule({ providers: [{ provide: APP_CONFIG, useValue: { onlineMatchServer } }] });
    received = [];
    taking = TestBed.inject(MatchServerService)
      .takePart('anna', ChatId.fromOrgEventId(OrgEventId.make('expo', 'talk')))
      .subscribe({
        next: (it) => received.push(it),
        error: () => received.push('FAILED'),
        complete: () => received.push('END'),
      });
  }

  beforeEach(() => {
    vi.useFakeTimers();
    FakeSocket.all = [];
  });
  afterEach(() => {
    taking.unsubscribe();
    vi.useRealTimers();
  });

  it.each([
    ['https://match.test', 'https://match.test', '/engine.io'],
    ['https://match.test:8443/speed/dates//', 'https://match.test:8443', '/speed/dates/engine.io'],
    ['/sample/matches', location.origin, '/sample/matches/engine.io'],
  ])('connects to %s', (address, origin, path) => {
    takePart(address);
    expect(socket()).toMatchObject({ origin, options: { path } });
  });

  it.each(['', 'https://'])('fails with the address "%s"', (address) => {
    takePart(address);
    expect(received).toEqual(['FAILED']);
  });

  it('identifies the user and joins, once each, and leaves at the end', () => {
    takePart();
    socket().receive(state());
    socket().receive(state());
    socket().receive(state({ clientId: 'anna' }));
    expect(received).toEqual([]);
    socket().receive(joined);
    for (const nonsense of ['{', 'null', '{"cmd":"dance"}']) socket().receive(nonsense);
    expect(received).toEqual([joined]);
    taking.unsubscribe();
    expect(socket()).toMatchObject({ sent: ['identify', 'join-league', 'leave-league'], isClosed: true });
    vi.advanceTimersByTime(60 * SECOND);
    expect(FakeSocket.all).toHaveLength(1);
  });

  it('connects again five seconds after a loss, identifies the user anew, and keeps the last state meanwhile', () => {
    takePart();
    socket().receive(state());
    socket().close();
    vi.advanceTimersByTime(5 * SECOND - 1);
    expect(FakeSocket.all).toHaveLength(1);
    vi.advanceTimersByTime(1);
    expect(FakeSocket.all).toHaveLength(2);
    socket().receive(state());
    socket().receive(joined);
    expect(socket().sent).toEqual(['identify', 'join-league']);
    socket().close();
    vi.advanceTimersByTime(5 * SECOND);
    socket().receive(state());
    expect(received).toEqual([joined]);
  });

  it('ends when it is sent away, also before it has joined', () => {
    takePart();
    socket().receive(state());
    const goAway = { cmd: 'go-away', serverTime: '', reason: 'DUPLICATE_CLIENT_ID', message: '' };
    socket().receive(goAway);
    expect(received).toEqual([goAway, 'END']);
    expect(socket().isClosed).toBe(true);
    vi.advanceTimersByTime(60 * SECOND);
    expect(FakeSocket.all).toHaveLength(1);
  });
});
