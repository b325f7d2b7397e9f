import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { Video } from '@repositories/media/video';
import { VideoEmbedComponent } from './video-embed.component';

@Component({
  selector: 'kiv-video-player-overlay',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, MatIconButton, VideoEmbedComponent],
  template: `
    <button
      matIconButton
      type="button"
      aria-label="Close"
      i18n-aria-label="@@common_lib.dialog_actions.close"
      (click)="closeOverlay.emit()"
    >
      <mat-icon svgIcon="kiv-close" />
    </button>
    @if (video(); as video) {
      <kiv-video-embed [video]="video" />
    }
  `,
})
export class VideoPlayerOverlayComponent {
  readonly video = input<Video>();
  readonly closeOverlay = output();
}
