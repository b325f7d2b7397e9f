/*
 * Runs several instances of SessionTabs side by side in one page, on fake locks, channels and
 * timers, and checks which of them leads, when another takes over, and whether that counts as a
 * gap. `open` gives each tab an injector of its own, and what its lead emits is appended to the
 * shared `leads`. `seen` advances the fake clock and empties that list, so an expectation covers
 * what was added since the list was last emptied. The fakes must be in place before a tab opens,
 * and still be there when it closes.
 */
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, type Subscription } from 'rxjs';
import { BrowserTabVisibilityService } from '../config/browser-tab-visibility.service';
import { Unfinished } from '../leaving/unfinished';
import { log } from '../log/logger';
import { AuthPersistenceService } from '../session/auth-persistence.service';
import { MINUTE, SECOND } from '../time/time-units';
import { type Lead, SessionTabs } from './session-tabs';

type Request = { readonly grant: () => void; readonly fail: () => void };

/** Holds one kind of lock per name, as a browser does for its tabs. */
class FakeLocks {
  /**
   * The first request of a queue holds the lock, and the others wait in order.
   */
  private readonly queues = new Map<string, Request[]>();

  request(name: string, { steal, signal }: { steal?: boolean; signal?: AbortSignal }, hold: () => Promise<void>): Promise<void> {
    const queue = this.queues.get(name) ?? [];
    this.queues.set(name, queue);
    return new Promise((resolve, fail) => {
      const leave = () => {
        // A request whose lock was stolen is no longer in the queue: its place is -1, and the late
        // end of its `hold` grants nothing. Only a holder that leaves, at place 0, passes the lock
        // on.
        const place = queue.indexOf(request);
        if (place >= 0) queue.splice(place, 1);
        if (place === 0) queue[0]?.grant();
      };
      const request: Request = { grant: () => void hold().then(leave).then(resolve), fail: () => fail(new Error('stolen')) };
      // An abort takes out a request that still waits. A holder keeps its place until its `hold`
      // has ended.
      signal?.addEventListener('abort', () => {
        if (queue[0] !== request) leave();
      });
      // The robbed holder is removed before its promise rejects, and the thief goes to the front,
      // ahead of those that have waited longer.
      if (steal) queue.shift()?.fail();
      if (steal) queue.unshift(request);
      else queue.push(request);
      if (queue[0] === request) request.grant();
    });
  }

  query() {
    // Just the first entry of all names counts as held, so the holder for a second name stands
    // among the pending. `countOthers` adds up both lists, and is right either way.
    const names = [...this.queues].flatMap(([name, queue]) => queue.map(() => ({ name })));
    return Promise.resolve({ held: names.slice(0, 1), pending: names.slice(1) });
  }
}

/** Messages arrive a moment later. A tab that sleeps hears no question. */
class FakeChannel {
  static readonly all = new Set<FakeChannel>();
  onmessage?: (event: { data: unknown }) => void;
  isAsleep = false;

  constructor(readonly name: string) {
    FakeChannel.all.add(this);
  }
  postMessage(data: { readonly type?: string }): void {
    // The receivers are chosen when the message is sent. So a BYE still arrives although its
    // sender closes the channel right after it.
    const others = [...FakeChannel.all].filter((it) => it !== this && it.name === this.name);
    setTimeout(
      () => others.forEach((it) => (it.isAsleep && (data.type === 'ASK' || data.type === 'LEAVING')) || it.onmessage?.({ data })),
      1,
    );
  }
  close(): void {
    FakeChannel.all.delete(this);
  }
}

describe('SessionTabs', () => {
  const session = (sessionId: string) => ({ decoded: { accountId: 'anna', sessionId } });
  const tabs = new Set<() => void>();
  let leads: string[];

  /** Opens a tab. What becomes of it stands in `leads`. */
  function open(name: string, { isVisible = true, isBusy = false, jwt = new BehaviorSubject<unknown>(session('1')) } = {}) {
    const providers = [
      SessionTabs,
      { provide: AuthPersistenceService, useValue: { jwt } },
      { provide: Unfinished, useValue: { isAny: () => isBusy } },
      { provide: BrowserTabVisibilityService, useValue: { isVisibleObs: new BehaviorSubject(isVisible) } },
    ];
    const injector = createEnvironmentInjector(providers, TestBed.inject(EnvironmentInjector));
    const service = injector.get(SessionTabs);
    const show = (lead?: Lead) => leads.push(`${name} ${lead ? (lead.isGap ? 'leads after a gap' : 'leads') : 'rests'}`);
    const listening: Subscription = service.lead.subscribe(show);
    const close = () => {
      // Without the listener, the closing itself adds no "rests" to `leads`. It does not end the
      // lead, which `shareReplay` keeps running: destroying the injector does, and that gives the
      // lock back.
      listening.unsubscribe();
      injector.destroy();
      tabs.delete(close);
    };
    tabs.add(close);
    // Subscribing to `lead` has opened the channel synchronously, and a Set keeps the order of
    // insertion, so the last channel is the one of this tab.
    return { service, channel: [...FakeChannel.all].at(-1)!, close };
  }

  const pass = (time: number) => vi.advanceTimersByTimeAsync(time);
  const seen = async (time: number) => {
    await pass(time);
    return leads.splice(0);
  };

  beforeEach(() => {
    vi.useFakeTimers();
    vi.stubGlobal('BroadcastChannel', FakeChannel);
    Object.defineProperty(navigator, 'locks', { value: new FakeLocks(), configurable: true });
    vi.spyOn(log, 'debug').mockReturnValue();
    leads = [];
  });

  afterEach(() => {
    // Closing comes first, as it still needs the fake locks and timers.
    tabs.forEach((close) => close());
    FakeChannel.all.clear();
    Reflect.deleteProperty(navigator, 'locks');
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
    vi.useRealTimers();
  });

  it('lets one tab lead, and the next one as soon as it is closed', async () => {
    const first = open('a');
    open('b');
    open('c');
    expect(await seen(5 * MINUTE)).toEqual(['a leads']);
    first.close();
    expect(await seen(SECOND)).toEqual(['b leads']);
  });

  it('keeps the tabs of different sessions apart, and follows a tab into another one', async () => {
    const jwt = new BehaviorSubject<unknown>(session('1'));
    open('a', { jwt });
    open('b', { jwt: new BehaviorSubject<unknown>(session('2')) });
    open('c');
    expect(await seen(SECOND)).toEqual(['a leads', 'b leads']);
    // A new object with the same ids gives the same session name, so the tab does not join again.
    jwt.next(session('1'));
    expect(await seen(SECOND)).toEqual([]);
    jwt.next(session('3'));
    // The tab `a` says BYE when it leaves, so `c` begins without a gap. In its later session `a`
    // cannot know what came before: it waits half a second for a last word, and then reports a
    // gap.
    expect(await seen(SECOND)).toEqual(['c leads', 'a leads after a gap']);
    jwt.next(undefined);
    expect(await seen(SECOND)).toEqual(['a rests']);
  });

  it('hands over while the page is frozen', async () => {
    open('a');
    await pass(SECOND);
    document.dispatchEvent(new Event('freeze'));
    const second = open('b');
    expect(await seen(SECOND)).toEqual(['a leads', 'a rests', 'b leads']);
    // Both tabs hear this event. It changes nothing for `b`, which was awake already, while `a`
    // queues behind it.
    document.dispatchEvent(new Event('resume'));
    expect(await seen(MINUTE)).toEqual([]);
    second.close();
    expect(await seen(SECOND)).toEqual(['a leads']);

    // Its connection stays open meanwhile, and what it brings is lost.
    for (const type of ['freeze', 'resume']) document.dispatchEvent(new Event(type));
    expect(await seen(SECOND)).toEqual(['a rests', 'a leads after a gap']);
  });

  it('replaces a leader that sleeps without notice, but none that is only silent', async () => {
    const first = open('a');
    open('b');
    expect(await seen(10 * MINUTE)).toEqual(['a leads']);
    first.channel.isAsleep = true;
    // The tab `b` asks after 40 to 45 seconds of silence, waits 2 more for an answer, and then
    // steals the lock, which makes `a` rest.
    expect(await seen(5 * MINUTE)).toEqual(['b leads after a gap', 'a rests']);
  });

  it('has one leader also when two tabs replace it at the same time', async () => {
    // Without the random spread, `b` and `c` both ask after 40 seconds and steal at 42. The HERE
    // of `b` takes a millisecond, too long to stop `c`, so the lock decides: `c` takes it from
    // `b`.
    vi.spyOn(Math, 'random').mockReturnValue(0);
    const first = open('a');
    open('b');
    open('c');
    await pass(SECOND);
    first.channel.isAsleep = true;
    expect(await seen(5 * MINUTE)).toEqual(['a leads', 'b leads after a gap', 'a rests', 'c leads after a gap', 'b rests']);
  });

  it('replaces it at once when somebody looks at another tab', async () => {
    open('a').channel.isAsleep = true;
    await pass(SECOND);
    open('b');
    // A tab asks as soon as it opens, without the long silence first, so the 2 seconds for an
    // answer are the whole wait.
    expect(await seen(2 * SECOND)).toEqual(['a leads', 'b leads after a gap', 'a rests']);
  });

  it('knows of a gap after a crash', async () => {
    const first = open('a');
    open('b');
    await pass(SECOND);
    // The lock is still given back, but the BYE is lost. The tab `b` has heard a leader before, so
    // it waits half a second for the word and then assumes a gap.
    first.channel.postMessage = () => {};
    first.close();
    expect(await seen(SECOND)).toEqual(['a leads', 'b leads after a gap']);
  });

  it('asks the other tabs before a logout, also a slow one, and waits neither for those that rest nor without any', async () => {
    const isAnyBusy = async ({ service }: ReturnType<typeof open>, time: number) => {
      const answer = vi.fn();
      void service.isAnyBusy().then(answer);
      await pass(time);
      return answer.mock.lastCall?.[0];
    };
    const first = open('a');
    open('stranger', { isBusy: true, jwt: new BehaviorSubject<unknown>(session('2')) });
    // The stranger's lock has another name, so nobody is counted and the answer needs no time.
    expect(await isAnyBusy(first, 0)).toBe(false);
    open('b').channel.isAsleep = true;
    const idle = open('c');
    // Two others are counted, but only `c` answers. The call goes on waiting for `b` until its 2
    // seconds are over.
    expect(await isAnyBusy(first, SECOND)).toBe(undefined);
    expect(await isAnyBusy(first, 3 * SECOND)).toBe(false);

    const { channel } = open('d', { isBusy: true });
    const say = channel.postMessage.bind(channel);
    // The answer now takes a second, plus a millisecond each for question and answer: it is
    // missing after 0.9 seconds. One BUSY is enough, so the sleeping `b` is not waited for.
    channel.postMessage = (data) => setTimeout(() => say(data), SECOND);
    expect(await isAnyBusy(idle, 0.9 * SECOND)).toBe(undefined);
    expect(await isAnyBusy(idle, 1.1 * SECOND)).toBe(true);
  });

  it.each([
    ['has no locks', () => Reflect.deleteProperty(navigator, 'locks')],
    ['refuses locks', () => Object.assign(navigator.locks, { request: () => Promise.reject(new Error('refused')) })],
    [
      'refuses channels',
      () =>
        vi.stubGlobal('BroadcastChannel', () => {
          throw new Error('refused');
        }),
    ],
  ])('lets every tab lead where the browser %s', async (_, prepare) => {
    prepare();
    const heard: unknown[] = [];
    open('a')
      .service.heard('ASK')
      .subscribe((it) => heard.push(it));
    const second = open('b');
    expect(await seen(MINUTE)).toEqual(['a leads', 'b leads']);
    second.service.tell('ASK', null);
    await pass(SECOND);
    // Tabs that lead on their own have no channel, either because none was opened or because it
    // was closed after the failure, so `tell` reaches nobody.
    expect(heard).toEqual([]);
  });
});
