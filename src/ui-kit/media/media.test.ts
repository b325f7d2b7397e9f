/*
 * Checks the column counts, the opening of gallery items and the portfolio's clicks. The services
 * behind them are replaced by stubs that write to a log, so a single comparison covers both which
 * calls were made and their order. The portfolio tests render the real component and press its
 * button.
 */
import { TestBed } from '@angular/core/testing';
import { mediaGallery, portfolio } from '@repositories/media/media-gallery';
import { AvOverlayService } from '../av-overlay/av-overlay.service';
import { PortfolioDownloadService } from '../file-transfer/portfolio-download.service';
import { MediaGalleryViewerService } from '../image-viewer/media-gallery-viewer.service';
import { fakeResizeObserver } from '../layout/content-size.testing';
import { VideoOverlayPlayerService } from '../video/video-overlay-player.service';
import { cellsPerRow } from './cells-per-row';
import { MediaOpenService } from './media-open.service';
import { PortfolioComponent } from './portfolio.component';

// The rows sit on both sides of each limit. For a gallery, 799 / 200 rounds down to 3, plus 1 is
// 4, while 800 gives 4 + 1 = 5. A portfolio of 600 px still has one column, and 601 has two. On a
// phone the width does not matter.
it.each([
  ['gallery', 799, false, 4],
  ['gallery', 800, false, 5],
  ['gallery', 800, true, 2],
  ['portfolio', 600, false, 1],
  ['portfolio', 601, false, 2],
  ['portfolio', 601, true, 1],
] as const)('a %s %i px wide (phone: %s) has %i in a row', (kind, width, isPhone, count) => {
  expect(cellsPerRow[kind](width, isPhone)).toBe(count);
});

/**
 * A function and not a ready promise, so that the rejection comes into being only when a guard is
 * asked. Otherwise it would go unhandled in the tests that never ask.
 */
const refuse = () => Promise.reject(new Error('not registered'));

describe('MediaOpenService', () => {
  const gallery = mediaGallery(
    {
      config: {},
      items: [
        { galleryItemType: 'IMAGE', url: '/a' },
        { galleryItemType: 'VIDEO', fileId: 'v', vimeo: { url: '/v' } },
      ],
    },
    'org',
  );
  // The order is that of the items above: first the picture, then the video.
  const [picture, video] = gallery.items as [(typeof gallery.items)[0], (typeof gallery.items)[0]];
  const log: unknown[] = [];
  const viewed = (item: unknown) => log.push(item);

  beforeEach(() => {
    // Emptied in place, because the stubs and `viewed` hold on to this same array.
    log.length = 0;
    TestBed.configureTestingModule({
      providers: [
        { provide: AvOverlayService, useValue: { stop: () => log.push('stop') } },
        { provide: VideoOverlayPlayerService, useValue: { open: async ({ url }: { url: string }) => log.push(url) } },
        { provide: MediaGalleryViewerService, useValue: { openViewer: () => log.push('viewer') } },
      ],
    });
  });

  it('plays a video in place of the floating one, and says when it is closed', async () => {
    await TestBed.inject(MediaOpenService).open(gallery, video, viewed);
    // The floating player stops before the video is reported as seen, and "/v" comes from the
    // player's stub. The closing `undefined` is logged only after the player's promise has
    // settled.
    expect(log).toEqual(['stop', video, '/v', undefined]);
  });

  // A guard that returns nothing counts as consent, just like no guard; only a rejection or a
  // throw prevents the opening. The viewer's stub never calls `viewed`, so "viewer" stands alone
  // in the log.
  it.each([
    ['no guard', undefined, ['viewer']],
    ['a guard without a promise', () => undefined, ['viewer']],
    ['a guard that refuses', refuse, []],
  ])('with %s, a picture leads to %j', async (_, guard, expected) => {
    await TestBed.inject(MediaOpenService).open(gallery, picture, viewed, guard);
    expect(log).toEqual(expected);
  });
});

describe('kiv-media-lib-portfolio', () => {
  // Each call builds new objects with equal content, as a second reading of the same data would.
  const read = () => portfolio({ config: {}, items: [{ portfolioItemType: 'DOCUMENT', preview: { fileId: 'f', name: 'a.pdf' } }] }, 'org');
  const documents = read();

  it('keeps its buttons, and so the focus, when the same documents are read again', async () => {
    // Comes before the component is created, since `gridColumns` subscribes to the element's size
    // during construction.
    fakeResizeObserver();
    const fixture = TestBed.createComponent(PortfolioComponent);
    const button = () => fixture.nativeElement.querySelector('button');
    fixture.componentRef.setInput('portfolio', documents);
    await fixture.whenStable();
    const before = button();
    fixture.componentRef.setInput('portfolio', read());
    await fixture.whenStable();
    // Compares identity: the very same DOM element must survive. It does because the rows are
    // tracked by index; tracking by object would replace the button and lose the focus.
    expect(button()).toBe(before);
  });

  // The third case combines a refusing guard with a listener: the document still arrives, which
  // shows that the guard is not asked then. In the first, "org" is the second argument of
  // `portfolio`, which reaches the download as its storage.
  it.each([
    ['downloads the document', { guard: undefined, hasListener: false, expected: ['org'] }],
    ['downloads nothing if the guard refuses', { guard: refuse, hasListener: false, expected: [] }],
    ['leaves it to a host that listens', { guard: refuse, hasListener: true, expected: documents.items }],
  ])('%s', async (_, { guard, hasListener, expected }) => {
    const log: unknown[] = [];
    fakeResizeObserver();
    TestBed.configureTestingModule({
      providers: [{ provide: PortfolioDownloadService, useValue: { download: async (_: unknown, orgId: string) => log.push(orgId) } }],
    });
    const fixture = TestBed.createComponent(PortfolioComponent);
    fixture.componentRef.setInput('portfolio', documents);
    fixture.componentRef.setInput('guard', guard);
    // Subscribing is enough to make `itemClick` observed, and that is what switches the download
    // off.
    if (hasListener) fixture.componentInstance.itemClick.subscribe((item) => log.push(item));
    await fixture.whenStable();
    fixture.nativeElement.querySelector('button').click();
    await fixture.whenStable();
    expect(log).toEqual(expected);
  });
});
