import { inject, Injectable } from '@angular/core';
import { NativeReadyService } from './native-ready.service';
import { PermissionStatus, permissionStatusOf } from './permission-status';

const ANDROID_11 = 30;

/** The permission to use the camera. Rejects outside of the shell. */
@Injectable({ providedIn: 'root' })
export class NativeCameraAuthorizationService {
  private readonly native = inject(NativeReadyService);
  private wasRefusedForGood = false;

  async cameraAuthorizationStatus(): Promise<PermissionStatus> {
    const { diagnostic } = await this.native.shell();
    const status = permissionStatusOf(await diagnostic.cameraStatus());
    // From Android 11 on, DENIED_ALWAYS is also reported when the app may still ask. Only a request shows which is the case.
    const isInDoubt = ((await diagnostic.apiLevel()) ?? 0) >= ANDROID_11 && !this.wasRefusedForGood;
    return status === PermissionStatus.DENIED_ALWAYS && isInDoubt ? PermissionStatus.DENIED_ONCE : status;
  }

  /** Lets the system ask the user. */
  async requestCameraAuthorization(): Promise<PermissionStatus> {
    const { diagnostic } = await this.native.shell();
    const status = permissionStatusOf(await diagnostic.requestCamera());
    if (status === PermissionStatus.DENIED_ALWAYS) this.wasRefusedForGood = true;
    return status;
  }
}
