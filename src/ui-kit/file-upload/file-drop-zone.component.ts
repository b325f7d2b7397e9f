import { ChangeDetectionStrategy, Component, inject, input, output, signal } from '@angular/core';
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
    '(dragover)': 'over($event)',
    '(dragleave)': '$event.target === entered && isOver.set(false)',
    '(drop)': 'drop($event)',
  },
})
export class FileDropZoneComponent {
  /** Otherwise a dropped file does nothing. */
  readonly isEnabled = input(true);
  readonly fileDrop = output<readonly File[]>();

  protected readonly isOver = signal(false);
  /** The user drags something that belongs to the content. */
  protected isOwnDrag = false;
  protected entered?: EventTarget | null;

  constructor() {
    inject(FileDropGuard);
  }

  protected enter(event: DragEvent): void {
    if (!this.takes(event)) return;
    this.entered = event.target;
    this.isOver.set(true);
  }

  protected over(event: DragEvent): void {
    if (this.takes(event)) event.preventDefault(); // which takes the drop
  }

  protected drop(event: DragEvent): void {
    this.isOver.set(false);
    if (!hasFiles(event)) return;
    event.preventDefault();
    const files = [...event.dataTransfer!.files];
    if (files.length && this.takes(event)) this.fileDrop.emit(files);
  }

  private takes(event: DragEvent): boolean {
    return this.isEnabled() && !this.isOwnDrag && hasFiles(event);
  }
}

/** Links and texts can be dragged as well. */
function hasFiles({ dataTransfer }: DragEvent): boolean {
  return !!dataTransfer?.types.includes('Files');
}
