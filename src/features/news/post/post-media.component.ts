import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ImageUrlService } from '@core/config/image-url.service';
import { galleryView } from '@repositories/media/media-gallery';
import type { MediaItem } from '@repositories/media/media-list';
import type { PostModel } from '@repositories/post/post.service';
import { mediaLabel } from '@ui-kit/media/media-label';
import { MediaOpenService } from '@ui-kit/media/media-open.service';
import { VideoEmbedComponent } from '@ui-kit/video/video-embed.component';

/** The video and the photos of a post that is open: two side by side, else the first one large, above the others. Each opens full screen. */
@Component({
  selector: 'kiv-news-lib-post-media',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [VideoEmbedComponent],
  template: `
    @if (post().video; as video) {
      <kiv-video-embed startsOnPress [video]="video" />
    }
    @for (photo of photos(); track $index) {
      <button type="button" [attr.aria-label]="label(photo, $index)" (click)="open(photo)">
        <img alt="" [src]="images.resized(photo.url!, $first ? 1600 : 800)" />
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--mv-1);
    }

    kiv-video-embed {
      width: 100%;
    }

    /* The first fills a row; of the others, three fit into one. */
    button {
      flex: 1 0 30%;
      min-width: 0;
      padding: 0;
      border: 0;
      background: var(--mv-bone);
      cursor: pointer;

      &:first-of-type {
        flex-basis: 100%;
      }

      &:focus-visible {
        z-index: 1;
      }
    }

    img {
      display: block;
      width: 100%;
      max-height: 75vh;
      aspect-ratio: 16 / 10;
      object-fit: cover;
    }

    :host(.pair) {
      button {
        flex-basis: 40%;
      }

      img {
        aspect-ratio: 1;
      }
    }
  `,
  host: { '[class.pair]': 'photos().length === 2' },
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
