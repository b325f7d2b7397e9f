import { TestBed } from '@angular/core/testing';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import { ExternalLinkService } from '@core/links/external-link.service';
import { ChatEmailService } from '@repositories/chat/chat-email.service';
import { ChatService } from '@repositories/chat/chat.service';
import { ContactService } from '@repositories/contact/contact.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { of } from 'rxjs';
import { EmailDialogViewModel, type EmailView } from './email-dialog.view-model';
import { EmailViewerService } from './email-viewer.service';

const sent = { chatBlurbId: ChatBlurbId.make(ChatId.fromGroupId('night'), '7'), accountId: 'ben' };
const [read, openIndirect, close, showErrorPopup] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];
const names = new Map(['anna', 'ben', 'sam'].map((id) => [id, { nameOrEmail: id.toUpperCase() }]));

beforeEach(() => {
  for (const mock of [read, openIndirect, close, showErrorPopup]) mock.mockReset();
  TestBed.configureTestingModule({
    providers: [
      EmailDialogViewModel,
      { provide: ChatEmailService, useValue: { read } },
      { provide: ChatService, useValue: { chatModel: () => of({ isNormal: () => true, members: ['anna', 'ben', 'sam'] }) } },
      { provide: ContactService, useValue: { contactMap: () => of(names) } },
      { provide: DeviceDetectService, useValue: { isPhone: true } },
      { provide: ErrorNotificationService, useValue: { showErrorPopup } },
      { provide: ExternalLinkService, useValue: { preparePopupBlocker: () => ({ tab: { close } }), openIndirect } },
    ],
  });
});

it('reads an email again after a failure, and lists only the attachments that are no part of its page', () => {
  const viewModel = TestBed.inject(EmailDialogViewModel);
  let view: EmailView | undefined;
  read.mockReturnValueOnce(of({ success: false }));
  viewModel.params.set(sent);
  viewModel.view.subscribe((it) => (view = it));
  expect(view).toMatchObject({ status: 'FAILED', from: 'BEN', to: 'ANNA, SAM' });

  const [plan, logo] = [true, false].map((isVisible) => ({ filename: 'a.pdf', size: 1, isVisible, contentRef: `${isVisible}` }));
  read.mockReturnValueOnce(of({ success: true, signedUrl: null, email: { subject: 'Plans', attachments: [plan, logo] } }));
  viewModel.handle({ type: 'RETRY' });
  expect(view).toMatchObject({ status: 'READY', subject: 'Plans', attachments: [plan], page: undefined });
});

it.each([
  ['opens the page of an email', { success: true, mobileUrl: 'https://mail.test/7' }, { opened: 1, closed: 0, errors: 0 }],
  ['says so where there is no such page', { success: true }, { opened: 0, closed: 1, errors: 1 }],
  ['says why it is refused', { success: false }, { opened: 0, closed: 1, errors: 1 }],
])('on a phone, %s', async (_, reply, expected) => {
  read.mockReturnValue(of(reply));
  await TestBed.inject(EmailViewerService).open(sent);
  const [opened, closed, errors] = [openIndirect, close, showErrorPopup].map(({ mock }) => mock.calls.length);
  expect({ opened, closed, errors }).toEqual(expected);
});
