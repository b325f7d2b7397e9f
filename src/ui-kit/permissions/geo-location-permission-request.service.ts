/*
 * Decides whether the location may be used, with a dialog of its own ahead of the phone's
 * question. `maybeRequestPermission` picks the path: a plain browser passes at once, a simulated
 * phone gets only the dialog, and a real phone goes by its authorization status. `offer` shows the
 * dialog and `request` puts the system's question.
 */
import { inject, Injectable } from '@angular/core';
import { DebugSwitches } from '@core/config/debug-switches';
import { log } from '@core/log/logger';
import { LocationAuthorization, NativeLocationAuthorizationService } from '@core/phone-shell/native-location-authorization.service';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import { firstValueFrom } from 'rxjs';
import { GenericDialogService } from '../dialogs/generic-dialog.service';

/**
 * `offer` compares the dialog's result with `action`, so the two buttons need different ones only
 * to tell them apart elsewhere; the label is what the user sees.
 */
const allow = { action: 'AllowLocationAccess', label: $localize`:@@map_lib.gps.popup_submit_button_label.continue:Continue` };
const openSettings = {
  action: 'OpenLocationAccessSettings',
  label: $localize`:@@map_lib.gps.popup_submit_button_label.open_settings:Open Settings`,
};

/** Explains why the map needs the location, before the phone asks for permission. */
@Injectable({ providedIn: 'root' })
export class GeoLocationPermissionRequestService {
  private readonly native = inject(NativeReadyService);
  private readonly authorization = inject(NativeLocationAuthorizationService);
  private readonly switches = inject(DebugSwitches);
  private readonly dialogs = inject(GenericDialogService);

  /** A browser asks for permission itself, on first use. */
  get isNeeded(): boolean {
    return this.native.isAvailable || this.switches.mobileSimulation.value;
  }

  /** Whether the map may use the device's location now. */
  async maybeRequestPermission(): Promise<boolean> {
    // Without a native shell there is no status to check: the result is true in a plain browser,
    // and the user's choice in the dialog when a phone is simulated.
    if (!this.native.isAvailable) return !this.isNeeded || this.offer(allow);

    switch (await this.authorization.checkAuthorization()) {
      case LocationAuthorization.GRANTED:
        return true;
      case LocationAuthorization.NOT_REQUESTED:
        // The system's question follows only if the user agreed; after a refusal the status stays
        // as it was, and a later call can offer again.
        return (await this.offer(allow)) && this.request();
      case LocationAuthorization.DENIED:
        if (await this.offer(openSettings)) {
          await this.authorization.switchToSettings();
          log.debug('Successfully switched to Settings app');
        }
        // False even after the switch to the settings, as nothing here waits for what the user
        // does there. The next call reads the status anew.
        return false;
    }
  }

  /** Whether the user pressed the submit button. */
  private async offer(submitButton: typeof allow): Promise<boolean> {
    const result = this.dialogs.open({
      iconName: 'kiv-location-access',
      title: $localize`:@@map_lib.gps.popup_title:Allow app to access your location?`,
      text: $localize`:@@map_lib.gps.popup_text:This permission is necessary so that your location can be displayed correctly on the map`,
      clickOutsideToClose: true,
      submitButton,
    });
    // Closing the dialog in another way has to emit some other value, such as undefined:
    // `firstValueFrom` rejects if the observable completes without one.
    return (await firstValueFrom(result)) === submitButton.action;
  }

  private async request(): Promise<boolean> {
    const answer = await this.authorization.requestAuthorization();
    if (answer !== LocationAuthorization.GRANTED) log.info('permission not granted:', answer);
    return answer === LocationAuthorization.GRANTED;
  }
}
