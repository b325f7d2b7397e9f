import {
  afterRenderEffect,
  type AfterViewInit,
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  computed,
  forwardRef,
  inject,
  Injector,
  input,
  signal,
  untracked,
} from '@angular/core';
import { NG_VALIDATORS, NG_VALUE_ACCESSOR, type ValidationErrors, type Validator } from '@angular/forms';
import { MatIcon } from '@angular/material/icon';
import { FileType, mimeTypeInfo } from '@core/values/mime-type';
import type { TempFileType } from '@repositories/file/temp-file.api';
import type { FileDescription, TempFile } from '@repositories/media/files';
import { ValueAccessor, whenTouched } from '../controls/value-accessor';
import type { icons } from '../icons/icons';
import { FilePreviewComponent } from '../media/file-preview.component';
import { FileUploadComponent, type FileUploadState } from './file-upload.component';
import type { FileConstraints } from './file-upload-validation.service';
import { PreviewContainerComponent } from './preview-container.component';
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
  /** For portraits. */
  readonly isRound?: boolean;
}

/**
 * A form control over one uploaded picture or other file. It has the error `uploadInProgress` until the file is stored or removed, and says so to
 * those who want to save before.
 */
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
      <kiv-file-upload-lib-preview-container [class.opens]="open() && !isPicture(file)" (buttonClick)="change({})">
        @if (isPicture(file)) {
          <img alt="" [src]="file.url" />
        } @else if (file.fileInfo; as info) {
          <kiv-org-file-preview-icon [disabled]="!open()" [preview]="info" (previewClick)="open()!()" />
        }
      </kiv-file-upload-lib-preview-container>
    </ng-template>
    @if (isAwaited() && uploads.isIncomplete()) {
      <p role="status" i18n="@@edit_product_lib.uploading">You can save as soon as the files are uploaded.</p>
    }
    <mv-upload-errors [uploads]="uploads" />
  `,
  styleUrl: './form-control.component.scss',
  host: { '[class.is-round]': 'options().isRound', '[class.is-file]': '!takesPictures()' },
})
export class FileFormControlComponent extends ValueAccessor<UploadedFile> implements Validator, AfterViewInit {
  readonly options = input.required<UploadOptions>();
  /** What is uploaded, for screen readers. */
  readonly label = input<string>();
  /** In place of a portrait that is missing. */
  readonly icon = input<keyof typeof icons>();

  /** Opens the stored file. Without it, the file is only named. */
  readonly open = input<() => void>();

  protected readonly uploads = new Uploads();
  private readonly value = signal<UploadedFile>({});
  private readonly injector = inject(Injector);
  /** The user has tried to save the form. */
  protected readonly isAwaited = signal(false);

  protected readonly takesPictures = computed(() =>
    this.options().constraints?.mimeType?.every((it) => mimeTypeInfo(it).mimeString.startsWith('image/')),
  );
  protected readonly upload = computed((): FileUploadState<UploadedFile> => {
    const [running] = this.uploads.running();
    if (running) return { state: 'IN_PROGRESS', progress: running.percent ?? NaN };
    const data = this.value();
    return data.url || data.fileInfo ? { state: 'EXISTING', data } : { state: 'EMPTY' };
  });

  constructor() {
    super();
    const form = inject(ChangeDetectorRef);
    let wasIncomplete = false;
    // After rendering, because the form's own buttons depend on it, and were drawn before this control.
    afterRenderEffect(() => {
      const isIncomplete = this.uploads.isIncomplete();
      if (isIncomplete === wasIncomplete) return;
      wasIncomplete = isIncomplete;
      this.onValidatorChange?.();
      form.markForCheck();
    });
  }

  ngAfterViewInit(): void {
    whenTouched(this.injector).subscribe(() => this.isAwaited.set(true));
  }

  writeValue(value: UploadedFile | null): void {
    this.uploads.abandon();
    this.value.set(value ?? {});
  }

  validate(): ValidationErrors | null {
    // Hosts also write values in effects, which must not run again with each upload.
    return untracked(this.uploads.isIncomplete) ? { uploadInProgress: true } : null;
  }

  protected isPicture({ url, fileInfo }: UploadedFile): boolean {
    return !!url && (!fileInfo || fileInfo.fileType === FileType.IMAGE);
  }

  protected start(file: File): void {
    this.uploads.abandon();
    const done = (fileInfo: TempFile) => this.change({ url: fileInfo.url, id: fileInfo.tempFileId, fileInfo });
    this.uploads.start([file], done, this.options().tempFileType);
  }

  protected change(value: UploadedFile): void {
    this.value.set(value);
    this.onChange?.(value);
  }
}
