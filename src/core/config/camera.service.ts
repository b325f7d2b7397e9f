import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, catchError, defer, distinctUntilChanged, map, Observable, of, repeat, startWith, switchMap, timer } from 'rxjs';
import { log } from '../log/logger';
import { NativeCameraAuthorizationService } from '../phone-shell/native-camera-authorization.service';
import { NativeReadyService } from '../phone-shell/native-ready.service';
import { PermissionStatus } from '../phone-shell/permission-status';

export interface Camera {
  readonly deviceId: string;
  /** Empty until the user has allowed a camera. */
  readonly label: string;
}

/** Why there is no picture. Browsers give pages without https no camera. */
export type CameraFault = 'REFUSED' | 'NO_CAMERA' | 'IN_USE' | 'INSECURE_PAGE';

const REFRESH_MS = 3_000;
const REOPEN_MS = 1_000;

/** The device's cameras. The one that the user has chosen stays chosen until the page is left. */
@Injectable({ providedIn: 'root' })
export class CameraService {
  private readonly native = inject(NativeReadyService);
  private readonly authorization = inject(NativeCameraAuthorizationService);
  private readonly chosen = new BehaviorSubject<string | undefined>(undefined);

  /** Answers once, without asking the user for access. False where the browser lists no devices, as on a page without https. */
  readonly hasCamera: Observable<boolean> = defer(listCameras).pipe(
    map((cameras) => cameras.length > 0),
    catchError(() => of(false)),
  );

  /** Emits at once, and when the list changes. */
  readonly cameras: Observable<readonly Camera[]> = timer(0, REFRESH_MS).pipe(
    switchMap(() => defer(listCameras).pipe(catchError(() => of([])))),
    distinctUntilChanged((a, b) => JSON.stringify(a) === JSON.stringify(b)),
  );

  /**
   * Asks the user for access and runs the chosen camera, else the one at the back, until nobody is subscribed any more. Emits its picture, or
   * why there is none; undefined while a camera starts.
   */
  readonly picture = this.run('environment');

  /** Like `picture`, but the camera that faces the user comes first. */
  readonly selfie = this.run('user');

  choose({ deviceId }: Camera): void {
    this.chosen.next(deviceId);
  }

  /** Starts the camera of `picture` or `selfie` again. */
  tryAgain(): void {
    this.chosen.next(this.chosen.value);
  }

  private run(facingMode: string): Observable<MediaStream | CameraFault | undefined> {
    return this.chosen.pipe(switchMap((deviceId) => this.open(facingMode, deviceId).pipe(startWith(undefined))));
  }

  private open(facingMode: string, deviceId?: string): Observable<MediaStream | CameraFault> {
    return new Observable<MediaStream | CameraFault>((subscriber) => {
      let tracks: readonly MediaStreamTrack[] = [];
      const release = () => tracks.forEach((track) => track.stop());
      this.start(facingMode, deviceId).then(
        (stream) => {
          tracks = stream.getTracks();
          if (subscriber.closed) release();
          // The camera was unplugged, or the user has withdrawn the access.
          tracks[0]?.addEventListener('ended', () => subscriber.complete());
          subscriber.next(stream);
        },
        (error) => subscriber.next(faultOf(error)),
      );
      return release;
    }).pipe(repeat({ delay: REOPEN_MS }));
  }

  private async start(facingMode: string, deviceId?: string): Promise<MediaStream> {
    if (this.native.isAvailable && (await this.authorization.requestCameraAuthorization()) !== PermissionStatus.GRANTED)
      throw new DOMException('', 'NotAllowedError');
    const isThere = !!deviceId && (await listCameras()).some((camera) => camera.deviceId === deviceId);
    const choice = isThere ? { deviceId: { exact: deviceId } } : { facingMode };
    return navigator.mediaDevices.getUserMedia({ video: { ...choice, width: { ideal: 1280 }, height: { ideal: 720 } } });
  }
}

async function listCameras(): Promise<readonly Camera[]> {
  const devices = await navigator.mediaDevices.enumerateDevices();
  return devices.filter(({ kind }) => kind === 'videoinput').map(({ deviceId, label }) => ({ deviceId, label }));
}

function faultOf(error: unknown): CameraFault {
  const { name } = error as Error;
  log.warn('no camera:', name);
  if (!isSecureContext) return 'INSECURE_PAGE';
  if (name === 'NotAllowedError') return 'REFUSED';
  return name === 'NotFoundError' || name === 'OverconstrainedError' ? 'NO_CAMERA' : 'IN_USE';
}
