/*
 * Draws a dashed frame with an icon and an invitation, which leaves out dragging on phones. It
 * handles no clicks itself: `FileUploadComponent` puts it inside the picker's label when no
 * `dropZone` is given, so a click on it opens the file dialog.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { DeviceDetectService } from '@core/config/device-detect.service';

/** An upload tile without a file. */
@Component({
  selector: 'kiv-file-upload-lib-preview-placeholder',
  imports: [MatIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <mat-icon svgIcon="kiv-upload" />
    @if (isPhone) {
      <span i18n="@@file_upload_lib.placeholder.tap">Tap to choose a file</span>
    } @else {
      <span i18n="@@file_upload_lib.placeholder.click_or_drag">Drag and drop here or click to browse</span>
    }
  `,
  styles: `
    :host {
      display: grid;
      place-content: center;
      place-items: center;
      gap: var(--mv-1);
      box-sizing: border-box;
      height: 100%;
      padding: var(--mv-2);
      border: 1px dashed var(--mv-control-line);
      border-radius: inherit;
      color: var(--mv-muted);
      font: var(--mv-caption);
      text-align: center;
    }

    mat-icon {
      color: var(--mv-accent);
    }
  `,
})
export class PreviewPlaceholderComponent {
  /**
   * Read once, on creation. The template tests it without calling it, so it has to be a plain
   * value; a signal would count as true everywhere.
   */
  protected readonly isPhone = inject(DeviceDetectService).isPhone;
}
