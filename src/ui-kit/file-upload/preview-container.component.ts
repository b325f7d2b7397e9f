/*
 * Frames whatever content is projected into it and adds a hint, a label and a remove button. The
 * button stops its click from reaching the elements around it, then emits `buttonClick`; nothing
 * is removed here.
 */
import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';

/** The file in an upload tile, with a button that removes it. */
@Component({
  selector: 'kiv-file-upload-lib-preview-container',
  imports: [MatIcon, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ng-content />
    <div class="hint" aria-hidden="true">
      <mat-icon svgIcon="kiv-upload" />
      <span i18n="@@file_upload__lib.drag_drop_click">Drag and drop here or click to browse</span>
    </div>
    <span class="change" aria-hidden="true" i18n="@@file_upload_lib.change">Change</span>
    <button
      matIconButton
      type="button"
      aria-label="Remove file"
      i18n-aria-label="@@file_upload_lib.remove"
      (click)="$event.stopPropagation(); buttonClick.emit()"
    >
      <mat-icon svgIcon="kiv-close" />
    </button>
  `,
  styleUrl: './preview-container.component.scss',
})
export class PreviewContainerComponent {
  /**
   * Carries no value. `FileFormControlComponent` answers it with `remove()`, which asks the user
   * first only where changes are saved at once.
   */
  readonly buttonClick = output();
}
