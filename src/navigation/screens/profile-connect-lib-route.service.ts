import { inject, Injectable } from '@angular/core';
import { MobileMenuState, UserMenuState } from '../states/route-enums';
import { RouteState } from '../states/route-state';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

const inContacts = { menuState: UserMenuState.DIRECTORY, mobileMenuState: MobileMenuState.DIRECTORY };

export const profileConnectScreens = {
  present: new Screen(RouteState, 'profile-connect-lib.present', '/profile-connect/code', {
    ...inContacts,
    title: $localize`:@@profile_connect_lib.qr_code:QR Code`,
  }),
  scanner: new Screen(RouteState, 'profile-connect-lib.scanner', '/profile-connect/scan', {
    ...inContacts,
    title: $localize`:@@profile_connect_lib.qr_view_select.scan:Scan Mode`,
  }),
};

/** Two people become contacts: one shows a QR code, the other scans it. */
@Injectable({ providedIn: 'root' })
export class ProfileConnectLibRouteService {
  private readonly screens = inject(ScreenService);

  /** The user's own code. */
  gotoProfileCodePresent(): Promise<void> {
    return this.screens.open(profileConnectScreens.present);
  }

  gotoProfileCodeScanner(): Promise<void> {
    return this.screens.open(profileConnectScreens.scanner);
  }
}
