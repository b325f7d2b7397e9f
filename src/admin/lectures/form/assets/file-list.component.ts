/*
 * Edits the files of one slot as a form value, with an upload control for each file and an empty
 * one while the limit leaves room. The value is a plain list of files; `filled` wraps each of them
 * for its upload control, and `places` adds the empty one and the way to open each file. Whatever
 * an upload control reports goes through `put`, which builds a new list from the current value and
 * passes it to `replace`. The wrapper objects matter by identity, because the template tracks its
 * controls by them.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { OrgFileId } from '@core/ids/org-ids';
import type { EditedFile } from '@repositories/lecture-form/edited-parts';
import { FileDownloadService } from '@ui-kit/file-transfer/file-download.service';
import { FileFormControlComponent, type UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { CompositeControl, provideComposite } from '@ui-kit/controls/composite-control';
import type { UploadSlot } from './upload-slots';

/** The files of one kind, each with its own upload, and to be opened. After them is an empty place while there is room for another one. */
@Component({
  selector: 'mv-lecture-file-list',
  imports: [FileFormControlComponent, FormsModule],
  providers: provideComposite(() => FileListComponent),
  template: `
    @for (place of places(); track place.file) {
      <kiv-file-upload-lib-form-control
        [label]="slot().label"
        [options]="slot().options"
        [open]="place.open"
        [ngModel]="place.file"
        (ngModelChange)="put(place.file, $event)"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FileListComponent extends CompositeControl<readonly EditedFile[]> {
  readonly slot = input.required<UploadSlot>();
  readonly orgId = input.required<string>();

  private readonly downloads = inject(FileDownloadService);

  /** A file that stays keeps its object, since writing to its field would end an upload that is to replace it. */
  private readonly filled = linkedSignal<readonly EditedFile[], readonly UploadedFile[]>({
    source: () => this.value() ?? [],
    // Wrappers are found by the identity of their file: when the value goes from [a, b] to [a, c],
    // the one of a is reused and c gets a new one.
    computation: (files, previous) => files.map((file) => previous?.value.find((it) => it.fileInfo === file) ?? { fileInfo: file }),
  });
  /**
   * Held in a signal so that a new object can take its place, which makes the template create a
   * fresh upload control.
   */
  private readonly empty = signal<UploadedFile>({});
  protected readonly places = computed(() => {
    const files = this.filled();
    // With a limit of 10, three files give four places and ten files give ten. Files beyond the
    // limit are still shown, just without an empty place.
    return [...files, ...(files.length < this.slot().limit ? [this.empty()] : [])].map((file) => ({ file, open: this.opener(file) }));
  });

  /**
   * Handles adding, replacing and removing alike: a filled place swaps its file where it stands
   * or, without a new one, drops it, while the empty place appends.
   */
  protected put(place: UploadedFile, { fileInfo }: UploadedFile): void {
    const files = this.value() ?? [];
    const added = fileInfo ? [fileInfo] : [];
    if (place.fileInfo) return this.replace(files.flatMap((it) => (it === place.fileInfo ? added : [it])));
    // Without a new object here, the control that has just taken a file would stay on as the next
    // empty place.
    this.empty.set({});
    this.replace([...files, ...added]);
  }

  private opener({ fileInfo: file }: UploadedFile): (() => void) | undefined {
    if (!file) return undefined;
    // A file with an id is downloaded by that id within the organisation, any other by its name
    // and url. One without a url gets no function to open it.
    if ('fileId' in file) return () => void this.downloads.download(OrgFileId.make(this.orgId(), file.fileId));
    const { name, url } = file;
    return url ? () => void this.downloads.downloadUpload({ name, url }) : undefined;
  }
}
