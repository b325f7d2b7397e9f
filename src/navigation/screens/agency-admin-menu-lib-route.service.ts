import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { AgencyMenuItem } from '../states/route-enums';
import { ScreenService } from './screen.service';

/** Opens the back office of an agency. Its code and its states are loaded when the first page is opened. */
@Injectable({ providedIn: 'root' })
export class AgencyAdminMenuLibRouteService {
  private readonly screens = inject(ScreenService);
  private readonly device = inject(DeviceDetectService);

  /** An area opens its first page. Without `orgId` the item is about the whole agency. */
  gotoAdmin(agencyId: string, orgId: string | undefined, item: AgencyMenuItem): Promise<void> {
    const params = { agencyId, orgId: orgId ?? 'none', item: AgencyMenuItem.getName(item) };
    return this.screens.goTo(`${this.device.isPhone ? 'mobile-' : ''}ngx-agency-layout.open`, params);
  }
}
