import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { plainlyNamed } from '@core/files/file-name';
import { log } from '@core/log/logger';
import { mimeTypeInfo } from '@core/values/mime-type';
import { type FileConstraints, FileUploadValidationService } from './file-upload-validation.service';

/**
 * Lets the user pick files by a click anywhere on its content, which also names it for screen readers:
 *
 *     <kiv-file-upload-lib-file-picker [constraints]="{ mimeType: [MimeType.PDF] }" (filePicked)="upload($event[0])">
 *       <mat-icon svgIcon="kiv-upload" /> Programme as a PDF
 *     </kiv-file-upload-lib-file-picker>
 *
 * A button of your own can open it instead: give the picker the attribute `hidden`, and call `open()`.
 */
@Component({
  selector: 'kiv-file-upload-lib-file-picker',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <label>
      <ng-content />
      <input
        #field
        type="file"
        title=""
        [accept]="acceptText()"
        [multiple]="multiple()"
        [attr.capture]="capture()"
        [attr.aria-label]="label()"
        (change)="pick($event)"
        (cancel)="fileCanceled.emit()"
      />
    </label>
  `,
  styleUrl: './file-picker.component.scss',
})
export class FilePickerComponent {
  private readonly validation = inject(FileUploadValidationService);
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  /** Phones open their camera; with "user", the one that faces the user. */
  readonly capture = input<string>();
  readonly multiple = input(false, { transform: booleanAttribute });
  /** What the system's dialog offers, where `constraints` name no types. */
  readonly accept = input('');
  readonly constraints = input<FileConstraints>();
  /** For screen readers, if the content does not say what is picked. */
  readonly label = input<string>();
  /** Only files that may be uploaded. The user is told why others may not. */
  readonly filePicked = output<readonly File[]>();
  /** The user has picked nothing, or nothing that may be uploaded. */
  readonly fileCanceled = output();

  protected readonly acceptText = computed(
    () =>
      this.constraints()
        ?.mimeType?.flatMap((it) => {
          const { mimeString, extensions } = mimeTypeInfo(it);
          return [mimeString, ...extensions.map((extension) => `.${extension}`)];
        })
        .join() ?? this.accept(),
  );

  open(): void {
    this.field().nativeElement.click();
  }

  /** Checks files as if they had been picked. Call it with those that were dropped. */
  async handle(files: readonly File[]): Promise<void> {
    const usable = await this.validation.usable(files.map(plainlyNamed), this.constraints() ?? {}, !this.multiple());
    if (usable.length) return this.filePicked.emit(usable);
    if (files.length) log.debug('Cannot upload:', files.map(({ type }) => type || 'unknown type').join());
    this.fileCanceled.emit();
  }

  protected pick(event: Event): void {
    event.stopPropagation();
    const field = event.target as HTMLInputElement;
    const files = [...(field.files ?? [])];
    field.value = ''; // so that the same file can be picked again
    void this.handle(files);
  }
}
