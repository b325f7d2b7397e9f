import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { OrgAnonConfigId } from '@core/ids/org-ids';
import { ScreenService } from '../screens/screen.service';
import { ACCESS_DIALOG } from './access-dialog';

/** Lets visitors without an account take part in the event that they look around in. */
@Injectable({ providedIn: 'root' })
export class LoginAnonymousLibRouteService {
  private readonly screens = inject(ScreenService);
  private readonly device = inject(DeviceDetectService);
  private readonly dialog = inject(ACCESS_DIALOG);

  /** Opens a dialog, or a page on phones where there is nothing to see behind it. `isPage` demands the page. */
  async gotoRegisterAnonymous(
    { orgId, anonConfigId: configId }: OrgAnonConfigId,
    isAnonymousAccessEnabled: boolean,
    isPage = false,
  ): Promise<void> {
    if (isPage || (this.device.isPhone && !isAnonymousAccessEnabled))
      await this.screens.goTo('ngx-signin.anon/register/:orgId/:configId', { orgId, configId });
    else await this.dialog.open({ orgId, configId });
  }
}
