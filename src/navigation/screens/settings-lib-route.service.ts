import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { MobileMenuState } from '../states/route-enums';
import { RouteState } from '../states/route-state';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

const settings = (page: string, title: string) =>
  new Screen(RouteState, `settings-lib.${page}`, `/settings/${page}`, { mobileMenuState: MobileMenuState.SETTINGS, title });

export const settingsScreens = {
  list: settings('list', $localize`:@@settings:Settings`),
  account: settings('account', $localize`:@@screens.settings.account:Account`),
  organization: settings('organization', $localize`:@@screens.settings.organization:Organisation`),
  bot: settings('bot', $localize`:@@screens.settings.bot:Assistant`),
  security: settings('security', $localize`:@@screens.settings.security:Security`),
  notification: settings('notification', $localize`:@@screens.settings.notifications:Notifications`),
  colorTheme: settings('color-theme', $localize`:@@screens.settings.color_theme:Colours`),
  language: settings('language', $localize`:@@screens.settings.language:Language`),
  permission: settings('permission', $localize`:@@screens.settings.permissions:Permissions`),
  betaFeatures: settings('beta-features', $localize`:@@screens.settings.beta_features:Beta features`),
  bugReport: settings('bug-report', $localize`:@@screens.settings.bug_report:Report a problem`),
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
