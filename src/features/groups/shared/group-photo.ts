import { MimeType } from '@core/values/mime-type';
import { TempFileType } from '@repositories/file/temp-file.api';
import type { UploadOptions } from '@ui-kit/file-upload/form-control.component';

/** How the photo of a group is uploaded. */
export const groupPhoto: UploadOptions = {
  tempFileType: TempFileType.GROUP_PHOTO,
  constraints: { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF] },
  isRound: true,
};
