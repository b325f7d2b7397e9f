/*
 * Lays out the viewable items of a gallery in a grid whose column count follows the element's
 * width. Until that width is known, no tile is rendered. A press goes to the shared opener, which
 * asks the guard first and reports back what the user sees; this is passed on through `view`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { galleryView, type MediaGallery } from '@repositories/media/media-gallery';
import type { MediaItem } from '@repositories/media/media-list';
import { gridColumns } from './cells-per-row';
import type { Guard } from './guard';
import { mediaLabel } from './media-label';
import { MediaOpenService } from './media-open.service';
import { MediaTileComponent } from './media-tile.component';

/** Pictures, videos and audio files as a grid. Each opens full screen. */
@Component({
  selector: 'kiv-media-gallery',
  imports: [MediaTileComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (columns()) {
      @for (item of items(); track $index) {
        @if (item.kind === 'EMBED') {
          <span></span>
        } @else {
          <button type="button" [attr.aria-label]="labelOf(item, $index)" (click)="open(item)"><mv-media-tile [item]="item" /></button>
        }
      }
    }
  `,
  styleUrl: './media-gallery.component.scss',
  host: { '[style.grid-template-columns]': 'columns()' },
})
export class MediaGalleryComponent {
  readonly mediaGallery = input.required<MediaGallery>();
  readonly guard = input<Guard>();
  /** Each item that the user gets to see, and undefined when the last one has been closed. */
  readonly view = output<MediaItem | undefined>();

  private readonly opener = inject(MediaOpenService);
  /**
   * Has to be called in a field initializer or constructor, because it injects the host element.
   */
  protected readonly columns = gridColumns('gallery');
  protected readonly items = computed(() => galleryView(this.mediaGallery()).view);
  /**
   * The index passed in counts all cells, whatever their kind: an untitled picture after two
   * videos is "Picture 3", not "Picture 1".
   */
  protected readonly labelOf = mediaLabel;

  /**
   * Hands over the whole gallery and not just the items of the grid. The guard is read at the time
   * of the press, so a replaced one takes effect at once.
   */
  protected open(item: MediaItem): Promise<void> {
    return this.opener.open(this.mediaGallery(), item, (viewed) => this.view.emit(viewed), this.guard());
  }
}
