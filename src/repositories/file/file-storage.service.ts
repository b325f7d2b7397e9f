import { HttpClient, HttpContext, HttpEventType } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { AbsoluteUrlService } from '@core/config/absolute-url.service';
import { FirebaseConfigService } from '@core/config/firebase-config.service';
import { log } from '@core/log/logger';
import { CALL } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { isOutage, OutageError } from '@core/requests/outage';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { SECOND } from '@core/time/time-units';
import {
  catchError,
  defer,
  EMPTY,
  filter,
  from,
  map,
  mergeMap,
  Observable,
  skip,
  Subject,
  switchMap,
  takeUntil,
  tap,
  throwError,
  timeout,
  TimeoutError,
} from 'rxjs';
import { FinishTempFileReason } from './temp-file.api';

/** More would keep the browser's few connections from the backend's calls. */
const MOST_AT_ONCE = 3;
/** An upload that makes no progress for this long has lost its connection. */
const LONGEST_PAUSE = 30 * SECOND;

export const uploadFailed = $localize`:@@file_lib.upload.failed:The file could not be uploaded. If this happens again, log out and log in again.`;
export const fileTooLarge = $localize`:@@file_lib.upload.too_large:This file is too large.`;

/** Keeps uploaded files: Firebase where the page names a project, else the backend itself. */
@Injectable({ providedIn: 'root' })
export class FileStorageService {
  private readonly http = inject(HttpClient);
  private readonly project = inject(FirebaseConfigService).config;
  private readonly session = inject(AuthPersistenceService);
  private readonly absoluteUrl = inject(AbsoluteUrlService);
  private readonly online = inject(OnlineFacade);
  private readonly queue = new Subject<Observable<unknown>>();

  constructor() {
    this.queue.pipe(mergeMap((upload) => upload, MOST_AT_ONCE)).subscribe();
  }

  /**
   * Emits how much of the file is stored, from 0 to 1, and completes when all of it is. Unsubscribing abandons the upload. Fails with an
   * `Error` whose message can be shown to the user: an `OutageError` if the connection was lost.
   */
  put(path: string, blob: Blob): Observable<number> {
    return new Observable((observer) => {
      const abandoned = new Subject<void>();
      const upload = defer(() => (observer.closed ? EMPTY : this.upload(path, blob)));
      this.queue.next(
        upload.pipe(
          tap(observer),
          takeUntil(abandoned),
          catchError(() => EMPTY),
        ),
      );
      return () => abandoned.next();
    });
  }

  private upload(path: string, blob: Blob): Observable<number> {
    const disconnected = this.online.isOnline.pipe(
      skip(1),
      filter((isOnline) => !isOnline),
      switchMap(() => throwError(() => new TimeoutError())),
    );
    return (this.project ? this.putIntoFirebase(path, blob) : this.putIntoBackend(path, blob)).pipe(
      timeout({ each: LONGEST_PAUSE }),
      takeUntil(disconnected),
      catchError((failure) => {
        log.error('upload failed:', failure.code ?? failure.status ?? failure.name);
        return throwError(() => explained(failure));
      }),
    );
  }

  private putIntoFirebase(path: string, blob: Blob): Observable<number> {
    return from(import('./firebase-upload')).pipe(
      switchMap(({ firebaseUpload }) => firebaseUpload(this.project!, this.session.getAuth(), path, blob)),
    );
  }

  private putIntoBackend(path: string, body: Blob): Observable<number> {
    const headers = {
      'Content-Type': body.type || 'application/octet-stream',
      Authorization: `Bearer ${this.session.getAuth()?.encoded}`,
    };
    const context = new HttpContext().set(CALL, { log: 'Upload file' });
    return this.http
      .put(this.absoluteUrl.uriFor(`/storage/${path}`), body, { headers, context, reportProgress: true, observe: 'events' })
      .pipe(
        filter((event) => event.type === HttpEventType.UploadProgress),
        map(({ loaded }) => loaded / body.size),
      );
  }
}

/** `failure` is from Firebase (with a code), an answer of the backend (with a status), or ours. */
function explained(failure: { readonly code?: string; readonly status?: number; readonly error?: { readonly message?: string } }): Error {
  const isDisconnected = failure instanceof TimeoutError || isOutage(failure.status) || /network|retry-limit/.test(failure.code ?? '');
  if (isDisconnected) return new OutageError();
  // From a web server in front of the backend.
  if (failure.status === 413) return new Error(fileTooLarge, { cause: FinishTempFileReason.FILE_TOO_LARGE });
  return new Error(failure.error?.message ?? uploadFailed);
}
