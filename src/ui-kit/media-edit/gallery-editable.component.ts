import { ChangeDetectionStrategy, Component, computed, inject, input, output, viewChild } from '@angular/core';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { FileType, mimeTypeInfo } from '@core/values/mime-type';
import type { TempFile } from '@repositories/media/files';
import type { MediaGallery } from '@repositories/media/media-gallery';
import { addedFile, type MediaItem, type MediaKind } from '@repositories/media/media-list';
import type { FileConstraints } from '../file-upload/file-upload-validation.service';
import { PortfolioDownloadService } from '../file-transfer/portfolio-download.service';
import { UploadErrorsComponent } from '../file-upload/upload-errors.component';
import { gridColumns } from '../media/cells-per-row';
import type { Guard } from '../media/guard';
import { MediaOpenService } from '../media/media-open.service';
import { UploadProgressComponent } from '../media/upload-progress.component';
import { GalleryItemComponent } from './gallery-item.component';
import type { ItemAction } from './item-menu.service';
import { type EditedItem, MediaEditor } from './media-editor';
import { UploadCellComponent } from './upload-cell.component';

/** EDIT: the user adds, moves and deletes items. PICK: the user chooses one, such as the featured video. */
export type MediaGalleryEditableMode = 'EDIT' | 'PICK';

export interface MediaGalleryEditableConfig {
  /** Whether files can be added, as far as the gallery has room. */
  readonly uploadEnabled: boolean;
  /** Replaces what the gallery's own configuration allows. */
  readonly constraints?: FileConstraints;
  /** Shown under the items at the same places; the last one also under all that follow. */
  readonly captions?: readonly string[];
}

/** A gallery that the user edits. The host saves each new gallery, and hands the saved one back. */
@Component({
  selector: 'kiv-media-gallery-display-lib-gallery-editable',
  imports: [GalleryItemComponent, UploadCellComponent, UploadErrorsComponent, UploadProgressComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './gallery-editable.component.html',
  styleUrl: './gallery-editable.component.scss',
})
export class GalleryEditableComponent {
  private readonly opener = inject(MediaOpenService);
  private readonly downloads = inject(PortfolioDownloadService);

  readonly mediaGallery = input.required<MediaGallery>();
  readonly mode = input<MediaGalleryEditableMode>('EDIT');
  readonly config = input<MediaGalleryEditableConfig>({ uploadEnabled: true });
  /** Asked before an item opens. */
  readonly guard = input<Guard>();
  readonly galleryEdit = output<MediaGallery>();
  /** Each item that the user gets to see, and undefined when a video has been closed. */
  readonly view = output<MediaItem | undefined>();
  readonly itemPick = output<MediaItem>();

  protected readonly editor = new MediaEditor(this.mediaGallery, (gallery) => this.galleryEdit.emit(gallery), kindOf);
  protected readonly columns = gridColumns('gallery');
  /** What can be added now. */
  protected readonly accepted = computed(() => {
    const { constraints } = this.config();
    const types = constraints?.mimeType ?? this.mediaGallery().config.mimeTypes;
    return { ...constraints, mimeType: types.filter((it) => this.editor.hasRoom(mimeTypeInfo(it).mimeString)) };
  });
  readonly canAdd = computed(() => this.mode() === 'EDIT' && this.config().uploadEnabled && !!this.accepted().mimeType.length);
  /** The gallery lacks these files until they are stored. */
  readonly isUploading = computed(() => !!this.editor.uploads.running().length);
  readonly isIncomplete = this.editor.uploads.isIncomplete;
  private readonly uploadCell = viewChild(UploadCellComponent);
  protected readonly uploadLabel = computed(() => {
    const [kind, ...others] = new Set(this.accepted().mimeType.map((it) => kindOf(mimeTypeInfo(it).mimeString)));
    if (others.length) return $localize`:@@media_gallery_display_lib.upload.any:Add files`;
    if (kind === 'VIDEO') return $localize`:@@media_gallery_display_lib.upload.video:Add video`;
    if (kind === 'AUDIO') return $localize`:@@media_gallery_display_lib.upload.audio:Add audio`;
    return $localize`:@@gallery_upload.add_picture:Add picture`;
  });

  /** Adds files that were picked outside of the gallery. */
  add(files: readonly File[]): void {
    this.uploadCell()?.handle(files);
  }

  protected handle(edited: EditedItem, action: ItemAction | 'PICK'): void {
    if (action === 'PICK') this.itemPick.emit(edited.item);
    else if (action === 'DOWNLOAD') void this.downloads.download(edited.item, this.mediaGallery().config.storage);
    else if (action !== 'VIEW') void this.editor.edit(edited, action);
    else void this.opener.open(this.editor.list(), edited.item, (viewed) => this.view.emit(viewed), this.guard());
  }

  protected upload(files: readonly File[]): void {
    this.editor.upload(files, toItem);
  }
}

function kindOf(mimeString: string): MediaKind {
  if (mimeString.startsWith('video/')) return 'VIDEO';
  return mimeString.startsWith('audio/') ? 'AUDIO' : 'IMAGE';
}

function toItem(file: TempFile): MediaItem | undefined {
  switch (file.fileType) {
    case FileType.IMAGE:
      return addedFile('IMAGE', file);
    case FileType.VIDEO:
      return addedFile('VIDEO', file);
    case FileType.AUDIO:
      return { ...addedFile('AUDIO', file, TranslatedText.makeSingle(Locale.EN_US, file.name)), title: file.name };
    case FileType.BINARY:
      return undefined;
  }
}
