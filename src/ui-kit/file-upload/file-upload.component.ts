import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input, output, type TemplateRef } from '@angular/core';
import { UploadProgressComponent } from '../media/upload-progress.component';
import { FileDropZoneComponent } from './file-drop-zone.component';
import { FilePickerComponent } from './file-picker.component';
import type { FileConstraints } from './file-upload-validation.service';
import { PreviewPlaceholderComponent } from './preview-placeholder.component';

export type FileUploadState<Data = unknown> =
  | { readonly state: 'EMPTY' }
  /** `data` is the file that is there already, for the host's template. */
  | { readonly state: 'EXISTING'; readonly data: Data }
  /** In percent; NaN while nobody knows. */
  | { readonly state: 'IN_PROGRESS'; readonly progress: number }
  | { readonly state: 'NEW_PICK'; readonly data: Data; readonly blob: Blob };

/** A tile that takes one file, by click, key or drop. The host uploads it, and hands in how far it is. */
@Component({
  selector: 'kiv-file-upload-lib-file-upload',
  imports: [FileDropZoneComponent, FilePickerComponent, NgTemplateOutlet, PreviewPlaceholderComponent, UploadProgressComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <kiv-file-upload-lib-file-drop-zone (fileDrop)="picker.handle($event)">
      <kiv-file-upload-lib-file-picker #picker [constraints]="view().constraints" [label]="label()" (filePicked)="file.emit($event[0]!)">
        <div class="empty" [class.is-covered]="view().upload.state !== 'EMPTY'">
          <ng-container [ngTemplateOutlet]="dropZone() ?? placeholder" />
        </div>
      </kiv-file-upload-lib-file-picker>
      @if (existing(); as upload) {
        <div class="existing">
          <ng-container [ngTemplateOutlet]="existingFile() ?? null" [ngTemplateOutletContext]="{ $implicit: upload.data }" />
        </div>
      }
      @if (progress(); as upload) {
        <kiv-media-lib-gallery-spinner-preview class="mv-unsaved" [percent]="upload.percent" />
      }
    </kiv-file-upload-lib-file-drop-zone>
    <ng-template #placeholder><kiv-file-upload-lib-preview-placeholder /></ng-template>
  `,
  styleUrl: './file-upload.component.scss',
})
export class FileUploadComponent<Data> {
  readonly view = input.required<{ readonly upload: FileUploadState<Data>; readonly constraints?: FileConstraints }>();
  /** Shown without a file. */
  readonly dropZone = input<TemplateRef<unknown>>();
  /** Shows the file, whose `data` is the implicit value. Its buttons can be clicked; a click beside them picks another file. */
  readonly existingFile = input<TemplateRef<{ readonly $implicit: Data }>>();
  /** What is uploaded, for screen readers. */
  readonly label = input<string>();
  readonly file = output<File>();

  protected readonly existing = computed(() => {
    const { upload } = this.view();
    return 'data' in upload ? upload : undefined;
  });
  protected readonly progress = computed(() => {
    const { upload } = this.view();
    return upload.state === 'IN_PROGRESS' ? { percent: Number.isNaN(upload.progress) ? undefined : upload.progress } : undefined;
  });
}
