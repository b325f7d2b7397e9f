import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import type { TempFile } from '../media/files';
import type { TempFileType } from './temp-file.api';
import { TempFileFacade, TempFileUploadProgress } from './temp-file.facade';

/** Has either `uploadProgress` or the other three. */
export interface UploadResult {
  readonly uploadProgress?: TempFileUploadProgress;
  readonly tempFileId?: string;
  readonly tempFileUrl?: string;
  readonly tempFile?: TempFile;
}

/** `TempFileFacade` for a picked file, for callers that keep the latest state of one upload. */
@Injectable({ providedIn: 'root' })
export class TempFileUploadService {
  private readonly tempFiles = inject(TempFileFacade);

  upload(file: File, tempFileType: TempFileType): Observable<UploadResult> {
    return this.tempFiles.save(file, tempFileType, file.name, file.size).pipe(
      map((upload) => {
        if (upload.inProgress) return { uploadProgress: upload };
        const { tempFile } = upload;
        return { tempFileId: tempFile.tempFileId, tempFileUrl: tempFile.url, tempFile };
      }),
    );
  }
}
