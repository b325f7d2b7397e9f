import { ChangeDetectionStrategy, Component, inject, output, signal } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { FileDropGuard } from './file-drop-guard';

/**
 * Takes files that are dropped on its content. Hand them to the picker inside, which checks them:
 *
 *     <kiv-file-upload-lib-file-drop-zone (fileDrop)="picker.handle($event)">
 *       <kiv-file-upload-lib-file-picker #picker (filePicked)="upload($event)">…</kiv-file-upload-lib-file-picker>
 *     </kiv-file-upload-lib-file-drop-zone>
 */
@Component({
  selector: 'kiv-file-upload-lib-file-drop-zone',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    <ng-content />
    @if (isOver()) {
      <div class="overlay">
        <mat-icon svgIcon="kiv-upload" />
        <span i18n="@@file_upload_lib.drop_zone_label">Drop to upload your file here</span>
      </div>
    }
  `,
  styleUrl: './file-drop-zone.component.scss',
  host: {
    '(dragstart)': 'isOwnDrag = true',
    '(dragend)': 'isOwnDrag = false',
    '(dragenter)': 'enter($event)',
    '(dragover)': '$event.preventDefault()',
    '(dragleave)': '$event.target === entered && isOver.set(false)',
    '(drop)': 'drop($event)',
  },
})
export class FileDropZoneComponent {
  readonly fileDrop = output<readonly File[]>();

  protected readonly isOver = signal(false);
  /** The user drags something that belongs to the content. */
  protected isOwnDrag = false;
  protected entered?: EventTarget | null;

  constructor() {
    inject(FileDropGuard);
  }

  protected enter({ target }: DragEvent): void {
    if (this.isOwnDrag) return;
    this.entered = target;
    this.isOver.set(true);
  }

  protected drop(event: DragEvent): void {
    event.preventDefault();
    const files = [...(event.dataTransfer?.files ?? [])];
    this.isOver.set(false);
    if (files.length && !this.isOwnDrag) this.fileDrop.emit(files);
  }
}
