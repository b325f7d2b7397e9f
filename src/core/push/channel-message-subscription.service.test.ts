import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { ChatId } from '../ids/chat-id';
import { IncomingMessageService } from '../messages/incoming-message.service';
import { MessageType } from '../messages/message-type.api';
import { provideStoreWith } from '../store/entity-store.testing';
import { OnlineFacade } from '../requests/online.facade';
import { ChannelMessageSubscriptionService } from './channel-message-subscription.service';

it('has chats read again once they are subscribed, for what was written just before', () => {
  vi.useFakeTimers();
  const read: string[] = [];
  const connectedAt = new BehaviorSubject(new Date());
  const store = provideStoreWith(() => ({ success: true }));
  TestBed.configureTestingModule({ providers: [store, { provide: OnlineFacade, useValue: { connectedAt } }] });
  TestBed.inject(IncomingMessageService).on(MessageType.CHAT_CHANGE, ({ chatId }: { chatId: string }) => void read.push(chatId));
  TestBed.inject(ChannelMessageSubscriptionService).subscribeChat(new BehaviorSubject(ChatId.fromOrgId('expo')));
  expect(read).toEqual([]);
  vi.advanceTimersByTime(100);
  expect(read).toEqual(['ORGA-expo']);
  connectedAt.next(new Date());
  expect(read).toEqual(['ORGA-expo', 'ORGA-expo']);
  vi.useRealTimers();
});
