import { inject, Injectable } from '@angular/core';
import { SignedUrlService } from '@repositories/file/signed-url.service';
import { type FileOwner, storedFileId } from '@repositories/media/media-config';
import type { MediaGallery } from '@repositories/media/media-gallery';
import { isEditable, type MediaItem } from '@repositories/media/media-list';
import { of } from 'rxjs';
import { ImageViewerService } from './image-viewer.service';
import type { ViewerItem } from './viewer-item';

/** Shows the pictures and audio files of a gallery full screen. */
@Injectable({ providedIn: 'root' })
export class MediaGalleryViewerService {
  private readonly signedUrls = inject(SignedUrlService);
  private readonly viewer = inject(ImageViewerService);

  /** `viewed` is called with the item, with every other one that the user steps to, and without one at the end. */
  openViewer(gallery: MediaGallery, item: MediaItem, viewed: (item?: MediaItem) => void): void {
    const items = gallery.items.filter((it) => ['IMAGE', 'AUDIO'].includes(it.kind) && isEditable(it));
    const images = items.map((it) => this.viewerItem(it, gallery.config.storage));
    const start = images[items.indexOf(item)];
    if (start) this.viewer.showImages(start, of(images), (image) => viewed(image && items[images.indexOf(image)]));
  }

  private viewerItem({ kind, url, fileId, title }: MediaItem, owner: FileOwner): ViewerItem {
    const signed = async () => (await this.signedUrls.fresh(storedFileId(owner, fileId ?? ''))).url;
    return { isAudio: kind === 'AUDIO', url: url ?? signed, title };
  }
}
