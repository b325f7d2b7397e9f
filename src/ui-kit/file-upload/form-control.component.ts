import { ChangeDetectionStrategy, Component, computed, forwardRef, inject, input, signal } from '@angular/core';
import { NG_VALIDATORS, NG_VALUE_ACCESSOR } from '@angular/forms';
import { MatIcon } from '@angular/material/icon';
import { FileType, mimeTypeInfo } from '@core/values/mime-type';
import type { TempFileType } from '@repositories/file/temp-file.api';
import type { FileDescription, TempFile } from '@repositories/media/files';
import { DeletionService } from '../dialogs/deletion.service';
import type { icons } from '../icons/icons';
import { FilePreviewComponent } from '../media/file-preview.component';
import { FileUploadComponent, type FileUploadState } from './file-upload.component';
import type { FileConstraints } from './file-upload-validation.service';
import { PreviewContainerComponent } from './preview-container.component';
import { UploadControl } from './upload-control';
import { UploadErrorsComponent } from './upload-errors.component';
import { Uploads } from './uploads';

/** Without `url` and `fileInfo`, there is no file, or the user has removed it. */
export interface UploadedFile {
  readonly url?: string;
  /** The id of a new temporary file. Absent for a stored file. */
  readonly id?: string;
  /** Not needed for a stored picture. */
  readonly fileInfo?: FileDescription | TempFile;
}

export interface UploadOptions {
  readonly tempFileType: TempFileType;
  readonly constraints?: FileConstraints;
  /** Makes of the file what is stored. */
  readonly prepare?: (file: File) => Promise<File>;
  /** For portraits. */
  readonly isRound?: boolean;
  /** The host saves each change at once. So a picture is removed only after a question. */
  readonly isSavedAtOnce?: boolean;
}

/** A form control over one uploaded picture or other file. */
@Component({
  selector: 'kiv-file-upload-lib-form-control',
  imports: [FilePreviewComponent, FileUploadComponent, MatIcon, PreviewContainerComponent, UploadErrorsComponent],
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => FileFormControlComponent), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => FileFormControlComponent), multi: true },
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <kiv-file-upload-lib-file-upload
      [inert]="isDisabled()"
      [label]="label()"
      [view]="{ upload: upload(), constraints: options().constraints }"
      [dropZone]="icon() ? portrait : undefined"
      [existingFile]="existing"
      (file)="start($event)"
    />
    <ng-template #portrait>
      <span class="portrait">
        <mat-icon [svgIcon]="icon()!" />
        <span i18n="@@group_lib.photo.add">Add photo</span>
      </span>
    </ng-template>
    <ng-template #existing let-file>
      <kiv-file-upload-lib-preview-container [class.opens]="open() && !isPicture(file)" (buttonClick)="remove()">
        @if (isPicture(file)) {
          <img alt="" [src]="file.url" />
        } @else if (file.fileInfo; as info) {
          <kiv-org-file-preview-icon [disabled]="!open()" [preview]="info" (previewClick)="open()!()" />
        }
      </kiv-file-upload-lib-preview-container>
    </ng-template>
    @if (saveHint(); as hint) {
      <p role="status">{{ hint }}</p>
    }
    <mv-upload-errors [uploads]="uploads" />
  `,
  styleUrl: './form-control.component.scss',
  host: { '[class.is-round]': 'options().isRound', '[class.is-file]': '!takesPictures()' },
})
export class FileFormControlComponent extends UploadControl<UploadedFile> {
  private readonly deletions = inject(DeletionService);

  readonly options = input.required<UploadOptions>();
  /** What is uploaded, for screen readers. */
  readonly label = input<string>();
  /** In place of a portrait that is missing. */
  readonly icon = input<keyof typeof icons>();

  /** Opens the stored file. Without it, the file is only named. */
  readonly open = input<() => void>();

  protected readonly uploads = new Uploads();
  protected readonly isIncomplete = this.uploads.isIncomplete;
  private readonly value = signal<UploadedFile>({});

  protected readonly takesPictures = computed(() =>
    this.options().constraints?.mimeType?.every((it) => mimeTypeInfo(it).mimeString.startsWith('image/')),
  );
  protected readonly upload = computed((): FileUploadState<UploadedFile> => {
    const [running] = this.uploads.running();
    if (running) return { state: 'IN_PROGRESS', progress: running.percent ?? NaN };
    const data = this.value();
    return data.url || data.fileInfo ? { state: 'EXISTING', data } : { state: 'EMPTY' };
  });

  protected show(value: UploadedFile | null): void {
    // The picture before can be saved while another one is uploaded.
    if (!this.options().isSavedAtOnce) this.uploads.abandon();
    this.value.set(value ?? {});
  }

  protected isPicture({ url, fileInfo }: UploadedFile): boolean {
    return !!url && (!fileInfo || fileInfo.fileType === FileType.IMAGE);
  }

  protected start(file: File): void {
    this.uploads.abandon();
    const done = (fileInfo: TempFile) => this.change({ url: fileInfo.url, id: fileInfo.tempFileId, fileInfo });
    const { tempFileType, prepare } = this.options();
    this.uploads.start([file], done, tempFileType, prepare);
  }

  protected async remove(): Promise<void> {
    const question = {
      title: $localize`:@@org_admin.pictures.remove.title:Delete this picture?`,
      text: $localize`:@@org_admin.lecture_form.delete.text:This cannot be undone.`,
    };
    if (!this.options().isSavedAtOnce || (await this.deletions.ask(question))) this.change({});
  }

  protected change(value: UploadedFile): void {
    this.value.set(value);
    this.onChange?.(value);
  }
}
