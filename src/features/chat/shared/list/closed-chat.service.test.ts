import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { ChatService } from '@repositories/chat/chat.service';
import { asyncScheduler, of, scheduled } from 'rxjs';
import { ClosedChatService } from './closed-chat.service';

it('opens a chat to somebody who has become a contact since the profile was read', async () => {
  let isReachableChat = false;
  const post = () => {
    const sam = { success: true, atime: 5, profileId: 'samPrf', accountId: 'sam', firstName: 'Sam', isReachableChat };
    return scheduled([sam], asyncScheduler);
  };
  TestBed.configureTestingModule({
    providers: [
      ...provideStoreWith(),
      { provide: HttpApiCallService, useValue: { post } },
      { provide: LoginService, useValue: { isLoggedIn: () => true, accountId: () => 'vera', profileId: () => 'veraPrf' } },
      { provide: ChatService, useValue: { chatModel: () => of({ isNormal: () => true, isEmpty: true }) } },
    ],
  });
  const shown: (string | undefined)[] = [];
  const open = () =>
    TestBed.inject(ClosedChatService)
      .text(ChatId.fromProfileId('veraPrf', 'samPrf'))
      .subscribe((it) => shown.push(it?.heading));
  const first = open();
  await vi.waitFor(() => expect(shown.at(-1)).toBe('Sam is not reachable by chat'));
  first.unsubscribe();
  isReachableChat = true;
  open();
  await vi.waitFor(() => expect(shown.at(-1)).toBeUndefined());
});
