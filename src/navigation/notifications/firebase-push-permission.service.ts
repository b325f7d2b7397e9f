import { inject, Injectable } from '@angular/core';
import { log } from '@core/log/logger';
import { NativeDiagnosticService } from '@core/phone-shell/native-diagnostic.service';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import { PermissionStatus } from '@core/phone-shell/permission-status';
import { StorageService } from '@core/storage/storage.service';
import { DAY } from '@core/time/time-units';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { firstValueFrom } from 'rxjs';
import { ChannelService } from './channel.service';

/** When this phone's user may be asked again. */
const POSTPONED_UNTIL = 'Mivora-push-question-postponed';

const activate = {
  action: 'grant-permissions',
  label: $localize`:@@firebase.push.permissions.popup_submit_button_label.activate_now:Activate Now`,
};
const openSettings = {
  action: 'open-settings',
  label: $localize`:@@firebase.push.permissions.popup_submit_button_label.open_settings:Open Settings`,
};

/**
 * Asks users of the phone app to allow push notifications, at a moment when the benefit is clear. Whoever does not allow them is asked again
 * after a month, but not once they were in the settings.
 */
@Injectable({ providedIn: 'root' })
export class FirebasePushPermissionService {
  private readonly native = inject(NativeReadyService);
  private readonly diagnostic = inject(NativeDiagnosticService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly storage = inject(StorageService);
  private readonly channel = inject(ChannelService);

  /**
   * Resolves when the user has answered, or at once if there is nothing to ask. Never rejects, so that the caller's navigation continues.
   */
  async maybeRequestPushPermission(): Promise<void> {
    if (!this.native.isAvailable || Number(this.storage.get(POSTPONED_UNTIL) ?? 0) > Date.now()) return;
    try {
      const status = await this.diagnostic.pushPermissionAuthorizationStatus();
      if (status === PermissionStatus.NOT_REQUESTED || status === PermissionStatus.DENIED_ONCE) await this.openPermissionPopup(false);
      else if (status === PermissionStatus.DENIED_ALWAYS) await this.openPermissionPopup(true);
      else log.debug('ignoring push permission status:', status);
    } catch (error) {
      log.error('cannot ask for the push permission:', error);
    }
  }

  private async openPermissionPopup(isDeniedAlways: boolean): Promise<void> {
    const action = await firstValueFrom(
      this.dialogs.open({
        title: $localize`:@@firebase.push.permissions.popup_title:Allow push notifications?`,
        text: $localize`:@@firebase.push.permissions.popup_text:This is highly recommended so that you don’t miss an important message from other users or the event organizer`,
        iconName: 'kiv-location-access',
        closeButton: true,
        closeOnNavigation: false,
        cancelButton: { action: 'skip-permissions', label: $localize`:@@firebase.push.permissions.popup_cancel_button_label:Later` },
        submitButton: isDeniedAlways ? openSettings : activate,
      }),
    );
    // The system asks next, and the user can still refuse there.
    this.storage.set(POSTPONED_UNTIL, String(action === openSettings.action ? Infinity : Date.now() + 30 * DAY));
    if (action === activate.action) {
      await this.diagnostic.requestPushPermission();
      // Some phones have no token before they may notify.
      void this.channel.reconnect();
    }
    if (action === openSettings.action) await this.diagnostic.switchToNotificationSettings();
  }
}
