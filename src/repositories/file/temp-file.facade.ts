import { Injectable } from '@angular/core';
import { NEVER, Observable } from 'rxjs';
import type { TempFile } from '../media/files';
import type { TempFileType } from './temp-file.api';

export interface TempFileUploadProgress {
  readonly inProgress: true;
  readonly status: 'CREATING' | 'UPLOADING' | 'FINISHING';
  /** A whole number from 0 to 100. */
  readonly percent: number;
  /** Whether the percentage tells something; if not, show a spinner alone. */
  readonly isDeterminate: boolean;
}

export type TempFileUpload = TempFileUploadProgress | { readonly inProgress: false; readonly tempFile: TempFile };

/** Uploads files. The call that attaches one to a record takes its `tempFileId`. */
@Injectable({ providedIn: 'root' })
export class TempFileFacade {
  /**
   * Starts with the subscription; unsubscribing abandons the upload. Emits the progress, then the stored file, and completes. Fails
   * with an `Error` whose message can be shown to the user.
   */
  save(_blob: Blob, _tempFileType: TempFileType, _name: string, _size: number): Observable<TempFileUpload> {
    return NEVER;
  }
}
