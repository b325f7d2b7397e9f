/*
 * Checks how gallery changes are queued, merged with the stored record and kept after a failure.
 * The real services run on a fake HTTP layer, which notes each update and leaves it unanswered
 * until a test calls succeed or fail. Everything else it is asked for gets the stored record at
 * once. Each test edits the photos or videos it got from setUp and then looks at the order of the
 * items in the requests.
 */
import { TestBed } from '@angular/core/testing';
import { OrgVendorId } from '@core/ids/org-ids';
import type { Call } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { fromPhotos, fromVideos, type GalleryItemJson, type MediaGallery } from '@repositories/media/media-gallery';
import { type MediaItem, withItem, withTeaser } from '@repositories/media/media-list';
import { vendorApi, type VendorUpdate } from '@repositories/vendor/vendor.api';
import { VendorService } from '@repositories/vendor/vendor.service';
import { of, Subject } from 'rxjs';
import { VendorGalleryActionService } from './vendor-gallery-action.service';

const orgVendorId = OrgVendorId.make('expo', 'quay');
const config = { maxCount: 9, imageLimit: 9, videoLimit: 9, audioLimit: 9 };
const photo = (url: string): GalleryItemJson => ({ galleryItemType: 'IMAGE', url });
const video = (fileId: string): GalleryItemJson => ({ galleryItemType: 'VIDEO', fileId, vimeo: { url: `/${fileId}` } });
/**
 * A photo that is not stored yet, as its ADD state says.
 */
const added = (url: string): MediaItem => ({ kind: 'IMAGE', state: 'ADD', url });

/**
 * Loads the exhibitor with these items before it returns, so that the tests begin with a filled
 * store.
 */
async function setUp(...items: readonly GalleryItemJson[]) {
  let mtime = 0;
  // Each record gets a higher mtime than the one before, so a later one counts as a newer state of
  // the exhibitor.
  const record = (...items: readonly GalleryItemJson[]) => ({
    ...{ vendorId: 'quay', mtime: ++mtime, quota: {}, nameSource: {}, gallery: { config, items } },
  });
  let stored = record(...items);
  const [sent, answers]: [VendorUpdate[], Subject<object>[]] = [[], []];
  // Only updates are held back. Reads are answered synchronously with whatever is stored at that
  // moment.
  const post = ({ url }: Call<object, object>, request: object) => {
    if (url !== vendorApi.update.url) return of({ success: true, vendorById: { quay: { success: true, model: stored } } });
    sent.push(request);
    // The new length that push returns, less one, is the index of the subject just added.
    return answers[answers.push(new Subject()) - 1]!;
  };
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(),
      VendorGalleryActionService,
      { provide: HttpApiCallService, useValue: { post } },
      { provide: LoginService, useValue: { isLoggedIn: () => true, accountId: () => 'vera' } },
    ],
  });
  const vendors = TestBed.inject(VendorService);
  vendors.vendorSource(orgVendorId, true).subscribe();
  // While the exhibitor is missing, reading its gallery throws, and waitFor tries again.
  const gallery = await vi.waitFor(() => vendors.now(orgVendorId)!.gallery);
  const service = TestBed.inject(VendorGalleryActionService);
  // Ends the latest request, so an update must have been sent before.
  const end = (reply: object) => {
    answers.at(-1)!.next(reply);
    answers.at(-1)!.complete();
  };
  return {
    photos: fromPhotos(gallery.config, gallery.items),
    videos: fromVideos(gallery.config, gallery.items),
    save: (type: 'PHOTO' | 'VIDEO', gallery: MediaGallery) => service.handle({ type, orgVendorId, gallery }),
    media: () => service.of(orgVendorId)!,
    // Turns each request into one string, such as 'v w a', with the url of an item or else its
    // file id.
    calls: () => sent.map(({ gallery }) => gallery!.map(({ url, fileId }) => url ?? fileId).join(' ')),
    // Changes the record behind the page's back, as another admin would, without pushing it to the
    // store.
    store: (...items: readonly GalleryItemJson[]) => void (stored = record(...items)),
    // The reply holds the new record, which also becomes the stored one.
    succeed: (...items: readonly GalleryItemJson[]) => end({ success: true, vendor: (stored = record(...items)) }),
    fail: () => end({ success: false, message: 'No disk space' }),
  };
}

it('saves the videos before all else, and waits for one change before it sends the next', async () => {
  const { photos, videos, save, calls, succeed } = await setUp(
    photo('a'),
    video('v'),
    { galleryItemType: 'AUDIO', fileId: 's' },
    video('w'),
  );
  save('PHOTO', withItem(photos, added('new')));
  // Makes w the first video while the photo is still being saved.
  save('VIDEO', withTeaser(videos, videos.items[1]!));
  // Just one request so far. Both videos have moved ahead of the photo and the audio file, whose
  // own order is kept.
  expect(calls()).toEqual(['v w a s new']);
  succeed(video('v'), video('w'), photo('a'), photo('stored'));
  // The second request has the photo under its stored url, not as new, so it was built after the
  // first answer.
  await vi.waitFor(() => expect(calls()[1]).toBe('w v a stored'));
});

it('keeps what somebody else has added or removed meanwhile', async () => {
  const { photos, save, calls, store } = await setUp(photo('a'), photo('b'));
  // The page still shows a and b, but a is gone and theirs has come.
  store(photo('b'), photo('theirs'));
  save('PHOTO', withItem(photos, added('new')));
  // The new photo is saved without bringing a back or dropping theirs.
  await vi.waitFor(() => expect(calls()).toEqual(['b new theirs']));
});

it('keeps an upload that could not be saved, for another attempt and for what the user changes next', async () => {
  const { photos, save, media, calls, succeed, fail } = await setUp(photo('a'));
  const shown = () =>
    media()
      .lists()
      .gallery.items.map(({ url }) => url);
  save('PHOTO', withItem(photos, added('new')));
  fail();
  // A failure leaves the new photo in the list and sets the message.
  expect([shown(), media().saving.error()]).toEqual([['a', 'new'], 'No disk space']);
  media().saving.tryAgain();
  await vi.waitFor(() => expect(calls()).toEqual(['a new', 'a new']));
  fail();
  // Builds on the list as shown, which still has the unsaved photo, so one request carries both
  // uploads.
  save('PHOTO', withItem(media().lists().gallery, added('next')));
  await vi.waitFor(() => expect(calls()[2]).toBe('a new next'));
  succeed(photo('a'), photo('stored'), photo('stored too'));
  // Success replaces both uploads by what was stored and clears the error.
  expect([shown(), media().saving.error()]).toEqual([['a', 'stored', 'stored too'], undefined]);
});
