import { TestBed } from '@angular/core/testing';
import type { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { ContactService } from '@repositories/contact/contact.service';
import { ClipboardService } from '@ui-kit/clipboard/clipboard.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { of } from 'rxjs';
import { ChatWindowService } from '../windows/chat-window.service';
import { ChatActionService } from './chat-action.service';
import { ChatEmailClickService } from './chat-email-click.service';

const ben = { accountId: 'ben', nameOrEmail: 'Ben Adeyami', isMyself: false, isOwn: true };

it.each([
  { whose: 'a contact', contact: ben, does: ['open PAIR-anna-ben'] },
  { whose: 'a stranger whom the user wants to add', contact: { ...ben, isOwn: false }, answer: true, does: ['ask', 'add ben'] },
  { whose: 'a stranger whom the user does not want to add', contact: { ...ben, isOwn: false }, answer: false, does: ['ask'] },
  { whose: 'the user', contact: { ...ben, isMyself: true, isOwn: false }, does: ['copy ben@sample.test'] },
  { whose: 'nobody who has an account', contact: false, does: ['copy ben@sample.test'] },
  { whose: 'anybody, for a visitor without an account', contact: ben, isVisitor: true, does: ['copy ben@sample.test'] },
])('follows the address of $whose: $does', async ({ contact, answer, isVisitor, does }) => {
  const done: string[] = [];
  const provide = (provide: unknown, useValue: object) => ({ provide, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(LoginService, { isLoggedIn: () => !isVisitor, accountId: () => 'anna' }),
      provide(ContactService, { byEmail: () => of(contact) }),
      provide(ChatWindowService, { open: (chatId: ChatId) => done.push(`open ${chatId}`) }),
      provide(ChatActionService, { addContact: ({ accountId }: typeof ben) => done.push(`add ${accountId}`) }),
      provide(GenericDialogService, { open: () => (done.push('ask'), of(answer)) }),
      provide(ClipboardService, {
        copyEmail: (text: string) => done.push(`copy ${text}`),
        copyFetched: async (found: Promise<string | undefined>) => (await found) && done.push(`copy ${await found}`),
      }),
    ],
  });
  await TestBed.inject(ChatEmailClickService).emailClick('ben@sample.test');
  expect(done).toEqual(does);
});
