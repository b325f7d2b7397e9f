import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { Video } from '@repositories/media/video';
import { firstValueFrom } from 'rxjs';
import { VideoPlayerOverlayComponent } from './video-player-overlay.component';

/** Shows a video above the whole screen. */
@Injectable({ providedIn: 'root' })
export class VideoOverlayPlayerService {
  private readonly dialog = inject(MatDialog);

  /** Settles when the user has closed the video. */
  async open(video: Video): Promise<void> {
    const dialog = this.dialog.open(VideoPlayerOverlayComponent, { width: '100vw', maxWidth: '100vw', height: '100dvh' });
    dialog.componentRef!.setInput('video', video);
    dialog.componentInstance.closeOverlay.subscribe(() => dialog.close());
    await firstValueFrom(dialog.afterClosed());
  }
}
