import { TestBed } from '@angular/core/testing';
import { ChatBlurbId } from '@core/ids/chat-id';
import { ChatBackend } from '@repositories/chat/chat-backend.testing';
import { BlurbService } from '@repositories/chat/blurb.service';
import { ImageViewerService } from '@ui-kit/image-viewer/image-viewer.service';
import type { ViewerItem } from '@ui-kit/image-viewer/viewer-item';
import { ChatGalleryService } from './chat-gallery.service';

let backend: ChatBackend;
const write = (caption: string) => {
  const blurb = { ...backend.write(''), blurbType: 'IMAGE', caption } as const;
  backend.messages.splice(-1, 1, blurb);
  return blurb;
};

const settled = () => new Promise((resolve) => setTimeout(resolve));

/** Opens the picture with this number, 1 being the oldest, and follows what the viewer gets. */
async function open(number: number) {
  const showImages = vi.fn<ImageViewerService['showImages']>();
  backend.loadPage();
  TestBed.overrideProvider(ImageViewerService, { useValue: { showImages } });
  const blurbs = TestBed.inject(BlurbService);
  const listMore = blurbs.listMore.bind(blurbs);
  vi.spyOn(blurbs, 'listMore').mockImplementation((...list) => queueMicrotask(() => listMore(...list))); // a network takes its time
  await TestBed.inject(ChatGalleryService).open(ChatBlurbId.make(backend.chatId, `m${number}`));
  const [start, images, view] = showImages.mock.calls[0]!;
  const shown: (readonly ViewerItem[])[] = [];
  images.subscribe((it) => shown.push(it));
  await settled();
  return { start, view: view!, first: shown[0]!, shown: () => shown.at(-1)! };
}

beforeEach(() => {
  backend = new ChatBackend();
  for (let i = 1; i <= 70; i++) write(`${i}`);
});

it('reads on until it has the clicked picture, and some beyond it', async () => {
  const { start, first, shown } = await open(45);
  expect(first).toEqual([start]);
  expect([shown().indexOf(start), shown().length]).toEqual([14, 40]);
  expect(
    shown()
      .map(({ title }) => title)
      .slice(-2),
  ).toEqual(['69', '70']);
});

it('reads older pictures when the user comes near the first one, and ends with the oldest', async () => {
  const { shown, view } = await open(70);
  expect(shown()).toHaveLength(20);
  view(shown()[5]);
  await settled();
  expect(shown()).toHaveLength(20);
  for (const length of [40, 60, 70, 70]) {
    view(shown()[4]);
    await settled();
    expect(shown()).toHaveLength(length);
  }
  expect(shown()[0]?.title).toBe('1');
});

it('takes new pictures in, and leaves the others as they are', async () => {
  const { start, shown } = await open(70);
  const before = shown();
  backend.push(backend.arrival(write('new')));
  expect(shown().at(-1)?.title).toBe('new');
  expect(shown().at(-2)).toBe(start);
  expect(
    shown()
      .slice(0, -1)
      .every((it, i) => it === before[i]),
  ).toBe(true);
});
