import { inject, Injectable } from '@angular/core';
import type { MediaGallery } from '@repositories/media/media-gallery';
import type { MediaItem } from '@repositories/media/media-list';
import { AvOverlayService } from '../av-overlay/av-overlay.service';
import { MediaGalleryViewerService } from '../image-viewer/media-gallery-viewer.service';
import { VideoOverlayPlayerService } from '../video/video-overlay-player.service';
import { type Guard, isAllowed } from './guard';

/** Opens the items of galleries full screen. */
@Injectable({ providedIn: 'root' })
export class MediaOpenService {
  private readonly avOverlay = inject(AvOverlayService);
  private readonly player = inject(VideoOverlayPlayerService);
  private readonly viewer = inject(MediaGalleryViewerService);

  /** `viewed` is called with each item that the user gets to see, and with undefined when the last one has been closed. */
  async open(gallery: MediaGallery, item: MediaItem, viewed: (item?: MediaItem) => void, guard?: Guard): Promise<void> {
    if (!(await isAllowed(guard))) return;
    if (item.kind !== 'VIDEO') return this.viewer.openViewer(gallery, item, viewed);
    if (!item.vimeo) throw new Error('can only play vimeo video that has been uploaded');
    this.avOverlay.stop();
    viewed(item);
    try {
      await this.player.open(item.vimeo);
    } finally {
      viewed(undefined);
    }
  }
}
