import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { OrgVendorId } from '@core/ids/org-ids';
import { ChannelMessageSubscriptionService } from '@core/push/channel-message-subscription.service';
import { AccountStorageService } from '@core/session/account-storage.service';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { BehaviorSubject, of } from 'rxjs';
import type { BlurbModel } from './blurb-model';
import { BlurbService } from './blurb.service';
import { VisitorChatsService } from './visitor-chats.service';

it('tells in which chats an exhibitor has answered since the visitor has closed them', () => {
  const chatOf = (vendorId: string) => ChatId.fromOrgVendorSessionId(OrgVendorId.make('expo', vendorId), 'visit');
  const [first, second] = [chatOf('quayline'), chatOf('halvoro')];
  const messages = new Map([first, second].map((it) => [it, new BehaviorSubject(StatusArray.makeInitial<BlurbModel>())]));
  const write = (chatId: ChatId, isMyself: boolean) => {
    const chat = messages.get(chatId)!;
    const { array } = chat.value;
    chat.next(new StatusArray([{ chatId, isMyself, time: new Date(array.length + 1) } as BlurbModel, ...array], 'COMPLETE'));
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: AccountStorageService, useValue: { get: () => undefined, set: () => undefined } },
      { provide: BlurbService, useValue: { blurbs: (chatId: ChatId) => messages.get(chatId) } },
      { provide: ChannelMessageSubscriptionService, useValue: { subscribeChat: () => undefined } },
      { provide: LoginService, useValue: { jwt: { sessionId: 'visit' } } },
    ],
  });
  const chats = TestBed.inject(VisitorChatsService);
  let unread: readonly ChatId[] = [];
  chats.unread.subscribe((it) => (unread = it));

  for (const chatId of [first, second]) {
    const reading = chats.watch(of(chatId)).subscribe();
    write(chatId, true);
    write(chatId, false);
    reading.unsubscribe();
  }
  expect(unread).toEqual([]);
  write(first, false);
  expect([unread, chats.latest]).toEqual([[first], second]);
});
