import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { MobileMenuState, UserMenuState } from '../states/route-enums';
import { RouteState } from '../states/route-state';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

const settings = (page: string) =>
  new Screen(RouteState, `settings-lib.${page}`, `/settings/${page}`, {
    menuState: UserMenuState.PROFILE,
    mobileMenuState: MobileMenuState.SETTINGS,
    title: $localize`:@@settings:Settings`,
  });

export const settingsScreens = {
  list: settings('list'),
  account: settings('account'),
  organization: settings('organization'),
  bot: settings('bot'),
  security: settings('security'),
  notification: settings('notification'),
  colorTheme: settings('color-theme'),
  language: settings('language'),
  permission: settings('permission'),
  betaFeatures: settings('beta-features'),
  bugReport: settings('bug-report'),
};

@Injectable({ providedIn: 'root' })
export class SettingsLibRouteService {
  private readonly screens = inject(ScreenService);

  private readonly device = inject(DeviceDetectService);

  gotoIndex(): Promise<void> {
    return this.device.isPhone ? this.screens.go(settingsScreens.list.phone) : this.gotoAccount();
  }

  gotoAccount(): Promise<void> {
    return this.screens.open(settingsScreens.account);
  }

  gotoOrganization(): Promise<void> {
    return this.screens.open(settingsScreens.organization);
  }

  gotoBot(): Promise<void> {
    return this.screens.open(settingsScreens.bot);
  }

  gotoLogin(): Promise<void> {
    return this.screens.open(settingsScreens.security);
  }

  gotoNotification(): Promise<void> {
    return this.screens.open(settingsScreens.notification);
  }

  gotoColorTheme(): Promise<void> {
    return this.screens.open(settingsScreens.colorTheme);
  }

  gotoLanguage(): Promise<void> {
    return this.screens.open(settingsScreens.language);
  }

  gotoPermissions(): Promise<void> {
    return this.screens.open(settingsScreens.permission);
  }

  gotoBetaFeatures(): Promise<void> {
    return this.screens.open(settingsScreens.betaFeatures);
  }

  gotoBugReport(): Promise<void> {
    return this.screens.open(settingsScreens.bugReport);
  }
}
