/*
 * Checks how a gallery is translated for the image viewer and back. The viewer and the signing
 * service are mocks, so the test takes the arguments that the viewer was given and plays its part:
 * it reads the list, asks for an address and reports what is seen.
 */
import { TestBed } from '@angular/core/testing';
import { OrgFileId, ProfileFileId } from '@core/ids/org-ids';
import { SignedUrlService } from '@repositories/file/signed-url.service';
import { mediaGallery, portfolio, profileMedia } from '@repositories/media/media-gallery';
import { firstValueFrom } from 'rxjs';
import { ImageViewerService } from './image-viewer.service';
import { MediaGalleryViewerService } from './media-gallery-viewer.service';

it('steps through pictures and audio files, whose addresses are asked for, and tells which are seen', async () => {
  const showImages = vi.fn<ImageViewerService['showImages']>();
  const fresh = vi.fn(async (id: OrgFileId | ProfileFileId) => ({ url: `/signed/${id.fileId}` }));
  TestBed.configureTestingModule({
    providers: [
      { provide: ImageViewerService, useValue: { showImages } },
      { provide: SignedUrlService, useValue: { fresh } },
    ],
  });
  const gallery = mediaGallery(
    {
      config: {},
      items: [
        { galleryItemType: 'IMAGE', url: '/a' },
        { galleryItemType: 'VIDEO', fileId: 'v', vimeo: { url: '/v' } },
        { galleryItemType: 'AUDIO', fileId: 'sound' },
      ],
    },
    'expo',
  );
  const viewed = vi.fn();
  TestBed.inject(MediaGalleryViewerService).openViewer(gallery, gallery.items[2]!, viewed);

  // The video is left out, so the third item of the gallery is the second image, at index 1.
  const [start, shown, tell] = showImages.mock.calls[0]!;
  const images = await firstValueFrom(shown);
  expect([images.length, images.indexOf(start), images[0]!.url]).toEqual([2, 1, '/a']);
  // The audio file has no `url` of its own, so it gets a function that asks for a signed address
  // when called.
  expect(await (start.url as () => Promise<string>)()).toBe('/signed/sound');
  expect(fresh).toHaveBeenCalledWith(OrgFileId.make('expo', 'sound'));
  // The viewer reports its own objects, which have to lead back to the gallery's items; a call
  // without one is passed on as `undefined`.
  tell!(images[0]!);
  tell!();
  expect(viewed.mock.calls).toEqual([[gallery.items[0]], [undefined]]);

  // The same file in a profile is asked for under the profile's kind of ID, since the owner comes
  // from the gallery's config.
  const { gallery: own } = profileMedia({ gallery, portfolio: portfolio(null, '') }, 'ann');
  TestBed.inject(MediaGalleryViewerService).openViewer(own, own.items[2]!, viewed);
  await (showImages.mock.lastCall![0].url as () => Promise<string>)();
  expect(fresh).toHaveBeenLastCalledWith(ProfileFileId.make('ann', 'sound'));
});
