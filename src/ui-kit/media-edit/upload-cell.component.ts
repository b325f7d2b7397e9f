/*
 * Files reach this cell by two routes that meet in one picker: picking them there, or dropping
 * them on the zone around it, whose event is handed to the picker's `handle`. Whatever the picker
 * then emits leaves unchanged as `filePicked`. The cell stores nothing and checks nothing itself;
 * the constraints are only passed down to the picker.
 */
import { ChangeDetectionStrategy, Component, input, output, viewChild } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { FileDropZoneComponent } from '../file-upload/file-drop-zone.component';
import { FilePickerComponent } from '../file-upload/file-picker.component';
import type { FileConstraints } from '../file-upload/file-upload-validation.service';

/** The last cell of an edited gallery or list, which takes new files. */
@Component({
  selector: 'mv-upload-cell',
  imports: [FileDropZoneComponent, FilePickerComponent, MatIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'mv-passing' }, // what has been picked shows beside it, and counts as unsaved until it is stored
  template: `
    <kiv-file-upload-lib-file-drop-zone (fileDrop)="picker.handle($event)">
      <kiv-file-upload-lib-file-picker #picker multiple [constraints]="constraints()" (filePicked)="filePicked.emit($event)">
        <div class="face">
          <mat-icon svgIcon="kiv-symbol-plus" />
          {{ label() }}
        </div>
      </kiv-file-upload-lib-file-picker>
    </kiv-file-upload-lib-file-drop-zone>
  `,
  styles: `
    :host,
    kiv-file-upload-lib-file-drop-zone,
    kiv-file-upload-lib-file-picker {
      display: block;
      height: 100%;
      border-radius: var(--mv-r-m);
    }

    .face {
      display: grid;
      place-content: center;
      place-items: center;
      gap: var(--mv-1);
      box-sizing: border-box;
      height: 100%;
      padding: var(--mv-2);
      border: 1px dashed var(--mv-control-line);
      border-radius: inherit;
      color: var(--mv-accent);
      font: var(--mv-label);
      text-align: center;
      transition: background-color var(--mv-fast);
    }

    kiv-file-upload-lib-file-picker:hover .face {
      background: var(--mv-hover);
    }
  `,
})
export class UploadCellComponent {
  readonly label = input.required<string>();
  readonly constraints = input.required<FileConstraints>();
  readonly filePicked = output<readonly File[]>();

  /**
   * Required queries throw when they are read before the view exists. The picker stands in no
   * condition block, so it is there from the first rendering on.
   */
  private readonly picker = viewChild.required(FilePickerComponent);

  /**
   * Lets a parent hand over files that it got in some other way, on the same route as dropped
   * ones. Call it only once the cell has been rendered. The result of the picker is discarded, so
   * a caller cannot wait for it here.
   */
  handle(files: readonly File[]): void {
    void this.picker().handle(files);
  }
}
