import { inject, Injectable } from '@angular/core';
import { type EnumValue, stringEnum } from '../values/string-enum';
import { NativeDiagnosticService } from './native-diagnostic.service';
import { NativeReadyService } from './native-ready.service';
import { PermissionStatus, permissionStatusOf } from './permission-status';

export const LocationAuthorization = stringEnum('LocationAuthorization', ['NOT_REQUESTED', 'DENIED', 'GRANTED']);
export type LocationAuthorization = EnumValue<typeof LocationAuthorization>;

const authorizations: Readonly<Record<PermissionStatus, LocationAuthorization>> = {
  [PermissionStatus.NOT_REQUESTED]: LocationAuthorization.NOT_REQUESTED,
  [PermissionStatus.DENIED_ONCE]: LocationAuthorization.NOT_REQUESTED, // the system will ask again
  [PermissionStatus.DENIED_ALWAYS]: LocationAuthorization.DENIED,
  [PermissionStatus.RESTRICTED]: LocationAuthorization.DENIED,
  [PermissionStatus.GRANTED]: LocationAuthorization.GRANTED,
  [PermissionStatus.GRANTED_WHEN_IN_USE]: LocationAuthorization.GRANTED,
};

/** The permission to read the device's location. Rejects outside of the shell. */
@Injectable({ providedIn: 'root' })
export class NativeLocationAuthorizationService {
  private readonly native = inject(NativeReadyService);
  private readonly diagnostic = inject(NativeDiagnosticService);

  async checkAuthorization(): Promise<LocationAuthorization> {
    const { diagnostic } = await this.native.shell();
    return authorizations[permissionStatusOf(await diagnostic.locationStatus())];
  }

  /** Lets the system ask the user. */
  async requestAuthorization(): Promise<LocationAuthorization> {
    const { diagnostic } = await this.native.shell();
    return authorizations[permissionStatusOf(await diagnostic.requestLocation())];
  }

  /** The app's page of the system's settings, which has its permissions. */
  switchToSettings(): Promise<void> {
    return this.diagnostic.switchToSettings();
  }
}
