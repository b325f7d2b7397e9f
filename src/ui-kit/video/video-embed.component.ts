import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IframeSanitizerService } from '@core/links/iframe-sanitizer.service';
import { Video } from '@repositories/media/video';

/** Plays a stream, a video file, or the player of another site. */
@Component({
  selector: 'kiv-video-embed',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isFile()) {
      <video controls autoplay playsinline [src]="video().url"></video>
    } @else if (frame(); as frame) {
      <iframe title="Video" i18n-title="@@video" allow="autoplay; encrypted-media; fullscreen; picture-in-picture" [src]="frame"></iframe>
    }
  `,
  styles: `
    :host {
      display: block;
      aspect-ratio: 16 / 9;
    }

    video,
    iframe {
      width: 100%;
      height: 100%;
      border: 0;
    }
  `,
})
export class VideoEmbedComponent {
  readonly video = input.required<Video>();

  private readonly sanitizer = inject(IframeSanitizerService);
  protected readonly isFile = computed(() => /\.(m3u8|mp4|webm|mov)($|[?#])/i.test(this.video().url));
  protected readonly frame = computed(() => this.sanitizer.sanitize(this.video().url));
}
