import { inject, Injectable } from '@angular/core';
import { plainFileName } from '@core/files/file-name';
import { withoutPlace } from '@core/files/without-place';
import type { Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OutageError } from '@core/requests/outage';
import { StoppedFileService } from '@core/requests/stopped-file.service';
import { FileType, MimeType } from '@core/values/mime-type';
import { catchError, concat, defer, map, type Observable, of, startWith, switchMap } from 'rxjs';
import type { TempFile } from '../media/files';
import { fileAddress } from '../json-fields';
import { FileStorageService, fileTooLarge, uploadFailed } from './file-storage.service';
import { FinishTempFileReason, tempFileApi, TempFileType } from './temp-file.api';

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
  private readonly api = inject(HttpApiCallService);
  private readonly storage = inject(FileStorageService);
  private readonly stopped = inject(StoppedFileService);

  /**
   * Starts with the subscription; unsubscribing abandons the upload. Emits the progress, then the stored file, and completes. Fails
   * with an `Error` whose message can be shown to the user, and whose cause is the reason of a refusal. A JPEG is stored without the place
   * where it was taken, unless the user wants to send the original.
   */
  save(blob: Blob, tempFileType: TempFileType, name: string, size: number, isOriginal = false): Observable<TempFileUpload> {
    const kind = { tempFileType: TempFileType.toJson(tempFileType) };
    const sent = isOriginal || blob.type !== 'image/jpeg' ? of(blob) : defer(() => withoutPlace(blob));
    const create = this.api.post(tempFileApi.create, kind).pipe(map(successOf));
    return create.pipe(
      switchMap(({ tempFileId, filename }) =>
        concat(
          sent.pipe(
            switchMap((it) => this.storage.put(filename, it)),
            catchError((failure) => this.stopped.explain(failure)),
            startWith(0),
            map(uploading),
          ),
          of(progress('FINISHING', 100)),
          this.api.post(tempFileApi.finish, { ...kind, tempFileId }).pipe(
            map(successOf),
            map(({ url, mimeType, fileType }): TempFileUpload => {
              const stored = {
                fileType: FileType.fromJsonOr(fileType, FileType.BINARY),
                mimeType: MimeType.fromJsonOr(mimeType, undefined),
              };
              return {
                inProgress: false,
                tempFile: { ...stored, tempFileId, tempFileType, name: plainFileName(name), size, url: fileAddress(url) },
              };
            }),
          ),
        ),
      ),
      startWith(progress('CREATING', 0)),
    );
  }
}

function progress(status: TempFileUploadProgress['status'], percent: number): TempFileUpload {
  return { inProgress: true, status, percent, isDeterminate: status === 'UPLOADING' };
}

/** Creating the record counts as 5 %. An empty file has no fraction. */
function uploading(fraction: number): TempFileUpload {
  return progress('UPLOADING', Math.round(95 * (fraction || 0) + 5));
}

/** Throws an `Error` whose message can be shown to the user. */
export function successOf<T>(reply: Reply<T, string>): T {
  if (reply.success) return reply;
  throw reply.isOutage ? new OutageError() : new Error(explain(reply), { cause: reply.reason });
}

function explain({ reason, message }: { readonly reason?: string; readonly message?: string }): string {
  switch (reason) {
    case FinishTempFileReason.EMPTY_FILE:
      return $localize`:@@file_lib.upload.empty:This file is empty.`;
    case FinishTempFileReason.FILE_TOO_LARGE:
      return fileTooLarge;
    case FinishTempFileReason.INVALID_FILE_TYPE:
      return $localize`:@@file_lib.upload.invalid_type:This file is damaged, or of another type than its name says.`;
    default:
      return message ?? uploadFailed;
  }
}
