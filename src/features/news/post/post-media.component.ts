import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ImageUrlService } from '@core/config/image-url.service';
import { galleryView } from '@repositories/media/media-gallery';
import type { MediaItem } from '@repositories/media/media-list';
import type { PostModel } from '@repositories/post/post.service';
import { mediaLabel } from '@ui-kit/media/media-label';
import { MediaOpenService } from '@ui-kit/media/media-open.service';
import { MediaTileComponent } from '@ui-kit/media/media-tile.component';
import { VideoEmbedComponent } from '@ui-kit/video/video-embed.component';

/** The video and the photos of a post that is open: the first photo large, the others below it. Each opens full screen. */
@Component({
  selector: 'kiv-news-lib-post-media',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MediaTileComponent, VideoEmbedComponent],
  template: `
    @if (post().video; as video) {
      <kiv-video-embed startsOnPress [video]="video" />
    }
    @for (photo of photos(); track $index) {
      <button type="button" [class.large]="$first" [attr.aria-label]="label(photo, $index)" (click)="open(photo)">
        @if ($first) {
          <img alt="" [src]="images.resized(photo.url!, 1600)" />
        } @else {
          <mv-media-tile [item]="photo" />
        }
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(6, minmax(0, 1fr));
      gap: var(--mv-1);
    }

    button {
      position: relative;
      grid-column: span 2;
      padding: 0;
      border: 0;
      background: var(--mv-bone);
      aspect-ratio: 1;
      cursor: pointer;

      &:focus-visible {
        z-index: 1;
      }
    }

    kiv-video-embed,
    .large {
      grid-column: 1 / -1;
      aspect-ratio: auto;
    }

    /* Three photos in all. */
    .large + button:nth-last-child(2),
    .large + button + button:last-child {
      grid-column: span 3;
      aspect-ratio: 3 / 2;
    }

    img {
      display: block;
      width: 100%;
      aspect-ratio: 3 / 2;
      max-height: 75vh;
      object-fit: cover;
    }

    mv-media-tile {
      width: 100%;
      height: 100%;
      border-radius: 0;
      aspect-ratio: auto;
    }
  `,
})
export class PostMediaComponent {
  readonly post = input.required<PostModel>();

  private readonly opener = inject(MediaOpenService);
  protected readonly images = inject(ImageUrlService);
  protected readonly label = mediaLabel;
  protected readonly photos = computed(() => photosOf(this.post()));

  protected open(photo: MediaItem): void {
    void this.opener.open(this.post().gallery, photo, () => undefined);
  }
}

/** Posts have no other media in their galleries. */
export function photosOf({ gallery }: PostModel): readonly MediaItem[] {
  return galleryView(gallery).view.filter(({ kind, url }) => kind === 'IMAGE' && url);
}
