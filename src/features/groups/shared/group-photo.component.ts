import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatIcon } from '@angular/material/icon';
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
  imports: [FileFormControlComponent, MatIcon, ReactiveFormsModule],
  template: `
    <kiv-file-upload-lib-form-control
      label="Group photo"
      i18n-label="@@group_lib.photo"
      [options]="options"
      [placeholder]="placeholder"
      [formControl]="control()"
    />
    <ng-template #placeholder>
      <span class="empty">
        <mat-icon svgIcon="kiv-community-filled" />
        <span i18n="@@group_lib.photo.add">Add photo</span>
      </span>
    </ng-template>
  `,
  styles: `
    :host {
      --mv-upload-radius: 37px; /* as all pictures of groups */
      display: block;
      width: 128px;
    }

    .empty {
      display: grid;
      place-content: center;
      place-items: center;
      gap: var(--mv-1);
      height: 100%;
      border-radius: inherit;
      background: var(--mv-tint);
      color: var(--mv-on-tint);
      font: var(--mv-label);
    }

    mat-icon {
      width: 48px;
      height: 48px;
    }
  `,
})
export class GroupPhotoComponent {
  readonly control = input.required<FormControl<UploadedFile>>();

  protected readonly options = options;
}
