import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, of, Subject } from 'rxjs';
import { ChatId } from '../ids/chat-id';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { OnlineFacade } from '../requests/online.facade';
import { ChannelMessageSubscriptionService } from './channel-message-subscription.service';

it('subscribes to the latest place of every stream, until the stream ends, and again after an outage', () => {
  vi.useFakeTimers();
  const connectedAt = new BehaviorSubject(new Date());
  const post = vi.fn((_call: object, _places: object) => of({ success: true }));
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpApiCallService, useValue: { post } },
      { provide: OnlineFacade, useValue: { connectedAt } },
    ],
  });
  const service = TestBed.inject(ChannelMessageSubscriptionService);
  const requested = () => {
    vi.advanceTimersByTime(100);
    const requests = post.mock.calls.map(([, places]) => places);
    post.mockClear();
    return requests;
  };

  const [screen, window, orgs] = [new Subject<ChatId>(), new Subject<ChatId>(), new BehaviorSubject<string | undefined>(undefined)];
  service.subscribeChat(screen);
  service.subscribeChat(window);
  service.subscribeOrg(orgs);
  expect(requested()).toEqual([]);
  orgs.next('expo');
  screen.next(ChatId.fromGroupId('a'));
  screen.next(ChatId.fromGroupId('b'));
  window.next(ChatId.fromGroupId('b'));
  expect(requested()).toEqual([{ chatIds: ['GROUP-b'], orgIds: ['expo'] }]);
  screen.complete();
  expect(requested()).toEqual([]);
  window.complete();
  expect(requested()).toEqual([{ chatIds: [], orgIds: ['expo'] }]);
  connectedAt.next(new Date());
  expect(requested()).toEqual([{ chatIds: [], orgIds: ['expo'] }]);
  vi.useRealTimers();
});
