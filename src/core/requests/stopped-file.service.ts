import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { newHeartbeat } from '../push/channel.api';
import { HttpApiCallService } from './http-api-call.service';
import { connectionQuestion } from './lost-connection.service';
import { NetworkConnectionStatusChangeService } from './online.facade';
import { OutageError } from './outage';

/** The file did not arrive, although the backend answers other calls. */
export class FileStoppedError extends Error {
  constructor() {
    super(
      $localize`:@@file_lib.upload.stopped:The file did not get through, although you are connected. An ad blocker or your network may be stopping it.`,
    );
  }
}

/** Knows why an upload or a download got no answer: only another call tells whether the connection was lost. */
@Injectable({ providedIn: 'root' })
export class StoppedFileService {
  private readonly api = inject(HttpApiCallService);
  private readonly network = inject(NetworkConnectionStatusChangeService);

  /** Fails with a `FileStoppedError` in place of an `OutageError` that is none, and otherwise with the failure itself. */
  explain(failure: unknown): Observable<never> {
    if (!(failure instanceof OutageError) || !this.network.isOnline.value) throw failure;
    return this.api.post(connectionQuestion, newHeartbeat()).pipe(
      map((reply) => {
        throw !reply.success && reply.isOutage ? failure : new FileStoppedError();
      }),
    );
  }
}
