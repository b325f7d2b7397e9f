/*
 * Chooses what a square shows for an item: its picture if there is an address that loads, else a
 * note or a placeholder, depending on the kind. A failed load marks the picture as broken, which
 * switches the template to the fallback. The mark is cleared when the address or the connection
 * changes, so the picture gets another try.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { ImageUrlService } from '@core/config/image-url.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { isShown, type MediaItem } from '@repositories/media/media-list';
import { ArcadeComponent } from '../images/arcade.component';

/** Of the picture, in pixels. */
const WIDTH = 256;

/** A picture, video or audio file of a gallery as a square, without the buttons around it. */
@Component({
  selector: 'mv-media-tile',
  imports: [ArcadeComponent, MatIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (picture(); as picture) {
      <img alt="" loading="lazy" [src]="picture" (error)="isBroken.set(true)" />
    } @else if (item().kind === 'IMAGE') {
      <span class="note" i18n="@@media_gallery_display_lib.no_image">Cannot display image</span>
    } @else if (item().kind === 'VIDEO' && !isReady()) {
      <span class="note" i18n="@@media_gallery_display_lib.video_processing">Processing...</span>
    } @else {
      <mv-arcade />
    }
    @if (item().kind !== 'IMAGE' && isReady()) {
      <span class="play"><mat-icon svgIcon="kiv-play" /></span>
    }
    @if (item().kind === 'AUDIO' && item().title; as title) {
      <span class="title">{{ title }}</span>
    }
  `,
  styleUrl: './media-tile.component.scss',
})
export class MediaTileComponent {
  private readonly images = inject(ImageUrlService);

  readonly item = input.required<MediaItem>();

  private readonly connectedAt = toSignal(inject(OnlineFacade).connectedAt);
  /**
   * Pictures are requested at a reduced width, while videos and audio files use the thumbnail of
   * their `vimeo` entry. Without a url or a thumbnail the result is falsy, and the template shows
   * its fallback.
   */
  private readonly address = computed(() => {
    const { kind, url, vimeo } = this.item();
    return kind === 'IMAGE' ? url && this.images.resized(url, WIDTH) : vimeo?.thumbnail;
  });
  /**
   * The source builds a new array each time, so a change of either value resets this to false.
   * After a reconnect with the same address, the image element that the error had removed is
   * created anew and loads again. A new item object with an unchanged address does not reset it.
   */
  protected readonly isBroken = linkedSignal({ source: () => [this.address(), this.connectedAt()], computation: () => false });
  protected readonly picture = computed(() => (this.isBroken() ? undefined : this.address()));
  protected readonly isReady = computed(() => isShown(this.item()));
}
