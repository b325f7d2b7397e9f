// Loaded only where the page names a Firebase project.
import { loggedInApp } from '@core/firebase/firebase-login';
import type { FirebaseConfig } from '@core/config/config.service';
import type { Jwt } from '@core/session/jwt';
import { SECOND } from '@core/time/time-units';
import { getStorage, ref, uploadBytesResumable } from 'firebase/storage';
import { from, Observable, switchMap } from 'rxjs';

/** How long Firebase tries again after a lost connection. It would be ten minutes. */
const LONGEST_RETRY = 5 * SECOND;

/** Emits how much is stored, from 0 to 1. */
export function firebaseUpload(project: FirebaseConfig, jwt: Jwt | undefined, path: string, blob: Blob): Observable<number> {
  return from(loggedInApp(project, jwt)).pipe(
    switchMap(
      (app) =>
        new Observable<number>((observer) => {
          const storage = getStorage(app);
          storage.maxUploadRetryTime = LONGEST_RETRY;
          const task = uploadBytesResumable(ref(storage, path), blob);
          task.on(
            'state_changed',
            ({ bytesTransferred, totalBytes }) => observer.next(bytesTransferred / totalBytes),
            (failure) => observer.error(failure),
            () => observer.complete(),
          );
          return () => task.cancel();
        }),
    ),
  );
}
