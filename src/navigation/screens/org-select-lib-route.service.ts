import { inject, Injectable, Injector } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { FeatureService } from '@core/features/feature.service';
import type { NetworkSwitcherService } from '../network-switcher/network-switcher.service';
import type { NetworkKind } from '../network-switcher/network-switcher.view-model';
import { MobileMenuState } from '../states/route-enums';
import { RouteState } from '../states/route-state';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

export const orgSelectScreens = {
  list: new Screen(RouteState, 'org-select-lib.list', '/org-select', {
    mobileMenuState: MobileMenuState.ORG_SELECT,
    title: $localize`:@@screens.org_select:Your events`,
  }),
};

/** Shows the user's events and agencies, to switch to one of them. */
@Injectable({ providedIn: 'root' })
export class OrgSelectLibRouteService {
  private readonly screens = inject(ScreenService);
  private readonly device = inject(DeviceDetectService);
  private readonly features = inject(FeatureService);
  private readonly injector = inject(Injector);

  /** Opens the list as a popup below an element. */
  async openDesktop(element: Element, kind: NetworkKind): Promise<void> {
    (await this.switcher()).openPopup(element, kind);
  }

  /** Opens the list as a panel at an edge of the window. Phones may show a page instead. */
  async openMobile(placement: 'LEFT' | 'RIGHT' = 'LEFT'): Promise<void> {
    if (this.device.isPhone && this.features.mobileOrgSelect.isEnabled) return this.screens.go(orgSelectScreens.list.phone);
    (await this.switcher()).openPanel(placement);
  }

  private async switcher(): Promise<NetworkSwitcherService> {
    const { NetworkSwitcherService } = await import('../network-switcher/network-switcher.service');
    return this.injector.get(NetworkSwitcherService);
  }
}
