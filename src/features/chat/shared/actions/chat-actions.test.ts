import { TestBed } from '@angular/core/testing';
import { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import { ExternalLinkService } from '@core/links/external-link.service';
import { ScreenService } from '@navigation/screens/screen.service';
import { SignedUrlService } from '@repositories/file/signed-url.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { BlurbCollectionActionService } from './blurb-collection-action.service';

const chatId = ChatId.fromPairId('anna', 'ben');

function setUp(...fakes: readonly { readonly provide: unknown; readonly useValue: object }[]) {
  const showErrorPopup = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: ScreenService, useValue: {} }, ...fakes] });
  vi.spyOn(TestBed.inject(ErrorNotificationService), 'showErrorPopup').mockImplementation(showErrorPopup);
  return { showErrorPopup, messages: TestBed.inject(BlurbCollectionActionService) };
}

it('opens a link', async () => {
  const open = vi.fn().mockResolvedValue(undefined);
  const { messages, showErrorPopup } = setUp({ provide: ExternalLinkService, useValue: { open } });
  await messages.handle({ type: 'LINK_OPEN', url: 'https://harbour.example/' });
  expect(open).toHaveBeenCalledExactlyOnceWith('https://harbour.example/');
  expect(showErrorPopup).not.toHaveBeenCalled();
});

it('says that an unsafe link is not opened', async () => {
  const { messages, showErrorPopup } = setUp();
  await messages.handle({ type: 'URL_CLICK', chatId, url: 'javascript:alert(1)' });
  expect(showErrorPopup).toHaveBeenCalledExactlyOnceWith('This link cannot be opened safely.');
});

it('says why a video does not play', async () => {
  const fresh = () => Promise.reject(new Error('This file no longer exists.'));
  const { messages, showErrorPopup } = setUp({ provide: SignedUrlService, useValue: { fresh } });
  await messages.handle({ type: 'VIDEO_CLICK', chatBlurbId: ChatBlurbId.make(chatId, 'a') });
  expect(showErrorPopup).toHaveBeenCalledExactlyOnceWith(new Error('This file no longer exists.'));
});
