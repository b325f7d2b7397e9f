import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { OrgVendorId } from '@core/ids/org-ids';
import { ChannelMessageSubscriptionService } from '@core/push/channel-message-subscription.service';
import { AccountStorageService } from '@core/session/account-storage.service';
import { LoginService } from '@core/session/login.service';
import { VisitService } from '@core/session/visit.service';
import { StatusArray } from '@core/store/status-array';
import { BehaviorSubject, of } from 'rxjs';
import type { BlurbModel } from './blurb-model';
import { BlurbService } from './blurb.service';
import { VisitorChatsService } from './visitor-chats.service';

it('doubts that chats are those of the visitor where another address was opened, unless they have begun them since', () => {
  const chatId = ChatId.fromOrgVendorSessionId(OrgVendorId.make('expo', 'quayline'), 'visit');
  localStorage.clear();
  sessionStorage.clear();
  TestBed.configureTestingModule({
    providers: [
      { provide: BlurbService, useValue: {} },
      { provide: ChannelMessageSubscriptionService, useValue: {} },
      { provide: LoginService, useValue: { jwt: { sessionId: 'visit' } } },
    ],
  });
  const [storage, chats] = [TestBed.inject(AccountStorageService), TestBed.inject(VisitorChatsService)];
  const visits = TestBed.inject(VisitService);
  const write = () => {
    storage.set('Mivora-chat-drafts', [], 'TAB');
    storage.set('Mivora-visitor-chats', { [`${chatId}`]: 0 });
  };
  const steps = [
    () => storage.set('Mivora-favorites-expo', ['star']),
    () => visits.doubt(),
    write,
    () => visits.doubt(),
    () => visits.settle(true),
  ];
  const doubts = steps.map((act) => (act(), chats.isDoubted(chatId)));
  expect(doubts).toEqual([false, false, false, true, false]);
  localStorage.clear();
  sessionStorage.clear();
});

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
