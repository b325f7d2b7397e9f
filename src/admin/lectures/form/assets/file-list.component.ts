import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { EditedFile } from '@repositories/lecture-form/edited-parts';
import { FileFormControlComponent, type UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { CompositeControl, provideComposite } from '../composite-control';
import type { UploadSlot } from './upload-slots';

/** The files of one kind, each with its own upload. After them is an empty place while there is room for another one. */
@Component({
  selector: 'mv-lecture-file-list',
  imports: [FileFormControlComponent, FormsModule],
  providers: provideComposite(() => FileListComponent),
  template: `
    @for (place of places(); track place) {
      <kiv-file-upload-lib-form-control
        [label]="slot().label"
        [options]="slot().options"
        [ngModel]="place"
        (ngModelChange)="put(place, $event)"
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

  /** A file that stays keeps its object, since writing to its field would end an upload that is to replace it. */
  private readonly filled = linkedSignal<readonly EditedFile[], readonly UploadedFile[]>({
    source: () => this.value() ?? [],
    computation: (files, previous) => files.map((file) => previous?.value.find((it) => it.fileInfo === file) ?? { fileInfo: file }),
  });
  private readonly empty = signal<UploadedFile>({});
  protected readonly places = computed(() => [...this.filled(), ...(this.filled().length < this.slot().limit ? [this.empty()] : [])]);

  protected put(place: UploadedFile, { fileInfo }: UploadedFile): void {
    const files = this.value() ?? [];
    const added = fileInfo ? [fileInfo] : [];
    if (place.fileInfo) return this.replace(files.flatMap((it) => (it === place.fileInfo ? added : [it])));
    this.empty.set({});
    this.replace([...files, ...added]);
  }
}
