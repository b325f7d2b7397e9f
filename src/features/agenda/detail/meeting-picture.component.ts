/*
 * Shows the picture of a meeting, or a button to add one when there is none and the user may edit.
 * Nothing is saved here: a picked file goes from the hidden picker through `upload()` into
 * `uploads`, and the temporary id that comes back leaves in an ADD_PICTURE event. Removing emits
 * REMOVE_PICTURE. The parent does the saving and reports back through the inputs for the picture,
 * the saving state and the error.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ImageUrlService } from '@core/config/image-url.service';
import { MimeType } from '@core/values/mime-type';
import { TempFileType } from '@repositories/file/temp-file.api';
import { FilePickerComponent } from '@ui-kit/file-upload/file-picker.component';
import { UploadErrorsComponent } from '@ui-kit/file-upload/upload-errors.component';
import { Uploads } from '@ui-kit/file-upload/uploads';
import type { MeetingEvent } from './meeting-view';

/** The picture of a meeting, which its organiser can add and remove. */
@Component({
  selector: 'kiv-agenda-lib-event-detail-picture',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FilePickerComponent, MatButton, MatIcon, MatIconButton, UploadErrorsComponent],
  template: `
    @if (picture(); as picture) {
      <img alt="" [src]="images.resized(picture, 1200)" />
      @if (canEdit()) {
        <button
          matIconButton
          type="button"
          title="Remove picture"
          i18n-title="@@agenda_lib.detail.picture.remove"
          (click)="action.emit({ type: 'REMOVE_PICTURE' })"
        >
          <mat-icon svgIcon="kiv-delete" />
        </button>
      }
    } @else if (canEdit()) {
      <kiv-file-upload-lib-file-picker #picker hidden [constraints]="constraints" (filePicked)="upload($event)" />
      <button matButton="outlined" type="button" [attr.aria-busy]="isBusy()" (click)="picker.open()">
        <mat-icon svgIcon="kiv-picture" /><ng-container i18n="@@agenda_lib.detail.picture.add">Add picture</ng-container>
      </button>
    }
    <mv-upload-errors [uploads]="uploads" />
    @if (error()) {
      <p class="mv-error-note" role="alert">{{ error() }}</p>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }

    img {
      display: block;
      width: 100%;
      max-height: 320px;
      border-radius: var(--mv-picture-radius, var(--mv-r-m));
      background: var(--mv-well);
      object-fit: cover;
    }

    .mv-error-note {
      margin-top: var(--mv-2);
    }

    [matIconButton] {
      position: absolute;
      inset-block-start: var(--mv-2);
      inset-inline-end: var(--mv-2);
      background: var(--mv-sheet);
    }
  `,
})
export class MeetingPictureComponent {
  protected readonly images = inject(ImageUrlService);
  protected readonly uploads = new Uploads();

  /**
   * Undefined or an empty string counts as no picture and leads to the add button, provided
   * `canEdit` is true.
   */
  readonly picture = input<string>();
  readonly canEdit = input(false);
  /**
   * Has to come from the parent, because this component's own work ends once the event is emitted.
   */
  readonly isSaving = input(false);
  /** Why the last picture was not saved. */
  readonly error = input<string>();
  readonly action = output<MeetingEvent>();

  protected readonly constraints = { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF] };
  /**
   * Joins two phases: the file being uploaded, then the parent storing the result.
   */
  protected readonly isBusy = computed(() => this.isSaving() || this.uploads.running().length > 0);

  protected upload(files: readonly File[]): void {
    // The event is emitted from the callback, as the parent needs the temporary id rather than the
    // file itself.
    this.uploads.start(files, ({ tempFileId }) => this.action.emit({ type: 'ADD_PICTURE', tempFileId }), TempFileType.EVENT_PHOTO);
  }
}
