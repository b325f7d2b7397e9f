/*
 * Shows an upload control for each question and keeps the answers together as one form value.
 * Questions and value flow into the list that the template draws, and a change in a control flows
 * back through `put`, which replaces the whole collection. The list is computed anew on every such
 * change, so the file objects handed to the controls are reused to keep their identity.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { OrgProposalFileId, VendorAnswerFileId } from '@core/ids/org-ids';
import { TempFileType } from '@repositories/file/temp-file.api';
import { fileDescription } from '@repositories/media/files';
import { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import type { CustomFileField } from '@repositories/organization/custom-field/custom-field';
import type { CustomData } from '@repositories/organization/custom-field/custom-field.api';
import { CompositeControl, provideComposite } from '../controls/composite-control';
import { FileDownloadService } from '../file-transfer/file-download.service';
import { FileFormControlComponent, type UploadedFile } from '../file-upload/form-control.component';
import { RenderedMarkdownComponent } from '../markdown/rendered-markdown.component';

/**
 * Shared by all unanswered fields. A new empty object at each computation would look like another
 * value to `ngModel`, for instance when a neighbouring field is answered during an upload.
 */
const noFile: UploadedFile = {};

/** The files that organisers ask for in fields of their own. Those that are stored can be opened. */
@Component({
  selector: 'mv-custom-files',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FileFormControlComponent, FormsModule, RenderedMarkdownComponent],
  providers: provideComposite(() => CustomFilesComponent),
  template: `
    @for (place of places(); track place.field.customId) {
      <section>
        <p>{{ place.field.label }}</p>
        <kiv-file-upload-lib-form-control
          [label]="place.field.label"
          [options]="place.options"
          [open]="place.open"
          [ngModel]="place.file"
          (ngModelChange)="put(place.field, $event)"
        />
        @if (!place.field.description.isEmpty()) {
          <kiv-rendered-markdown [markdown]="place.field.description" />
        }
      </section>
    }
  `,
  styles: `
    :host,
    section {
      display: grid;
      gap: var(--mv-2);
    }

    p {
      margin: 0;
      color: var(--mv-ink);
      font: var(--mv-label);
    }

    kiv-rendered-markdown {
      color: var(--mv-muted);
      font: var(--mv-caption);
    }
  `,
})
export class CustomFilesComponent extends CompositeControl<CustomDataCollection> {
  readonly questions = input.required<readonly CustomFileField[]>();
  /** By which the file that answers a question is downloaded. A new record has none yet. */
  readonly fileId = input<(customId: string) => VendorAnswerFileId | OrgProposalFileId | undefined>(() => undefined);

  private readonly downloads = inject(FileDownloadService);
  /** A field that is given another object drops its running upload. */
  private readonly files = new WeakMap<CustomData, UploadedFile>();

  protected readonly places = computed(() =>
    this.questions().map((field) => {
      const answer = this.value()?.forField(field);
      // An answer with a `tempFileId` is a fresh upload and has no stored file to fetch, so `open`
      // stays undefined for it, as it does when the owner returns no id.
      const fileId = answer && !answer.tempFileId ? this.fileId()(field.customId) : undefined;
      // A field that lists no types leaves the key out instead of passing an empty list.
      const constraints = field.mimeTypes.length ? { mimeType: field.mimeTypes } : {};
      return {
        field,
        open: fileId && (() => void this.downloads.download(fileId)),
        options: { tempFileType: TempFileType.GENERIC, constraints },
        file: answer ? this.fileOf(answer) : noFile,
      };
    }),
  );

  protected put(field: CustomFileField, { id, fileInfo }: UploadedFile): void {
    const files = this.value() ?? CustomDataCollection.fromJson();
    // Needs both the id and the description. With `{}`, or with a description alone, the answer to
    // this field is taken out.
    this.replace(id && fileInfo ? files.with(field.makeTemp(fileInfo.name, id)) : files.without(field));
  }

  /**
   * Gives the same object for the same answer, however often `places` is computed. The weak keys
   * let an entry go once its answer is no longer in use.
   */
  private fileOf(answer: CustomData): UploadedFile {
    const file = this.files.get(answer) ?? { fileInfo: fileDescription({ name: answer.filename }, '') };
    this.files.set(answer, file);
    return file;
  }
}
