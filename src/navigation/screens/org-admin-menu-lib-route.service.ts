import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { OrgAdminMenuItem } from '../states/org-admin-menu-item';
import { ScreenService } from './screen.service';

/** Opens the pages of the console. Their code and their states are loaded when the first one is opened. */
@Injectable({ providedIn: 'root' })
export class OrgAdminMenuLibRouteService {
  private readonly screens = inject(ScreenService);
  private readonly device = inject(DeviceDetectService);

  /** An area opens its first page; on phones, GENERAL opens the start page of the console. */
  gotoAdmin(orgId: string, item: OrgAdminMenuItem): Promise<void> {
    return this.screens.goTo(`${this.device.isPhone ? 'mobile-' : ''}ngx-org-admin-layout.open`, { orgId, item });
  }
}
