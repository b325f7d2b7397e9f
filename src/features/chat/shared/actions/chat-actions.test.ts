import { TestBed } from '@angular/core/testing';
import { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import { ExternalLinkService } from '@core/links/external-link.service';
import { StatusArray } from '@core/store/status-array';
import { ScreenService } from '@navigation/screens/screen.service';
import { BlurbType } from '@repositories/chat/blurb-type';
import { BlurbService } from '@repositories/chat/blurb.service';
import { SignedUrlService } from '@repositories/file/signed-url.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { ImageViewerService } from '@ui-kit/image-viewer/image-viewer.service';
import type { ViewerItem } from '@ui-kit/image-viewer/viewer-item';
import { of } from 'rxjs';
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

it('shows a picture among the others of its chat, the oldest first', async () => {
  const blurbs = ['c', 'text', 'b', 'a'].map((blurbId) => ({
    chatId,
    blurbId,
    blurbType: blurbId === 'text' ? BlurbType.TEXT : BlurbType.IMAGE,
    caption: `Picture ${blurbId}`,
  }));
  const showImages = vi.fn<(start: ViewerItem, images: readonly ViewerItem[]) => void>();
  const { messages } = setUp(
    { provide: BlurbService, useValue: { blurbs: () => of(new StatusArray(blurbs, 'COMPLETE')) } },
    { provide: SignedUrlService, useValue: { fresh: ({ blurbId }: ChatBlurbId) => Promise.resolve({ url: `/files/${blurbId}` }) } },
    { provide: ImageViewerService, useValue: { showImages } },
  );
  await messages.handle({ type: 'IMAGE_CLICK', chatBlurbId: ChatBlurbId.make(chatId, 'b') });
  const [start, images] = showImages.mock.calls[0]!;
  expect([start.title, images.map(({ title }) => title)]).toEqual(['Picture b', ['Picture a', 'Picture b', 'Picture c']]);
  expect(await (start.url as () => Promise<string>)()).toBe('/files/b');
});

it('says why a video does not play', async () => {
  const fresh = () => Promise.reject(new Error('This file no longer exists.'));
  const { messages, showErrorPopup } = setUp({ provide: SignedUrlService, useValue: { fresh } });
  await messages.handle({ type: 'VIDEO_CLICK', chatBlurbId: ChatBlurbId.make(chatId, 'a') });
  expect(showErrorPopup).toHaveBeenCalledExactlyOnceWith('This file no longer exists.');
});
