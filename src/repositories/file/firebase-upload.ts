// Loaded only where the page names a Firebase project.
import { loggedInApp } from '@core/firebase/firebase-login';
import type { FirebaseConfig } from '@core/config/config.service';
import type { Jwt } from '@core/session/jwt';
import { getStorage, ref, uploadBytesResumable } from 'firebase/storage';
import { from, Observable, switchMap } from 'rxjs';

/** Emits how much is stored, from 0 to 1. */
export function firebaseUpload(project: FirebaseConfig, jwt: Jwt | undefined, path: string, blob: Blob): Observable<number> {
  return from(loggedInApp(project, jwt)).pipe(
    switchMap(
      (app) =>
        new Observable<number>((observer) => {
          const task = uploadBytesResumable(ref(getStorage(app), path), blob);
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
