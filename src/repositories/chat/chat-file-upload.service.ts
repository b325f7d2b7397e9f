import { inject, Injectable } from '@angular/core';
import { resizePicture } from '@core/files/resize-picture';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { concatMap, defer, from, map, type Observable, of, scan, switchMap } from 'rxjs';
import { tempFileApi, TempFileType } from '../file/temp-file.api';
import { successOf, TempFileFacade } from '../file/temp-file.facade';
import type { ChatFilePick, ChatUploadFile, ChatUploadFilesModel } from './chat-upload-files';

/** Stores the files that are sent in chats. */
@Injectable({ providedIn: 'root' })
export class ChatFileUploadService {
  private readonly http = inject(HttpApiCallService);
  private readonly tempFiles = inject(TempFileFacade);

  /**
   * Stores the files that are not stored yet, one after the other. Emits their progress, and completes when all are stored. Unsubscribing
   * abandons the upload. Fails with an `Error` whose message can be shown to the user.
   */
  store(files: ChatUploadFilesModel): Observable<ChatUploadFilesModel> {
    return from(files.files.filter(({ file }) => !file)).pipe(
      concatMap(({ pick }) => this.storeOne(pick).pipe(map((changes) => ({ pick, changes })))),
      scan((current, { pick, changes }) => current.with(pick, changes), files),
    );
  }

  private storeOne({ blob, filename, isOriginal }: ChatFilePick): Observable<Partial<ChatUploadFile>> {
    return defer(() => (isOriginal ? of({ blob, filename }) : resizePicture(blob, filename))).pipe(
      switchMap((sent) => this.tempFiles.save(sent.blob, TempFileType.GENERIC, sent.filename, sent.blob.size, isOriginal)),
      concatMap((upload) =>
        upload.inProgress ? of({ percent: upload.percent }) : this.add(upload.tempFile.tempFileId, upload.tempFile.name, isOriginal),
      ),
    );
  }

  private add(tempFileId: string, name: string, isOriginal: boolean): Observable<Partial<ChatUploadFile>> {
    return this.http
      .post(tempFileApi.add, { tempFileType: TempFileType.toJson(TempFileType.GENERIC), tempFileId, name, isOriginal })
      .pipe(map((reply) => ({ percent: 100, file: successOf(reply).file })));
  }
}
