/*
 * Checks how push messages get to the listeners of this tab and to the other tabs, and what
 * happens after gaps and refused logins. A test feeds `stream` as the push stream of the leading
 * tab, or `heard` as another tab speaking, and then looks at `seen` for deliveries and at `tell`
 * for what was passed on. `listen` runs before each test, with this tab in the lead.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, EMPTY, Subject } from 'rxjs';
import { IncomingMessageService } from '../messages/incoming-message.service';
import { MessageType } from '../messages/message-type.api';
import type { ChannelMessageJson } from '../requests/call';
import { OnlineFacade } from '../requests/online.facade';
import { AuthPersistenceService } from '../session/auth-persistence.service';
import { LoginService } from '../session/login.service';
import { LiveMessagesService } from './live-messages.service';
import { type PushNews, PushStream } from './push-stream';
import { ServiceWorkerService } from './service-worker.service';
import { SessionTabs } from './session-tabs';

describe('LiveMessagesService', () => {
  const jwt = { encoded: 'token' };
  const refuse = vi.fn();
  const tell = vi.fn();
  let lead: BehaviorSubject<object | undefined>;
  let stream: Subject<PushNews>;
  let heard: Record<string, Subject<unknown>>;
  let seen: string[];

  const change = (orgId: string): ChannelMessageJson => ({ type: 'ORG_CHANGE', data: { orgId } });
  // Moves the clock by nothing, but lets promises and timers that are due run. Messages from the
  // stream or from other tabs are checked only after this.
  const pass = () => vi.advanceTimersByTimeAsync(0);

  beforeEach(() => {
    vi.useFakeTimers();
    // Both mocks are shared by all tests, so calls from an earlier one would spoil the counts.
    [refuse, tell].forEach((it) => it.mockReset());
    lead = new BehaviorSubject<object | undefined>({ isGap: false });
    stream = new Subject();
    heard = { NEWS: new Subject(), ASK: new Subject(), BYE: new Subject(), ANSWERED: new Subject() };
    TestBed.configureTestingModule({
      providers: [
        { provide: LoginService, useValue: { isAuthorized: () => true } },
        { provide: AuthPersistenceService, useValue: { getAuth: () => jwt, refuse } },
        { provide: PushStream, useValue: { news: () => stream } },
        { provide: ServiceWorkerService, useValue: { messages: () => EMPTY } },
        { provide: SessionTabs, useValue: { lead, tell, heard: (type: string) => heard[type] } },
      ],
    });
    seen = [];
    // Registered before `listen`, so that no message can arrive without being noted.
    TestBed.inject(IncomingMessageService).on(MessageType.ORG_CHANGE, ({ orgId }: { orgId: string }) => seen.push(orgId));
    TestBed.inject(LiveMessagesService).listen();
  });

  afterEach(() => {
    vi.unstubAllGlobals();
    vi.useRealTimers();
  });

  it('delivers what the stream brings, in this tab and in the others', async () => {
    const news = { isLive: true, messages: [change('a'), change('b')] };
    stream.next(news);
    await pass();
    expect([seen, tell.mock.calls]).toEqual([['a', 'b'], [['NEWS', news]]]);

    lead.next(undefined);
    // A tab that loses the lead has to let go of the stream.
    expect(stream.observed).toBe(false);
    heard['NEWS']!.next({ isLive: true, messages: [change('c')] });
    await pass();
    expect(seen).toEqual(['a', 'b', 'c']);
    // News from another tab is delivered but not told again, or tabs would echo each other.
    expect(tell).toHaveBeenCalledOnce();
  });

  it('shares what an answer has brought, only while there is no stream', async () => {
    const messages = TestBed.inject(IncomingMessageService);
    stream.next({ isLive: true });
    // Forgets that the news itself was told, as only the answers matter from here on.
    tell.mockReset();
    messages.handleAnswer([change('a')]);
    expect(tell).not.toHaveBeenCalled();
    stream.next({ isLive: false });
    messages.handleAnswer([change('b')]);
    expect(tell).toHaveBeenLastCalledWith('ANSWERED', [change('b')]);
    heard['ANSWERED']!.next([change('c')]);
    await pass();
    expect(seen).toEqual(['a', 'b', 'c']);

    // The tab that had the stream is closed.
    heard['NEWS']!.next({ isLive: true });
    // The live news just before would keep answers from being shared. The goodbye ends that, so
    // `d` is told again.
    heard['BYE']!.next(null);
    messages.handleAnswer([change('d')]);
    expect(tell).toHaveBeenLastCalledWith('ANSWERED', [change('d')]);
  });

  it('has everything read again when messages were missed, unless that was done since', () => {
    // Subscribing brings the current value at once, which makes this 0.
    let readings = -1;
    TestBed.inject(OnlineFacade).connectedAt.subscribe(() => readings++);
    vi.advanceTimersByTime(10);
    heard['NEWS']!.next({ isLive: true, missedUntil: Date.now() });
    vi.advanceTimersByTime(10);
    // The first gap had everything read at 10 ms. Now it is 20 ms, and this gap ended at 20 - 11 =
    // 9 ms, before that reading, so the count stays at 1.
    heard['NEWS']!.next({ isLive: true, missedUntil: Date.now() - 11 });
    expect(readings).toBe(1);

    // Back shows the page as it was left.
    window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
    expect(readings).toBe(2);
  });

  it('asks for a new login in every tab, unless it has another session by now', () => {
    // The refused token is not the current `token`, so this session must be kept.
    heard['NEWS']!.next({ isLive: false, refused: 'older' });
    expect(refuse).not.toHaveBeenCalled();
    heard['NEWS']!.next({ isLive: false, refused: 'token' });
    expect(refuse).toHaveBeenCalledExactlyOnceWith(jwt);
  });

  it('lets the page react between messages that arrive together', async () => {
    let now = 1000;
    vi.stubGlobal('performance', { now: () => now });
    stream.next({ isLive: true, messages: [change('0')] });
    await pass();
    // Added only after `0` was delivered, so that each of the next four messages seems to take 15
    // ms.
    TestBed.inject(IncomingMessageService).on(MessageType.ORG_CHANGE, () => (now += 15));
    // Queued before the messages, so it runs as soon as the delivery pauses.
    setTimeout(() => seen.push('click'));
    stream.next({ isLive: true, messages: ['1', '2', '3', '4'].map(change) });
    await pass();
    // One message takes the clock from 1000 to 1015, which is no reason to pause. After the second
    // it is at 1030, and the click gets its turn before `3`. The order of the messages is kept
    // across the pause.
    expect(seen).toEqual(['0', '1', '2', 'click', '3', '4']);
  });
});
