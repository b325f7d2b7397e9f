import { inject, Injectable } from '@angular/core';
import { log } from '../log/logger';
import { NativeReadyService } from './native-ready.service';
import { type PermissionStatus, permissionStatusOf } from './permission-status';

/** The permission for push notifications, and shortcuts to the system settings. Rejects outside of the shell. */
@Injectable({ providedIn: 'root' })
export class NativeDiagnosticService {
  private readonly native = inject(NativeReadyService);

  async pushPermissionAuthorizationStatus(): Promise<PermissionStatus> {
    const { diagnostic, platform } = await this.native.shell();
    const state = await (platform === 'ios' ? diagnostic.remoteNotificationStatus() : diagnostic.permissionStatus('POST_NOTIFICATIONS'));
    log.debug('push permission:', state);
    return permissionStatusOf(state);
  }

  /** Shows the system's permission prompt, and returns the plugin's result. */
  async requestPushPermission(): Promise<string> {
    const { diagnostic, platform } = await this.native.shell();
    return platform === 'ios'
      ? diagnostic.requestRemoteNotifications({ types: ['alert', 'sound', 'badge'], register: true })
      : diagnostic.requestPermission('POST_NOTIFICATIONS');
  }

  /** Opens the app's page in the system settings. */
  async switchToSettings(): Promise<void> {
    const { diagnostic } = await this.native.shell();
    return diagnostic.switchToSettings('app');
  }

  async switchToNotificationSettings(): Promise<void> {
    const { diagnostic, platform } = await this.native.shell();
    return diagnostic.switchToSettings(platform === 'android' ? 'notifications' : 'app');
  }
}
