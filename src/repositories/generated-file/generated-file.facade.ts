import { inject, Injectable } from '@angular/core';
import { plainFileName } from '@core/files/file-name';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { FailedReadsService } from '@core/requests/failed-reads.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { followMutation } from '@core/store/mutation';
import { BehaviorSubject, distinctUntilChanged, firstValueFrom, map, type Observable, Subject, switchMap } from 'rxjs';
import { type SignedFile, signedFile, signedUrlError } from '../file/signed-url.service';
import { generatedFileApi, type GeneratedFileJson, GeneratedFileState } from './generated-file.api';

const { IN_PROGRESS, FETCHED, FAILED } = GeneratedFileState;

export interface GeneratedFile {
  readonly fileId: string;
  readonly name: string;
  readonly state: GeneratedFileState;
}

/** The exports that the backend makes for the user in the background. */
@Injectable({ providedIn: 'root' })
export class GeneratedFileFacade {
  private readonly http = inject(HttpApiCallService);
  private readonly files = new BehaviorSubject<readonly GeneratedFile[]>([]);
  private readonly reads = new Subject<void>();

  /** Those that are being made, or that the user has not fetched yet. */
  readonly active: Observable<readonly GeneratedFile[]> = this.files.pipe(map((all) => all.filter(({ state }) => state !== FETCHED)));
  /** A file is being made. */
  readonly isActive: Observable<boolean> = this.files.pipe(map(isAnyInProgress), distinctUntilChanged());

  constructor() {
    const failedReads = inject(FailedReadsService);
    const read = () => this.http.post(generatedFileApi.list, { cursor: null, limit: 50 });
    // A newer read replaces one that is running: its answer could lack a file that was asked for since.
    this.reads
      .pipe(switchMap(() => failedReads.untilAnswered(read)))
      .subscribe((reply) => reply.success && this.files.next(reply.generatedFiles.map(fromJson)));
    inject(IncomingMessageService).on(MessageType.GENERATED_FILE_CHANGE, () => this.reload());
    inject(OnlineFacade).connectedAt.subscribe(() => isAnyInProgress(this.files.value) && this.reload());
  }

  /** Reads the list of the latest files again. */
  reload(): void {
    this.reads.next();
  }

  /** Has the backend make a spreadsheet. */
  generate(kind: 'speakerCsv' | 'lectureCsv' | 'vendorCsv' | 'productCsv', orgId: string, format: SpreadsheetFormat) {
    const request = { orgId, spreadsheetFormat: SpreadsheetFormat.toJson(format) };
    return followMutation(this.http.post(generatedFileApi[kind], request), ({ generatedFile }) => {
      this.files.next([fromJson(generatedFile), ...this.files.value]);
      this.reload();
    });
  }

  /** An address that works now. Rejects with an `Error` whose message can be shown to the user. */
  async signedUrl(fileId: string): Promise<SignedFile> {
    const reply = await firstValueFrom(this.http.post(generatedFileApi.fileUrl, { fileId }));
    if (reply.success) return signedFile(reply);
    throw signedUrlError(reply);
  }
}

function isAnyInProgress(files: readonly GeneratedFile[]): boolean {
  return files.some(({ state }) => state === IN_PROGRESS);
}

function fromJson({ tempFileId, filename, state }: GeneratedFileJson): GeneratedFile {
  return { fileId: tempFileId, name: plainFileName(filename), state: GeneratedFileState.fromJsonOr(state, FAILED) };
}
