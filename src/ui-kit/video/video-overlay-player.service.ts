/*
 * Opens a dialog for one video and turns its closing into a promise. The dialog is created first,
 * then gets the video as an input, and the component's request to close is passed back to it.
 */
import { Dialog } from '@angular/cdk/dialog';
import { inject, Injectable } from '@angular/core';
import type { Video } from '@repositories/media/video';
import { lastValueFrom } from 'rxjs';
import { VideoPlayerOverlayComponent } from './video-player-overlay.component';

/** Shows a video over the whole screen. */
@Injectable({ providedIn: 'root' })
export class VideoOverlayPlayerService {
  private readonly dialog = inject(Dialog);

  /** Settles when the video has been closed. */
  async open(video: Video): Promise<void> {
    const dialog = this.dialog.open(VideoPlayerOverlayComponent, {
      width: '100vw',
      height: '100dvh',
      ariaLabel: $localize`:@@video:Video`,
    });
    dialog.componentRef!.setInput('video', video);
    dialog.componentInstance!.closeOverlay.subscribe(() => dialog.close());
    // The default keeps the promise from rejecting if `closed` completes without a value.
    await lastValueFrom(dialog.closed, { defaultValue: undefined });
  }
}
