import { Dialog } from '@angular/cdk/dialog';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { ImageViewerComponent, type ImageViewerData } from './image-viewer.component';
import type { ViewerItem } from './viewer-item';

/** Shows pictures full screen, one at a time. */
@Injectable({ providedIn: 'root' })
export class ImageViewerService {
  private readonly dialog = inject(Dialog);

  /**
   * `start` is one of the images. There can become more of them at both ends, and fewer, while the user looks at one; an image that stays has
   * to stay the same object. `viewed` is called with each image that the user gets to see, and without one at the end.
   */
  showImages(start: ViewerItem, images: Observable<readonly ViewerItem[]>, viewed?: (image?: ViewerItem) => void): void {
    const viewer = this.dialog.open<void, ImageViewerData>(ImageViewerComponent, {
      data: { start, images, viewed },
      ariaLabel: $localize`:@@media_lib.viewer.title:Pictures`,
      ariaModal: true,
      autoFocus: 'dialog',
      width: '100vw',
      height: '100dvh',
    });
    viewer.closed.subscribe(() => viewed?.());
  }
}
