/*
 * Checks which places the service asks the backend for, and what it tells and hears from other
 * tabs. `HttpApiCallService`, `OnlineFacade` and `SessionTabs` are replaced by mocks and subjects,
 * so a test plays the backend, the connection and the other tabs by hand. Requests are read
 * through `requested`, which also lets the service's debounce run out.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, of, Subject } from 'rxjs';
import { ChatId } from '../ids/chat-id';
import { IncomingMessageService } from '../messages/incoming-message.service';
import { MessageType } from '../messages/message-type.api';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { OnlineFacade } from '../requests/online.facade';
import { ChannelMessageSubscriptionService } from './channel-message-subscription.service';
import { SessionTabs } from './session-tabs';

describe('ChannelMessageSubscriptionService', () => {
  const post = vi.fn((_call: object, _places: object) => of({ success: true }));
  const tell = vi.fn();
  let connectedAt: BehaviorSubject<Date>;
  let lead: BehaviorSubject<object | undefined>;
  let heard: Record<string, Subject<unknown>>;
  let service: ChannelMessageSubscriptionService;

  // 100 ms outlast the service's debounce of 50 ms. Clearing the calls makes each check see only
  // new requests, while `post` keeps its successful answer.
  const requested = () => {
    vi.advanceTimersByTime(100);
    const requests = post.mock.calls.map(([, places]) => places);
    post.mockClear();
    return requests;
  };

  beforeEach(() => {
    vi.useFakeTimers();
    [connectedAt, lead] = [new BehaviorSubject(new Date()), new BehaviorSubject<object | undefined>({})];
    // The service listens to both types in its constructor, so they must exist before it is
    // injected.
    heard = { PLACES: new Subject(), SUBSCRIBED: new Subject() };
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpApiCallService, useValue: { post } },
        { provide: OnlineFacade, useValue: { connectedAt } },
        { provide: SessionTabs, useValue: { lead, tell, heard: (type: string) => heard[type] } },
      ],
    });
    service = TestBed.inject(ChannelMessageSubscriptionService);
  });
  afterEach(() => vi.useRealTimers());

  it('subscribes to the latest place of every stream, until the stream ends, and again after an outage', () => {
    const [screen, window, orgs] = [new Subject<ChatId>(), new Subject<ChatId>(), new BehaviorSubject<string | undefined>(undefined)];
    service.subscribeChat(screen);
    service.subscribeChat(window);
    service.subscribeOrg(orgs);
    // A stream that has named `undefined` adds no id, and an empty first set of places is not
    // sent.
    expect(requested()).toEqual([]);
    orgs.next('expo');
    screen.next(ChatId.fromGroupId('a'));
    screen.next(ChatId.fromGroupId('b'));
    window.next(ChatId.fromGroupId('b'));
    // `a` was replaced within the debounce and is never asked for. Both streams name `b`, which is
    // sent once.
    expect(requested()).toEqual([{ chatIds: ['GROUP-b'], orgIds: ['expo'] }]);
    screen.complete();
    // `window` still holds `b`, so the union is unchanged and nothing is sent.
    expect(requested()).toEqual([]);
    window.complete();
    expect(requested()).toEqual([{ chatIds: [], orgIds: ['expo'] }]);
    connectedAt.next(new Date());
    // The places are the same, but a new connection repeats the request.
    expect(requested()).toEqual([{ chatIds: [], orgIds: ['expo'] }]);
  });

  it('asks for what all tabs want, if it is the one that asks, and reads only its own chats again', () => {
    const read: string[] = [];
    TestBed.inject(IncomingMessageService).on(MessageType.CHAT_CHANGE, ({ chatId }: { chatId: string }) => read.push(chatId));
    // Without a lead this tab must not post, but it still tells the others its places.
    lead.next(undefined);
    service.subscribeChat(new BehaviorSubject(ChatId.parse('ORGA-expo')));
    heard['PLACES']!.next({ tab: 'b', places: { chatIds: ['ORGA-fair'], orgIds: ['fair'] }, isNew: true });
    expect(requested()).toEqual([]);
    expect(tell).toHaveBeenLastCalledWith('PLACES', expect.objectContaining({ places: { chatIds: ['ORGA-expo'], orgIds: [] } }));

    const all = { chatIds: ['ORGA-expo', 'ORGA-fair'], orgIds: ['fair'] };
    heard['SUBSCRIBED']!.next(all);
    heard['SUBSCRIBED']!.next(all);
    // `ORGA-fair` is wanted only by the other tab, and the second announcement finds `ORGA-expo`
    // already read.
    expect(read).toEqual(['ORGA-expo']);
    lead.next({});
    expect(requested()).toEqual([all]);
    expect(tell).toHaveBeenLastCalledWith('SUBSCRIBED', all);
    // Empty places from tab `b` replace its earlier ones, so the union shrinks to what this tab
    // wants.
    heard['PLACES']!.next({ tab: 'b', places: { chatIds: [], orgIds: [] }, isNew: false });
    expect(requested()).toEqual([{ chatIds: ['ORGA-expo'], orgIds: [] }]);
    expect(read).toEqual(['ORGA-expo']);
  });
});
