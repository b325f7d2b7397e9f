import { Dialog } from '@angular/cdk/dialog';
import { inject, Injectable } from '@angular/core';
import { ImageViewerComponent, ImageViewerData } from './image-viewer.component';
import { ViewerItem } from './viewer-item';

/** Tells when a phone's Back button, or what else closes things on a device, is used. Not every browser has it. */
interface CloseWatcher {
  onclose: () => void;
  destroy(): void;
}

/** Shows pictures full screen, one at a time. */
@Injectable({ providedIn: 'root' })
export class ImageViewerService {
  private readonly dialog = inject(Dialog);

  /** `start` is one of the images. `viewed` is called with each image that the user gets to see, and without one at the end. */
  showImages(start: ViewerItem, images: readonly ViewerItem[], viewed?: (image?: ViewerItem) => void): void {
    const viewer = this.dialog.open<void, ImageViewerData>(ImageViewerComponent, {
      data: { start, images, viewed },
      ariaLabel: $localize`:@@media_lib.viewer.title:Pictures`,
      ariaModal: true,
      autoFocus: 'dialog',
      width: '100vw',
      height: '100dvh',
    });
    viewer.closed.subscribe(() => viewed?.());

    // Without it, Back would also leave the page below.
    const { CloseWatcher } = window as { CloseWatcher?: new () => CloseWatcher };
    if (!CloseWatcher) return;
    const watcher = new CloseWatcher();
    watcher.onclose = () => viewer.close();
    viewer.closed.subscribe(() => watcher.destroy());
  }
}
