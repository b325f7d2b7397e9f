import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { fromPhotos, fromVideos, type MediaGallery } from '@repositories/media/media-gallery';
import { isSameMedia, type MediaItem, withTeaser } from '@repositories/media/media-list';
import { NotSavedComponent } from '@ui-kit/error-notification/not-saved.component';
import { GalleryEditableComponent } from '@ui-kit/media-edit/gallery-editable.component';
import { MediaGalleryComponent } from '@ui-kit/media/media-gallery.component';
import type { VendorDisplayEvent, VendorGalleryView, VendorVideoGalleryView } from '../vendor-display-view';
import { CardComponent } from './card.component';
import { VendorGalleryActionService } from './vendor-gallery-action.service';

const headings = {
  PHOTO: $localize`:@@vendor_detail_lib.photo_gallery_card.title:Photo`,
  VIDEO: $localize`:@@vendor_detail_lib.video_gallery_card.title:Video`,
};

/** The photos or the videos of an exhibitor. Its admins edit them here, and choose the video that is featured. */
@Component({
  selector: 'kiv-vendor-display-lib-gallery-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardComponent, GalleryEditableComponent, MatButton, MediaGalleryComponent, NotSavedComponent],
  templateUrl: './gallery-card.component.html',
  styles: `
    p {
      margin-bottom: var(--mv-3);
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }

    [beside] {
      margin-inline-start: auto;
    }

    * + p {
      margin: var(--mv-3) 0 0;
    }
  `,
})
export class GalleryCardComponent {
  readonly kind = input.required<'PHOTO' | 'VIDEO'>();
  readonly view = input.required<VendorGalleryView & Partial<VendorVideoGalleryView>>();
  readonly action = output<VendorDisplayEvent>();

  protected readonly headings = headings;
  private readonly galleries = inject(VendorGalleryActionService);
  protected readonly media = computed(() => this.galleries.of(this.view().orgVendorId));
  /** With what is not saved yet. */
  protected readonly edited = computed((): MediaGallery => {
    const { gallery } = this.view();
    const whole = this.media()?.lists().gallery;
    if (!whole) return gallery;
    const { items } = (this.kind() === 'PHOTO' ? fromPhotos : fromVideos)(whole.config, whole.items);
    return { ...gallery, items };
  });
  protected readonly isUnsaved = computed(() => !isSameMedia(this.edited(), this.view().gallery));
  private readonly wantsToPick = signal(false);
  protected readonly isPicking = computed(() => this.wantsToPick() && !!this.view().allowTeaserSelection);

  protected togglePicking(): void {
    this.wantsToPick.set(!this.isPicking());
  }

  protected feature(video: MediaItem): void {
    this.save(withTeaser(this.edited(), video));
    this.wantsToPick.set(false);
  }

  protected save(gallery: MediaGallery): void {
    this.action.emit({ type: 'GALLERY', action: { type: this.kind(), orgVendorId: this.view().orgVendorId, gallery } });
  }
}
