import { Injectable } from '@angular/core';
import { catchError, defer, map, Observable, of } from 'rxjs';

@Injectable({ providedIn: 'root' })
export class CameraService {
  /** Answers once, without asking the user for access. False where the browser lists no devices, as on a page without https. */
  readonly hasCamera: Observable<boolean> = defer(() => navigator.mediaDevices.enumerateDevices()).pipe(
    map((devices) => devices.some(({ kind }) => kind === 'videoinput')),
    catchError(() => of(false)),
  );
}
