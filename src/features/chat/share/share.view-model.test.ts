import { TestBed } from '@angular/core/testing';
import { AddContactService } from '@features/contacts/shared/create/add-contact.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { HistoryService } from '@navigation/history/history.service';
import { BlurbService } from '@repositories/chat/blurb.service';
import { ChatService } from '@repositories/chat/chat.service';
import { emailEntry } from '@repositories/contact/address-book-entry';
import { ContactService } from '@repositories/contact/contact.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { first, firstValueFrom, NEVER, of, Subject } from 'rxjs';
import { ChatWindowService } from '../shared/windows/chat-window.service';
import { ShareViewModel } from './share.view-model';

it.each([
  ['leaves the page when the message is shared', false, 'SUCCESS', { finished: 1, toasts: 1, popups: 0 }],
  ['stays on the page after a refusal', false, 'ERROR', { finished: 0, toasts: 0, popups: 0 }],
  ['does not lead away from where the user has gone meanwhile', true, 'SUCCESS', { finished: 0, toasts: 1, popups: 0 }],
  ['tells of a refusal also there', true, 'ERROR', { finished: 0, toasts: 0, popups: 1 }],
])('%s', (_, hasLeft, status, expected) => {
  const answer = new Subject();
  const [finish, simple, showErrorPopup] = [vi.fn(), vi.fn(), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      { provide: AddContactService, useValue: { unlessBlocked: (_: unknown, send: () => unknown) => send() } },
      ShareViewModel,
      { provide: BlurbService, useValue: { copy: () => answer } },
      { provide: ChatService, useValue: { chatModel: () => of(undefined) } },
      { provide: ChatWindowService, useValue: { remove: vi.fn() } },
      { provide: ContactService, useValue: { added: NEVER } },
      { provide: ErrorNotificationService, useValue: { showErrorPopup } },
      { provide: HistoryRouteService, useValue: { finish } },
      { provide: HistoryService, useValue: {} },
      { provide: ToastService, useValue: { simple } },
    ],
  });
  const viewModel = TestBed.inject(ShareViewModel);
  viewModel.params.set({ chatId: 'PAIR-anna-ben', blurbId: 'message5' });
  viewModel.handle({ type: 'SHARE' });
  if (hasLeft) TestBed.resetTestingModule();
  answer.next({ status });
  answer.complete();
  const counts = { finished: finish, toasts: simple, popups: showErrorPopup };
  expect(Object.fromEntries(Object.entries(counts).map(([name, { mock }]) => [name, mock.calls.length]))).toEqual(expected);
});

it('tells at once who is not in the chat that they cannot share its messages', async () => {
  const chat = { isNormal: () => false, isSpecialNetwork: () => false };
  TestBed.configureTestingModule({
    providers: [
      ShareViewModel,
      { provide: AddContactService, useValue: {} },
      { provide: BlurbService, useValue: {} },
      { provide: ChatService, useValue: { chatModel: () => of(chat) } },
      { provide: ChatWindowService, useValue: {} },
      { provide: ContactService, useValue: { added: NEVER } },
      { provide: ErrorNotificationService, useValue: {} },
      { provide: HistoryRouteService, useValue: {} },
      { provide: HistoryService, useValue: {} },
      { provide: ToastService, useValue: {} },
    ],
  });
  const viewModel = TestBed.inject(ShareViewModel);
  viewModel.params.set({ chatId: 'GROUP-crew', blurbId: 'message5' });
  viewModel.selection.add(emailEntry({ email: 'ben@sample.test' }));
  const refused = viewModel.view.pipe(first(({ error }) => !!error));
  expect(await firstValueFrom(refused)).toMatchObject({ canShare: false, error: 'This chat is not available' });
});
