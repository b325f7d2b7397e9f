import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { OrgVendorId } from '@core/ids/org-ids';
import type { Mutation } from '@core/store/mutation';
import { fromPhotos, fromVideos, type GalleryItemJson, type MediaGallery, mediaGallery } from '@repositories/media/media-gallery';
import { type MediaItem, withItem, withTeaser } from '@repositories/media/media-list';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import { VendorService } from '@repositories/vendor/vendor.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { BehaviorSubject, lastValueFrom, type Observable, of, Subject } from 'rxjs';
import { VendorGalleryActionService } from './vendor-gallery-action.service';

const orgVendorId = OrgVendorId.make('expo', 'quay');
const config = { maxCount: 9, imageLimit: 9, videoLimit: 9, audioLimit: 9 };
const galleryOf = (...items: readonly GalleryItemJson[]) => mediaGallery({ config, items }, 'expo');
const photo = (url: string): GalleryItemJson => ({ galleryItemType: 'IMAGE', url });
const video = (fileId: string): GalleryItemJson => ({ galleryItemType: 'VIDEO', fileId, vimeo: { url: `/${fileId}` } });
const added: MediaItem = { kind: 'IMAGE', state: 'ADD', url: 'new' };

/** `newer` is what the backend has by now. */
function setUp(gallery: MediaGallery, newer?: MediaGallery) {
  const readAgain = () => {
    if (newer) vendor.next({ ...vendor.value, gallery: newer });
    return of(undefined);
  };
  const vendor = new BehaviorSubject({ gallery, isNormal: () => true, readAgain });
  const [sent, answers]: [VendorUpdate[], Subject<Mutation>[]] = [[], []];
  const update = (_: OrgVendorId, changes: VendorUpdate) => {
    sent.push(changes);
    answers.push(new Subject());
    return answers.at(-1)!;
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: VendorService, useValue: { vendorModel: () => vendor, update } },
      { provide: ErrorNotificationService, useValue: { follow: (change: Observable<unknown>) => lastValueFrom(change) } },
    ],
  });
  const service = TestBed.inject(VendorGalleryActionService);
  const answer = (status: 'SUCCESS' | 'ERROR') => {
    const last = answers.at(-1)!;
    last.next({ status } as Mutation);
    last.complete();
  };
  const calls = () => sent.map(({ gallery }) => gallery!.map(({ url, fileId }) => url ?? fileId).join(' '));
  return {
    service,
    vendor,
    calls,
    answer,
    photos: fromPhotos(gallery.config, gallery.items),
    videos: fromVideos(gallery.config, gallery.items),
  };
}

it('saves the videos before all else, and waits for one change before it sends the next', async () => {
  const { service, vendor, calls, answer, photos, videos } = setUp(
    galleryOf(photo('a'), video('v'), { galleryItemType: 'AUDIO', fileId: 's' }, video('w')),
  );
  const first = service.handle({ type: 'PHOTO', orgVendorId, gallery: withItem(photos, added) });
  const second = service.handle({ type: 'VIDEO', orgVendorId, gallery: withTeaser(videos, videos.items[1]!) });
  await vi.waitFor(() => expect(calls()).toEqual(['v w a s new']));

  vendor.next({ ...vendor.value, gallery: galleryOf(video('v'), video('w'), photo('a'), photo('new')) });
  answer('SUCCESS');
  await first;
  await vi.waitFor(() => expect(calls()[1]).toBe('w v a new'));
  answer('ERROR');
  await second;
});

it('keeps what somebody else has added or removed meanwhile', async () => {
  const { service, calls, photos } = setUp(galleryOf(photo('a'), photo('b')), galleryOf(photo('b'), photo('theirs')));
  void service.handle({ type: 'PHOTO', orgVendorId, gallery: withItem(photos, added) });
  await vi.waitFor(() => expect(calls()).toEqual(['b new theirs']));
});

it('leaves the editor as it is while a change is saved, and then shows what is stored', async () => {
  const { service, answer, photos } = setUp(galleryOf(photo('a')));
  const stored = signal(photos);
  const given = service.whileIdle(stored);
  const before = given();
  const saved = service.handle({ type: 'PHOTO', orgVendorId, gallery: withItem(photos, added) });
  stored.set({ ...photos });
  expect(given()).toBe(before);

  await vi.waitFor(() => answer('ERROR'));
  await saved;
  expect(given()).not.toBe(before);
  expect(given()).toEqual(photos);
});
