import { inject, Injectable } from '@angular/core';
import { NativeReadyService } from './native-ready.service';
import { type PermissionStatus, permissionStatusOf } from './permission-status';

/** The permission to use the camera. Rejects outside of the shell. */
@Injectable({ providedIn: 'root' })
export class NativeCameraAuthorizationService {
  private readonly native = inject(NativeReadyService);

  /** Lets the system ask the user. */
  async requestCameraAuthorization(): Promise<PermissionStatus> {
    const { diagnostic } = await this.native.shell();
    return permissionStatusOf(await diagnostic.requestCamera());
  }
}
