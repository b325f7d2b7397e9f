import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { MimeType } from '@core/values/mime-type';
import { TempFileType } from '@repositories/file/temp-file.api';
import { FileFormControlComponent, type UploadedFile, type UploadOptions } from '@ui-kit/file-upload/form-control.component';

const options: UploadOptions = {
  tempFileType: TempFileType.GROUP_PHOTO,
  constraints: { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF] },
  isRound: true,
};

/** Uploads the photo of a group. */
@Component({
  selector: 'kiv-create-group-lib-photo-upload',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FileFormControlComponent, ReactiveFormsModule],
  template: `
    <kiv-file-upload-lib-form-control
      icon="kiv-community-filled"
      label="Group photo"
      i18n-label="@@group_lib.photo"
      [options]="options()"
      [formControl]="control()"
    />
  `,
  styles: `
    :host {
      --mv-upload-radius: 37px; /* as all pictures of groups */
      display: block;
      width: 128px;
    }
  `,
})
export class GroupPhotoComponent {
  readonly control = input.required<FormControl<UploadedFile>>();
  /** As in `UploadOptions`. */
  readonly isSavedAtOnce = input(false);

  protected readonly options = computed(() => ({ ...options, isSavedAtOnce: this.isSavedAtOnce() }));
}
