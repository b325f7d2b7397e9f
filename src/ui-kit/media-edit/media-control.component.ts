import { ChangeDetectionStrategy, Component, computed, forwardRef, input, signal, viewChild, viewChildren } from '@angular/core';
import { NG_VALIDATORS, NG_VALUE_ACCESSOR } from '@angular/forms';
import type { Locale } from '@core/locale/locale.api';
import { fromPhotos, fromVideos, type MediaGallery, type Portfolio, withEdited } from '@repositories/media/media-gallery';
import { isEditable, type MediaKind, type MediaList, remaining } from '@repositories/media/media-list';
import { UploadControl } from '../file-upload/upload-control';
import { GalleryEditableComponent } from './gallery-editable.component';
import { PortfolioEditableComponent } from './portfolio-editable.component';

export interface EditedMedia {
  readonly gallery: MediaGallery;
  readonly portfolio: Portfolio;
}

/** A form control over the pictures, videos and files of a record, such as a product. Without one of the two lists, it edits only the other. */
@Component({
  selector: 'mv-media-control',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [GalleryEditableComponent, PortfolioEditableComponent],
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => MediaControlComponent), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => MediaControlComponent), multi: true },
  ],
  templateUrl: './media-control.component.html',
  styleUrl: './media-control.component.scss',
})
export class MediaControlComponent extends UploadControl<Partial<EditedMedia>> {
  /** Of the files' titles; the main one first. */
  readonly locales = input.required<readonly Locale[]>();
  /** The user is an exhibitor, who can have a larger package. */
  readonly hasPackage = input(false);

  /** What each picture is for. */
  readonly captions = input<readonly string[]>([]);

  private readonly value = signal<Partial<EditedMedia> | undefined>(undefined);
  protected readonly photos = computed(() => {
    const photos = this.only(fromPhotos);
    return photos?.config.allowImage || photos?.items.length ? photos : undefined;
  });
  protected readonly videos = computed(() => {
    const videos = this.only(fromVideos);
    return videos?.config.allowVideo || videos?.items.length ? videos : undefined;
  });
  protected readonly portfolio = computed(() => {
    const portfolio = this.value()?.portfolio;
    return portfolio?.config.documentLimit || portfolio?.items.length || this.hasPackage() ? portfolio : undefined;
  });
  protected readonly isProcessing = computed(() => this.videos()?.items.some(({ state, vimeo }) => state === 'KEEP' && !vimeo));

  private readonly galleries = viewChildren(GalleryEditableComponent);
  private readonly documents = viewChild(PortfolioEditableComponent);
  protected readonly isIncomplete = computed(() => this.galleries().some((it) => it.isIncomplete()) || !!this.documents()?.isIncomplete());

  protected show(value: Partial<EditedMedia> | null): void {
    this.value.set(value ?? undefined);
  }

  protected editGallery(edited: MediaGallery, kind: 'IMAGE' | 'VIDEO'): void {
    this.change({ gallery: withEdited(this.value()!.gallery!, edited, kind) });
  }

  protected editPortfolio(portfolio: Portfolio): void {
    this.change({ portfolio });
  }

  /** How much of what the package allows is used. */
  protected count(list: MediaList, kind: MediaKind): string {
    const count = list.items.filter((it) => it.kind === kind && isEditable(it)).length;
    return $localize`:@@edit_product_lib.count:${count}:count: of ${count + remaining(list, kind)}:limit:`;
  }

  /** Also the titles that are still being typed, so that the form saves them. */
  protected tell(): void {
    const portfolio = this.documents()?.current();
    this.onChange?.({ ...this.value()!, ...(portfolio && { portfolio }) });
  }

  private change(changes: Partial<EditedMedia>): void {
    this.value.update((value) => ({ ...value, ...changes }));
    this.tell();
  }

  private only(from: typeof fromPhotos): MediaGallery | undefined {
    const gallery = this.value()?.gallery;
    return gallery && from(gallery.config, gallery.items);
  }
}
