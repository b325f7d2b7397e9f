import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { LoginService } from '@core/session/login.service';
import { StorageService } from '@core/storage/storage.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';

/** Holds the last account that has read of the phone app on this device. */
const OFFERED_KEY = 'Mivora-first-device-login';

/** The phone app, or that of the branded edition. In a phone's browser, each account reads of it once. */
@Injectable({ providedIn: 'root' })
export class PhoneAppOfferService {
  private readonly device = inject(DeviceDetectService);
  private readonly config = inject(ConfigService);
  private readonly login = inject(LoginService);
  private readonly storage = inject(StorageService);
  private readonly addresses = inject(WhitelabelConfigService).whitelabel ?? this.config;

  /** Where this device gets the app; a computer, for either kind of phone. */
  readonly googleStoreUrl = this.device.isIOS ? undefined : this.addresses.googleStoreUrl;
  readonly appleStoreUrl = this.device.isAndroid ? undefined : this.addresses.appleStoreUrl;

  isDue(): boolean {
    const isPhoneBrowser = (this.device.isIOS || this.device.isAndroid) && !this.config.isNativeShell;
    const hasStore = !!(this.googleStoreUrl || this.appleStoreUrl);
    return isPhoneBrowser && hasStore && this.storage.get(OFFERED_KEY) !== this.login.accountId();
  }

  markAsShown(): void {
    this.storage.set(OFFERED_KEY, this.login.accountId() ?? '');
  }
}
